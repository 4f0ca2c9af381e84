/*
 * Fills a player's profile from a dictionary of user data, from a private conversation, or with
 * the fixed values of a built-in character. The id is kept as text and turned into a number on
 * request.
 */
#include "chat/FriendInfo.h"

#include "chat/ChatMsg.h"
#include "chat/ChatMsgData.h"
#include "engine/platform/Device.h"

uint64_t FriendInfo::Uid() const {
    uint64_t uid = 0;
    return ParseUInt64(id, uid) ? uid : 0;
}

void FriendInfo::Load(const std::optional<KXUtil::Dictionary>& user) {
    // Without a dictionary the profile keeps what it had; with one, a missing key sets its field
    // to the default given here.
    if (!user) return;
    auto get = [&](const char* key, auto otherwise) { return KXUtil::GetOrDefault(*user, key, otherwise); };
    id = get("id", "-1");
    name = get("name", "null");
    sex = get("sex", 0);
    face = get("face", 0);
    vip = get("vip", 0);
    level = get("level", 0);
    faceType = get("faceType", 0);
    isNpc = get("isNpc", false);
    faceName = get("faceData", "");
    status = get("status", 0);
    shopstatus = get("shopStatus", 0);
    charm = get("charm", 0);
    birthday = get("birthday", "");
    // Tested after the read, so that a key with an empty value gets the default too.
    if (birthday.empty()) birthday = "1900-1-1";
    city = get("city", "");
    if (city.empty()) city = Device::Language() == "Chinese" ? "地球" : "Earth";
    suit = get("constellation", "");
    sign = get("sign", "");
    skillStr = get("skill", "");
    partSuit = get("partSuit", "");
}

// Sets only what a conversation knows; the other fields keep their values.
void FriendInfo::FromChatMsgData(const ChatMsgData& cmd) {
    id = std::to_string(cmd.otherId);
    name = cmd.name;
    face = cmd.face;
    vip = cmd.vip;
    level = cmd.level;
    isNpc = false;
}

FriendInfo FriendInfo::GetNPCInfo() {
    FriendInfo npc;
    npc.id = "0";
    npc.name = "小鹿";
    npc.vip = 3;
    npc.level = 99;
    npc.status = npc.shopstatus = 1;
    npc.online = npc.isNpc = true;
    return npc;
}
