// What all guild windows share: the guild of this visit, and the rules of posts, titles and presence.
#pragma once
#include "net/replies/UnionReplies.h"

class UnionHall {
public:
    static constexpr Array<const char*, 10> iconName{"hz_00", "hz_01", "hz_02", "hz_03", "hz_04",
                                                     "hz_05", "hz_06", "hz_07", "hz_08", "hz_09"};

    /// The members' titles, from the lowest.
    inline static List<std::string> PrefixList{"Lv1", "Lv2", "Lv3", "Lv4", "Lv5"};

    static std::string getUnionPositionByID(int id);
    /// From 1.
    static int GetMyLevelByContribution(int contribution);
    /// A level beyond the titles takes the nearest.
    static std::string GetPrefixByLevel(int level, const List<std::string>& PrefixList);
    static std::string TitleOf(const UnionMemberInfo& member);
    /// "" after 30 days, and for times that can't be read.
    static std::string GetOnLineStatus(const std::string& enterTime, const std::string& exitTime);
    static bool isChairmLeftSevenDays(const UnionMemberInfo& chairman);
    static Shared<UnionMemberInfo> FindUnionMemberByID(const std::string& id,
                                                       const List<UnionMemberInfo>& list);
    static List<UnionMemberInfo> FindUnionMemberByPos(int pos, const List<UnionMemberInfo>& list);
    static bool IsIconContain(const std::string& icon);
    static std::string MyUid();
    /// For developers: logs the levels of some contributions.
    static void LevelTest();
};
