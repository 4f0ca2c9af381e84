/*
 * Answers the guild windows' questions about posts, titles, presence and members. A title comes in
 * two steps: contribution to level by the GropPrefixs table, then level to text by the title list.
 * Presence is judged from the last entry and exit times, measured against TimeDataManager's clock.
 * Nothing here changes guild data, and lookups return copies.
 */
#include "union/UnionHall.h"

#include "data/DataManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "union/rows/GroupPrefixsData.h"

namespace {
constexpr double kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

double SecondsSince(DateTime time) { return (TimeDataManager::NowTime() - time).TotalSeconds(); }
}  // namespace

std::string UnionHall::getUnionPositionByID(int id) {
    static constexpr Array names{"", "会长", "副会长", "精英", "普通成员"};
    return names.HasIndex(id) ? names[id] : "";
}

// Finds the first row that asks for more than the contribution and takes the level below it. If
// level 3 asks 2000, then 1999 gives 2, while 2000 moves on to the next row. The rows must rise in
// contribution, with levels one apart. The first row's own threshold is not checked, and fewer
// than two rows give 0.
int UnionHall::GetMyLevelByContribution(int contribution) {
    const auto& rows = DataManager::Instance()->GropPrefixs;
    if (rows.Count() < 2) return 0;
    for (int i = 1; i < rows.Count(); i++)
        if (rows[i]->contribution > contribution) return rows[i]->level - 1;
    return rows.back()->level;
}

std::string UnionHall::GetPrefixByLevel(int level, const List<std::string>& titles) {
    // With five titles, level 7 takes the fifth and level 0 the first. The empty test must come
    // first, since clamp needs its upper bound not to be below 1.
    return titles.empty() ? "" : titles[std::clamp(level, 1, titles.Count()) - 1];
}

std::string UnionHall::TitleOf(const UnionMemberInfo& member) {
    return GetPrefixByLevel(GetMyLevelByContribution(member.contribution), PrefixList);
}

std::string UnionHall::GetOnLineStatus(const std::string& enterTime, const std::string& exitTime) {
    DateTime entered, left;
    if (!ParseDateTime(enterTime, entered) || !ParseDateTime(exitTime, left)) return "";
    // An entry later than the last exit means the player is still in.
    if (left < entered) return "在线";
    const double seconds = SecondsSince(left);
    // Counts the unit that has begun: exactly 7200 seconds gives 3 hours, not 2.
    auto begun = [&](double unit) { return NumberText(ToInt(seconds / unit) + 1); };
    // An exit time ahead of the clock gives negative seconds and ends up here too.
    if (seconds < kMinute) return "一分钟";
    if (seconds < kHour) return begun(kMinute) + "分钟前";
    if (seconds < kDay) return begun(kHour) + "小时前";
    if (seconds < 30 * kDay) return begun(kDay) + "天前";
    return "";
}

bool UnionHall::isChairmLeftSevenDays(const UnionMemberInfo& chairman) {
    DateTime entered, left;
    // The seven days run from the last entry; the exit only has to show that the chairman is not
    // online.
    return ParseDateTime(chairman.enter_time, entered) && ParseDateTime(chairman.exit_time, left) &&
           left >= entered && SecondsSince(entered) >= 7 * kDay;
}

Shared<UnionMemberInfo> UnionHall::FindUnionMemberByID(const std::string& id,
                                                       const List<UnionMemberInfo>& list) {
    // The result is a copy, so changing it leaves the list as it was.
    for (const UnionMemberInfo& member : list)
        if (member.uid == id) return MakeShared<UnionMemberInfo>(member);
    MDebug::LogError("未找到!");
    return nullptr;
}

List<UnionMemberInfo> UnionHall::FindUnionMemberByPos(int pos, const List<UnionMemberInfo>& list) {
    List<UnionMemberInfo> found = list;
    std::erase_if(found, [&](const UnionMemberInfo& member) { return member.post != pos; });
    return found;
}

bool UnionHall::IsIconContain(const std::string& icon) {
    return std::find(iconName.begin(), iconName.end(), icon) != iconName.end();
}

std::string UnionHall::MyUid() { return LTolvane::Instance() ? LTolvane::Instance()->UID() : ""; }

void UnionHall::LevelTest() {
    for (int contribution :
         {0, 999, 1000, 1001, 1999, 2000, 2001, 2999, 3000, 3001, 3999, 4000, 4001, 4999, 5000, 5001})
        MDebug::LogError("当前贡献:" + NumberText(contribution) +
                         " 当前等级:" + NumberText(GetMyLevelByContribution(contribution)));
}
