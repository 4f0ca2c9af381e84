/*
 * Keeps the health and the battles that heroes have left in 3v3, as maps in memory and as text in
 * MPlayerPrefs. ClearData has to run first: it loads both maps and empties them in a new period. A
 * hero without an entry counts as fresh, so an empty map means that all are at full strength.
 * Changes reach the store only through the Save methods.
 */
#include "pvp/MultiPVPManager.h"

#include "battle/actors/HeroStats.h"
#include "heroes/RoleDataManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"

FIELDS(MultiPVPManager, Component) {}

/// "5001_1200,5003_0"
static Dictionary<int, int> ReadPairs(const char* key) {
    Dictionary<int, int> pairs;
    for (const std::string& entry : Split(MPlayerPrefs::GetString(key), ',')) {
        const auto parts = Split(entry, '_');
        int hero = 0, value = 0;
        // An entry that can't be read is dropped and the others stay: "5001_1200,x,5003_0" gives
        // two heroes. If a hero is named twice, the later value wins.
        if (parts.size() == 2 && ParseInt(parts[0], hero) && ParseInt(parts[1], value)) pairs[hero] = value;
    }
    return pairs;
}

static void SavePairs(const char* key, const Dictionary<int, int>& pairs) {
    List<std::string> entries;
    for (auto& [hero, value] : pairs) entries.push_back(NumberText(hero) + "_" + NumberText(value));
    MPlayerPrefs::SetString(key, Join(entries, ","));
}

/// The weekend is one period. Other versions wrote the day in other forms.
static bool IsSamePeriod(const std::string& stored, DateTime today) {
    constexpr int kSunday = 0;
    DateTime day;
    // A day that can't be read counts as another period, so ClearData empties the maps.
    if (!ParseDateTime(stored, day)) return false;
    // Saturday's record still holds on Sunday, since Saturday plus one day is today. On Monday
    // Sunday's no longer does, because the second test needs today to be a Sunday.
    return ServerMoment(day).IsToday() ||
           (today.DayOfWeek() == kSunday && TimeDataManager::IsSameDay(day.AddDays(1), today));
}

/// Health was once counted in units 20 times as large: what such a save has kept is brought to today's.
/// Earlier marks of today's were a whole number, and an entry for a hero 0.
static void BringToTodaysUnits() {
    constexpr const char* kUnits = "mrhu";
    constexpr int kFiner = 20;
    if (!MPlayerPrefs::GetString(kUnits).empty()) return;
    Dictionary<int, int> left = ReadPairs(MultiPVPManager::SAVE_ROLE_HP);
    // Remove comes first so that the entry for hero 0 is dropped in every case; it also tells
    // whether there was one.
    const bool isOld = !left.Remove(0) && !MPlayerPrefs::HasKey(kUnits);
    MPlayerPrefs::SetString(kUnits, NumberText(kFiner));
    // The cap comes before the multiplication to prevent an overflow: 1200 becomes 24000, and the
    // largest result is 107374182 * 20 = 2147483640.
    if (isOld)
        for (auto& [hero, health] : left) health = std::min(health, INT_MAX / kFiner) * kFiner;
    SavePairs(MultiPVPManager::SAVE_ROLE_HP, left);
}

void MultiPVPManager::ClearData() {
    // Must precede GetRoleHP below, which would otherwise load health in the old units.
    BringToTodaysUnits();
    const DateTime today = ServerClock::Now();
    now = DateTimeText(today);
    record = MPlayerPrefs::GetString(SAVE_DAY, now);
    MutliPvPHp = GetRoleHP();
    MutliPvPCout = GetRoleCount();
    if (!IsSamePeriod(record, today)) {
        MutliPvPHp = {};
        SaveRoleHP();
        SaveRoleRelive(0);
        MutliPvPCout = {};
        SaveRoleCount();
    }
    // On a Sunday that continues Saturday's period the maps are kept, but the stored day moves on
    // to Sunday.
    MPlayerPrefs::SetString(SAVE_DAY, ServerMoment::Of(record).IsToday() ? record : now);
}

bool MultiPVPManager::IsSpent(int hero) {
    return (MutliPvPHp.ContainsKey(hero) && MutliPvPHp[hero] < 1) || UsesShare(hero) <= 0;
}

float MultiPVPManager::HealthShare(int hero) {
    if (!MutliPvPHp.ContainsKey(hero)) return 1;
    const float full = HeroStats::kPvpHealthShare * RoleDataManager::Instance()->FindRoleInRolelist(hero)->HP;
    // With a full health of 24000, 6000 left gives 0.25. The divisor is at least 1, so a hero
    // without health can't cause a division by zero, and the clamp covers a record above today's
    // full value.
    return std::clamp(static_cast<float>(MutliPvPHp[hero]) / std::max(full, 1.0f), 0.0f, 1.0f);
}

float MultiPVPManager::UsesShare(int hero) {
    return MutliPvPCout.ContainsKey(hero) ? static_cast<float>(MutliPvPCout[hero]) / kUses : 1;
}

void MultiPVPManager::CountUse(int hero) {
    // The first battle of a period finds no entry and starts from 5, which leaves 4.
    const int before = MutliPvPCout.ContainsKey(hero) ? MutliPvPCout[hero] : kUses;
    MutliPvPCout[hero] = before - 1;
}

Dictionary<int, int> MultiPVPManager::GetRoleHP() { return ReadPairs(SAVE_ROLE_HP); }
void MultiPVPManager::SaveRoleHP() { SavePairs(SAVE_ROLE_HP, MutliPvPHp); }
Dictionary<int, int> MultiPVPManager::GetRoleCount() { return ReadPairs(SAVE_ROLE_COUNT); }
void MultiPVPManager::SaveRoleCount() { SavePairs(SAVE_ROLE_COUNT, MutliPvPCout); }
int MultiPVPManager::GetRoleRelive() { return MPlayerPrefs::GetInt(SAVE_ROLE_RELIVE); }
void MultiPVPManager::SaveRoleRelive(int value) { MPlayerPrefs::SetInt(SAVE_ROLE_RELIVE, value); }

List<int> MultiPVPManager::GetPlayRoleList() {
    List<int> ids;
    const std::string saved = MPlayerPrefs::GetString(SAVE_PLAY_ROLE_LIST);
    if (saved.empty()) return ids;
    for (const std::string& text : Split(saved, '_')) {
        int id = 0;
        // Text that is no number becomes an empty slot instead of being dropped, so the heroes
        // after it keep their places.
        ids.push_back(ParseInt(text, id) ? id : -1);
    }
    return ids;
}

void MultiPVPManager::SavePlayRoleList(const List<int>& ids) {
    List<std::string> texts;
    for (int id : ids) texts.push_back(NumberText(id));
    MPlayerPrefs::SetString(SAVE_PLAY_ROLE_LIST, Join(texts, "_"));
}
