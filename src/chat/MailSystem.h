// The mailbox.
#pragma once
#include "shell/base/SingleMono.h"

class MailSystem : public SingleMono<MailSystem> {
public:
    inline static Event<> onUpdateMail;  ///< the list has changed
    int GetNotReadMailNum();
    /// Repairs the mailbox.
    static void DelteAllMail();
};
