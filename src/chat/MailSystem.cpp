#include "chat/MailSystem.h"

FIELDS(MailSystem, SingleMono<MailSystem>) {}

int MailSystem::GetNotReadMailNum() {
    UNBUILT("MailSystem.GetNotReadMailNum");
    return 0;
}
void MailSystem::DelteAllMail() { UNBUILT("MailSystem.DelteAllMail"); }
void MailSystem::GetSeverMailList(const std::string&, Callback<std::string>) {
    UNBUILT("MailSystem.GetSeverMailList");
}
