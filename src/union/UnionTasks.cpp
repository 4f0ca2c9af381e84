/*
 * Keeps the day's guild tasks as counters in MPlayerPrefs and works out each state from them
 * instead of storing it. NoteProgress, CountDonation and CountShopping record completions;
 * ClaimTask sets these against the claims already made, sends funds and contribution to the guild
 * and adds to the day's contribution. That contribution opens the rewards of ClaimReward.
 * ClearData deletes the keys, so the next day starts from zero.
 */
#include "union/UnionTasks.h"

#include "data/DataManager.h"
#include "events/AchievementDataManager.h"
#include "net/UnionManager.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/UnionHall.h"
#include "union/rows/GroupTaskData.h"
#include "union/rows/GrouptaskRewardData.h"

namespace {

constexpr int kStagesNeeded = 5, kFightsNeeded = 3;

// The place follows the key directly: completions of GoldDonation, place 4, are under
// "funiontasks4". ClearData builds its keys the same way and must be changed along with this.
int Stored(const char* key, int place) { return MPlayerPrefs::GetInt(key + NumberText(place)); }
void Store(const char* key, int place, int value) { MPlayerPrefs::SetInt(key + NumberText(place), value); }

}  // namespace

int UnionTasks::Completions(int task) { return Stored(FinishUnionTaskNum, task); }
int UnionTasks::ContributionToday() { return MPlayerPrefs::GetInt(GetContribution); }

// With a day_time of 3, 2 completions and 1 claim are Claimable; the second claim makes it Open
// again, the third completion and claim make it Claimed.
UnionTasks::State UnionTasks::StateOfTask(int task) {
    const int claims = Stored(GetUnionTaskReward, task);
    if (claims >= DataManager::Instance()->GroupTask[task]->day_time) return State::Claimed;
    return Completions(task) > claims ? State::Claimable : State::Open;
}

UnionTasks::State UnionTasks::StateOfReward(int reward) {
    if (ContributionToday() < DataManager::Instance()->GroupTaskReward[reward]->degree) return State::Open;
    return Stored(getProgressReward, reward) ? State::Claimed : State::Claimable;
}

// Stores 1 instead of adding, so repeated calls on the same day don't pile up completions.
void UnionTasks::NoteProgress() {
    auto record = AchievementDataManager::Instance();
    Store(FinishUnionTaskNum, Visit, 1);
    if (record->FinishStoryModeTimesToday >= kStagesNeeded) Store(FinishUnionTaskNum, Stages, 1);
    if (record->EnterPVPTimesToday >= kFightsNeeded) Store(FinishUnionTaskNum, Arena, 1);
}

void UnionTasks::CountDonation(int task) { Store(FinishUnionTaskNum, task, Completions(task) + 1); }

Deal UnionTasks::Donation(int task) {
    const GroupTaskData& row = *DataManager::Instance()->GroupTask[task];
    Deal deal;
    deal.price = {{AllItems::Diamond, row.diamond, 1}, {AllItems::Gold, row.money, 1}};
    // A donation that is not claimed yet makes the task Claimable, which blocks the next one until
    // ClaimTask has run.
    deal.limit = {[task] { return StateOfTask(task) == State::Open; }, [task] { CountDonation(task); }};
    return deal;
}

void UnionTasks::CountShopping() { Store(FinishUnionTaskNum, Shopping, 1); }

bool UnionTasks::ClaimTask(int task) {
    if (StateOfTask(task) != State::Claimable) return false;
    const GroupTaskData& row = *DataManager::Instance()->GroupTask[task];
    UnionManager::UpdateUnionData(MyGuild::MyUnionID(), UnionAssetType::money, row.money, GetUpdateInfo);
    MPlayerPrefs::SetInt(GetContribution, ContributionToday() + row.contribution);
    UnionManager::UpdateUnionData(MyGuild::MyUnionID(), UnionAssetType::contribution, row.contribution,
                                  GetUpdateInfo);
    // Uses up one completion, so a second call without a new one returns false.
    Store(GetUnionTaskReward, task, Stored(GetUnionTaskReward, task) + 1);
    return true;
}

bool UnionTasks::ClaimReward(int reward) {
    // Contribution is compared but not spent, so one total can open several rewards.
    if (StateOfReward(reward) != State::Claimable) return false;
    const GrouptaskRewardData& row = *DataManager::Instance()->GroupTaskReward[reward];
    UIGameManager::AddAllData(row.item, row.number, OUTPUTTYPE::NotSent, 1, true);
    Store(getProgressReward, reward, 1);
    return true;
}

void UnionTasks::GetUpdateInfo(const std::string& txt) { MDebug::Log(txt); }

void UnionTasks::ClearData() {
    MPlayerPrefs::DeleteKey(GetContribution);
    for (int task = 0; task < kTasks; task++)
        for (const char* key : {GetUnionTaskReward, FinishUnionTaskNum})
            MPlayerPrefs::DeleteKey(key + NumberText(task));
    for (int reward = 0; reward < kRewards; reward++)
        MPlayerPrefs::DeleteKey(getProgressReward + NumberText(reward));
}
