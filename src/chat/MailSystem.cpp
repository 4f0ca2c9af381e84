#include "chat/MailSystem.h"

void MailSystem::DelteAllMail() { UNBUILT("MailSystem.DelteAllMail"); }
