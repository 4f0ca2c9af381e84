// What the chat keeps of the lines that arrive.
#pragma once
#include "shell/base/Prelude.h"

struct ChatMsgContent {
    uint64_t srcUserId = 0;
    int type = 0;  ///< ChatManager::CHAT_TYPE_NORMAL or CHAT_TYPE_RED_PACKET
    std::string content, time;
    int redPacketOpen = 0;
};

/// A private conversation, or one line of the world's or the guild's list.
struct ChatMsgData {
    static constexpr int kHorn = 1, kEvent = 2;  ///< of `type`

    uint64_t otherId = 0;  ///< the peer, or who wrote the line
    std::string name, icon;
    int level = 0, unreadNum = 0;
    List<ChatMsgContent> msgs;
    Callback<ChatMsgData&> AddMsgCall;  ///< a private line was added
    int face = 0, vip = 0;
    std::string allyName;
    int allyLevel = 0;  ///< the sender's VIP level
    std::string date;
    int type = 0;
    std::string birthday;
    int charmValue = 0;
    std::string constellation, signature, city;
    DateTime changedAt;  ///< a private conversation: its newest line came then

    void ZeroUnReadNum() { unreadNum = 0; }
};
