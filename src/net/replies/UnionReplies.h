// What the guild service answers. No reader throws: a reply that can't be read has status 0 and holds
// nothing.
#pragma once
#include <optional>

#include "shell/base/Prelude.h"

namespace UnionPost {
constexpr int President = 1, VicePresident = 2, Elite = 3, Ordinary = 4;
}

/// One buyer of the guild's gift.
struct DiscountInfo {
    std::string uid, name;
    int times = 0;
};

/// A guild.
struct UnionInof {
    int id = 0, level = 0;
    std::string name, icon, notice;
    std::string role_name, ownerId;  ///< of the president
    std::string create_time, update_time;
    int current_count = 0, total_count = 0;
    int fighting_limit = 0;  ///< the power that joining takes
    int need_approve = 0;    ///< 1: applications wait for an officer
    int contribution = 0, money = 0, daily_money = 0;
    int update_money = 0, update_contribution = 0;  ///< what the next level takes
    int post = 0;
    int discount = 0;               ///< percent off in the shop
    std::string prefix;             ///< the members' titles, as a JSON text
    List<std::string> Levelprefix;  ///< the same, from the lowest
    List<DiscountInfo> Discountinfo;

    bool IsFull() const { return current_count >= total_count; }
};

struct UnionMemberInfo {
    std::string uid, role_name;
    int fighting = 0, allianceId = 0;
    int post = 0;  ///< a UnionPost
    int contribution = 0, week_contribution = 0, crystal = 0;
    std::string enter_time, exit_time;  ///< of the last visit to the hall
    std::string leave_time;

    const std::string& ShownName() const { return role_name.empty() ? uid : role_name; }
};

/// Somebody who wants to join.
struct ApplyInfo {
    std::string uid, name;
    int level = 0, fighting = 0;
};

/// A member who is online.
struct UnionModelInfo {
    std::string uid, role_name;
    int role_id = 0;  ///< the hero who stands for the member; none below 1
};

/// An entry of the activity log.
struct Dynamicmsg {
    std::string time, msg;
    /// The sentence for "KIND-NAME-NAME"; "" for an unknown kind.
    static std::string Parse(const std::string& s);
};

/// A red packet.
struct PackInfo {
    std::string uid, name, icon;  ///< of the sender
    std::string redPackName;
    int diamond = 0;                ///< in each share
    int number = 0, remainNum = 0;  ///< shares
    std::string time;               ///< when it was sent; the device knows a packet by this alone
};

struct PackRank {
    std::string uid, name;
    int count = 0;
};

struct UnionReply {
    int status = 0;  ///< 1: it worked
    std::string msg;
};

struct UnionJsonAll : UnionReply {
    std::optional<List<UnionInof>> infos;
    static UnionJsonAll Parse(const std::string& jsonString);
};

struct UnionJsonSingle : UnionReply {
    Shared<UnionInof> info;
    std::optional<List<UnionMemberInfo>> members;  ///< the player alone, if a member
    std::string pre_exit_time;
    static UnionJsonSingle Parse(const std::string& jsonString);
};

struct UnionMembersJson : UnionReply {
    std::optional<List<UnionMemberInfo>> members;
    static UnionMembersJson Parse(const std::string& jsonString);
};

struct UnionApplyInfoList : UnionReply {
    std::optional<List<ApplyInfo>> applyInfos;
    static UnionApplyInfoList Parse(const std::string& jsonString);
};

struct UnionDynamicInfo : UnionReply {
    std::optional<List<Dynamicmsg>> applyInfos;
    static UnionDynamicInfo Parse(const std::string& jsonString);
};

/// Who applies for the presidency.
struct UnionerApply : UnionReply {
    std::string uid, name, time;
    int contribution = 0;
    static UnionerApply Parse(const std::string& jsonString);
};

struct UnionIDinfo : UnionReply {
    int id = 0;
    static UnionIDinfo Parse(const std::string& jsonString);
};

struct UnionModelJson : UnionReply {
    List<UnionModelInfo> infos;
    static UnionModelJson Parse(const std::string& jsonString);
};

struct RedPackJson : UnionReply {
    List<PackInfo> packs;
    List<PackRank> ranks;
    static RedPackJson Parse(const std::string& jsonString);
};

/// What came of grabbing a share.
struct GetRedPackJson : UnionReply {
    static constexpr int kNoneLeft = 4028, kTakenBefore = 4029;
    List<PackRank> ranks;  ///< who has one
    bool TellsOfPacket() const { return status == 1 || status == kNoneLeft || status == kTakenBefore; }
    static GetRedPackJson Parse(const std::string& jsonString);
};
