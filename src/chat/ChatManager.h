// Keeps the lines of the world, of the guild and of private talks.
#pragma once
#include "shell/base/SingleMono.h"

struct ChatMsg;

class ChatManager : public SingleMono<ChatManager> {
public:
    void AddChat(Shared<ChatMsg> chat);
    void AddWorldChat(Shared<ChatMsg> cm, bool local, bool cacheMsg);
    void AddFamilyChat(Shared<ChatMsg> cm, bool local, bool cacheMsg);
};
