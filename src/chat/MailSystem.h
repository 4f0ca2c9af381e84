// The mailbox.
#pragma once
#include "shell/base/SingleMono.h"

class MailSystem : public SingleMono<MailSystem> {
public:
    inline static Event<> onUpdateMail;  ///< the list has changed
    /// Takes the mail out of a heartbeat's payload.
    void GetSeverMailList(const std::string& mailStr, Callback<std::string> onGetSeverOver);
    int GetNotReadMailNum();
    /// Repairs the mailbox.
    static void DelteAllMail();
};
