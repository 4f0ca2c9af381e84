/*
 * Keeps two daily records for the five trials: the wins left on each level, and the base ids of
 * the heroes used there. Each is read on first use and again when the day changes, and starts
 * afresh if no record is found or it is from another day. After a win one class takes an attempt
 * and the other adds the fighters, both working out the level from the stage of the top battle
 * order.
 */
#include "modes/FormTrials.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "modes/ModeRecords.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"

using namespace ModeRecords;

void TrialAttempts::ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_REMAIN_COUNT);
    bool found = Read("trial attempts", text, [&] {
        List<std::string> fields = Fields(text, ',', 2);
        remainNums = Numbers(fields[0], kLevels);
        currentDate = Date(fields[1]);
    });
    if (found && currentDate.IsTodayOfYear()) return;
    remainNums.assign(kLevels, kWinsADay);
    currentDate = ServerMoment::Now();
    // The fresh counts are stored at once, whereas TrialHeroes keeps its fresh lists in memory
    // until a win is saved.
    SaveData();
}

void TrialAttempts::SaveData() {
    SaveDataManager::SaveData(SaveKey::SAVE_REMAIN_COUNT, Text(remainNums) + "," + DateTimeText(currentDate));
}

/// The level that is fought.
static int Fought() { return BattleOrder::Top.stage - TrialHeroes::mapBeginId; }

void TrialAttempts::OnSuccess() { ReduceRemainNum(Fought()); }

void TrialAttempts::ReduceRemainNum(int id) {
    ReadData();  // midnight may have passed in the battle
    remainNums[id]--;
    SaveData();
}

// Quality 2 opens levels 0 and 1. The cap keeps loops over the levels inside remainNums, which has
// five entries.
int TrialAttempts::ChangeQualityToTimes() {
    return std::min(kLevels, RoleDataManager::Instance()->FindRoleInRolelist(HeroIds::kZirel)->Quality);
}

int TrialAttempts::GetAllRemainTimes() {
    ReadData();
    int sum = 0;
    for (int level = 0; level < ChangeQualityToTimes(); level++) sum += remainNums[level];
    return sum;
}

bool TrialAttempts::CanShowRedpoint() {
    // Ownership is checked before the quality is used to tell how many levels are open.
    if (!TimeDataManager::isServerTime || !RoleDataManager::Instance()->IsOwnRole(HeroIds::kZirel))
        return false;
    ReadData();
    return std::any_of(remainNums.begin(), remainNums.begin() + ChangeQualityToTimes(),
                       [](int left) { return left > 0; });
}

// ---- Used heroes

void TrialHeroes::OnShow(int id) {
    selectId = id;
    mapId = mapBeginId + id;
}

void TrialHeroes::ReadData() {
    constexpr int kLevels = TrialAttempts::kLevels;
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_ZL_USE_DATA);
    bool found = Read("trial heroes", text, [&] {
        List<std::string> fields = Fields(text, ',', 1 + kLevels);
        currentDate = Date(fields[0]);
        usedRoleId.clear();
        for (int level = 0; level < kLevels; level++) usedRoleId.push_back(Numbers(fields[1 + level]));
    });
    if (found && currentDate.IsTodayOfYear()) return;
    usedRoleId.assign(kLevels, List<int>(kLevels, 0));  // the stored form begins with zeros, which are nobody
    currentDate = ServerMoment::Now();
}

void TrialHeroes::SaveData() {
    std::string text = DateTimeText(currentDate);
    for (const List<int>& used : usedRoleId) text += "," + Text(used);
    SaveDataManager::SaveData(SaveKey::SAVE_ZL_USE_DATA, text);
}

void TrialHeroes::ReadCanntUseId() {
    ReadData();
    // A copy for the level that OnShow selected; heroes added later do not appear in it until this
    // is called again.
    canntUseId = usedRoleId[selectId];
}

void TrialHeroes::SaveCanntUseRoleId() {
    // Read first, so that a win after midnight is added to the new day's lists and not to
    // yesterday's.
    ReadData();
    // Places in the team may be empty and are skipped. The level comes from the battle, not from
    // selectId.
    for (const Shared<HeroData>& hero : BattleOrder::Top.own)
        if (hero) usedRoleId[Fought()].push_back(hero->BaseID());
    SaveData();
}
