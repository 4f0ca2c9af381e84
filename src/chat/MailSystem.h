// The mailbox.
#pragma once
#include "shell/SingleMono.h"

class MailSystem : public SingleMono<MailSystem> {
public:
    /// Repairs the mailbox.
    static void DelteAllMail();
};
