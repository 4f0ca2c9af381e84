/*
 * Keeps the world boss attempts, the flags of its 21 slots and the heroes who have won today.
 * ReadData loads the record and starts a new day if its date is not today's; a win then spends an
 * attempt, marks the slot and saves. WorldBossTeam keeps its used heroes under a key of its own,
 * so both classes have to be read, reset and told of a win.
 */
#include "modes/WorldBoss.h"

#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "modes/ModeRecords.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"

using namespace ModeRecords;

namespace {
constexpr const char *kOldMark = "wsv3f2s1d2f13af", *kOldAwards = "sfadjk35d445d",
                     *kOldPasses = "sfapajk35d445d";

// Gives exactly 21 flags: a shorter text is filled up with 0, a longer one is cut.
List<int> SlotFlags(std::string_view text) {
    List<int> flags = Numbers(text);
    flags.resize(WorldBoss::kSlots);
    return flags;
}

/// Slots that the old text does not reach stay as they are.
void ReadOldFlags(const char* key, List<int>& slots) {
    std::string text = Preferences::GetText(key);
    Read("world boss", text, [&] {
        List<int> flags = Numbers(text);
        std::copy_n(flags.begin(), std::min(flags.size(), slots.size()), slots.begin());
    });
}

// Leaves gotAward and firstPass alone, as they outlast the day. Saving is up to the caller.
void BeginDay() {
    WorldBoss::remainNum = WorldBoss::kAttempts;
    WorldBoss::currentDate = ServerMoment::Now();
    WorldBoss::todayFightNum = 0;
}
}  // namespace

// Turns a week that starts with Sunday as 0 into one that starts with Monday: Monday 1 + 6 = 7
// gives 0, Sunday 0 + 6 gives 6.
int WorldBoss::Weekday() { return (TimeDataManager::NowTime().shown.DayOfWeek() + 6) % 7; }

void WorldBoss::ReadData() {
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_WB_DATA);
    if (text.empty()) {
        gotAward = firstPass = SlotFlags("");
        return BeginDay();
    }
    // What stands before a damaged field is kept.
    bool whole = Read("world boss", text, [&] {
        List<std::string> fields = Split(text, ';');
        remainNum = Number(fields[0]);
        gotAward = SlotFlags(fields[1]);
        firstPass = SlotFlags(fields[2]);
        currentDate = Date(fields[3]);
        todayFightNum = Number(fields[4]);
    });
    // After a damaged record no day is begun and nothing is saved, so the stored text is not
    // overwritten here.
    if (!whole || currentDate.IsTodayOfYear()) return;
    BeginDay();
    SaveData();
}

void WorldBoss::SaveData(bool) {
    SaveDataManager::SaveData(SaveKey::SAVE_WB_DATA,
                              Join({NumberText(remainNum), Text(gotAward), Text(firstPass),
                                    DateTimeText(currentDate), NumberText(todayFightNum)},
                                   ";"));
}

void WorldBoss::ClearData() {
    ReadData();  // nothing else may have read the slots that are about to be written
    BeginDay();
    SaveData();
}

void WorldBoss::ReadOldData() {
    if (!Preferences::Has(kOldMark)) return;
    remainNum = kAttempts;
    currentDate = ServerMoment::Now();
    ReadGotAward();
    ReadFirstPass();
    SaveData();
    // Comes after the save, so the old values last until the new record is written. Without the
    // mark, later calls return at once.
    for (const char* key : {kOldMark, kOldAwards, kOldPasses}) Preferences::Delete(key);
}

void WorldBoss::ReadGotAward() {
    gotAward = SlotFlags("");
    ReadOldFlags(kOldAwards, gotAward);
}

// Unlike ReadGotAward, this does not zero the slots first; flags beyond the old text survive.
void WorldBoss::ReadFirstPass() { ReadOldFlags(kOldPasses, firstPass); }

void WorldBoss::SaveGotAward() {
    gotAward[Slot()] = 1;
    SaveData();
}

void WorldBoss::SaveFirstPass(int slot) {
    firstPass[slot] = 1;
    SaveData();
}

void WorldBoss::OnSuccess() {
    // A battle that is not of today costs no attempt, yet its first pass still counts.
    if (BattleOrder::IsOfToday()) {
        remainNum--;
        todayFightNum = 1;
    }
    // Takes the slot from the stage fought, not from the one being looked at. Stage 1210 is 9 past
    // the first: day 2, difficulty 1, slot 2 x 3 + 1 = 7. The call also saves the attempt just
    // spent.
    SaveFirstPass(SlotOf(BattleOrder::Top.stage));
}

// ---- The team

void WorldBossTeam::ReadData() {
    // Cleared first, so that a missing or damaged text leaves no used heroes.
    yetUseRoleId.clear();
    std::string text = MPlayerPrefs::GetString(SAVE_YET_USE_HERO);
    Read("heroes of the world boss", text, [&] { yetUseRoleId = Numbers(text); });
}

void WorldBossTeam::SaveData() {
    if (!yetUseRoleId.empty()) MPlayerPrefs::SetString(SAVE_YET_USE_HERO, Text(yetUseRoleId));
}

void WorldBossTeam::ClearData() {
    yetUseRoleId.clear();
    MPlayerPrefs::DeleteKey(SAVE_YET_USE_HERO);
}

void WorldBossTeam::ReadOldData() {
    MPlayerPrefs::GetString(SAVE_YET_USE_HERO);  // the first reading moves an old value over
}

void WorldBossTeam::OnSuccess() {
    // Only the fighters are used up; the helpers are not added.
    yetUseRoleId.insert(yetUseRoleId.end(), useRoleId.begin(), useRoleId.end());
    SaveData();
}

int WorldBossTeam::LentSkill(const Shared<HeroData>& hero, int level) {
    // Each level bound that is reached moves one place on: 0 below both, 2 from the top level on.
    int slot = (level >= HeroData::kBreakLevel) + (level >= HeroData::kTopLevel);
    return RoleDataManager::Instance()->GetBaseAddSkills(hero)[slot];
}

Rows<SkillData> WorldBossTeam::GetHelpSkillData() {
    Rows<SkillData> skills;
    for (int place = 0; place < helpRoleId.Count(); place++) {
        Shared<HeroData> row = RoleDataManager::Instance()->FindRoleNotClone(helpRoleId[place]);
        if (!row) continue;
        // The hero's row and the level come from two lists that must run in step, place by place.
        // Helpers without a row or a skill are skipped, so the result can be shorter than the list
        // of helpers.
        if (auto skill = SkillDataManager::Instance()->CreateSkill(LentSkill(row, helpHero[place]->Level)))
            skills.push_back(skill);
    }
    return skills;
}
