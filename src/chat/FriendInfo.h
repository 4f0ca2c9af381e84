// The profile of a player with whom a private conversation can be opened.
#pragma once
#include "shell/base/KXUtil.h"

struct ChatMsgData;

struct FriendInfo {
    std::string id, name;
    int sex = 0, face = 0, vip = 0, level = 0, faceType = 0;
    std::string faceName;
    int status = 0, shopstatus = 0;
    bool canSteal = false;
    uint32_t cid = 0, eid = 0;
    bool online = false, isNpc = false;
    std::string city;
    int charm = 0;
    std::string birthday, sign, constellation, suit, partSuit, skillStr;

    /// 0 when `id` is no number.
    uint64_t Uid() const;
    void Load(const std::optional<KXUtil::Dictionary>& user);
    void FromChatMsgData(const ChatMsgData& cmd);
    static FriendInfo GetNPCInfo();
    int CompareTo(const FriendInfo& other) const { return (level > other.level) - (level < other.level); }
    static int Compare(const FriendInfo&, const FriendInfo&) { return 0; }
};
