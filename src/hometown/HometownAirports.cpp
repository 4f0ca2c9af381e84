// The expeditions of the three airports.
#include "data/DataManager.h"
#include "hometown/HometownDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"

namespace {

// Stamps are seconds since 1970, so dividing by this yields a day number.
constexpr int kSecondsADay = 86400;

// Draws all rewards of an expedition at once and stores them in the task. The rare lists are drawn
// only when bigReward comes up.
void RollRewards(AirPortTask& task, const BuildQuest& quest) {
    auto roll = [](int count, const List<int>& weights, const List<int>& ids, const List<int>& counts) {
        // Picks are places in the weight list. The same picks read both ids and counts, so an item
        // keeps the count of its own row.
        List<int> picks = WeightedPicks::RandomWithProbablity(1, count, weights);
        return std::pair{WeightedPicks::GetItemWithArraySub(ids, picks),
                         WeightedPicks::GetItemWithArraySub(counts, picks)};
    };
    std::tie(task.constantIds, task.constantNums) =
        roll(1, quest.ConstantProb, quest.Constant, quest.ConstantNum);
    std::tie(task.norItemIds, task.norItemNums) = roll(2, quest.ItemProb, quest.ItemId, quest.ItemNum);
    task.bigReward = WeightedPicks::IsLucky(quest.BigProb);
    if (task.bigReward)
        std::tie(task.rareItemIds, task.rareItemNums) = roll(1, quest.PareProb, quest.RareId, quest.RareNum);
}

// The cast checks nothing. Callers test IsAirport before they ask GetAirPortTasks for the list.
HomeBuildingType PortOf(const BuildQuest& quest) { return static_cast<HomeBuildingType>(quest.BuildId); }

}  // namespace

// ---- The lists

Rows<AirPortTask>& HometownDataManager::GetAirPortTasks(HomeBuildingType type) {
    // The pointers stand in the order of kAirports: SecondPort has index 1 there and gets
    // secondPortTasks. A change to one order needs the same change in the other.
    return *Array{&firstPortTasks, &secondPortTasks, &thirdPortTasks}[kAirports.IndexOf(type)];
}

void HometownDataManager::SetAirPortTasks(HomeBuildingType type, Rows<AirPortTask> list) {
    GetAirPortTasks(type) = std::move(list);
    SaveGame();
}

// Gives null for a building that is no airport, where GetAirPortTasks would throw.
Shared<AirPortTask> HometownDataManager::GetAirPortTask(HomeBuildingType type, int taskId) {
    return IsAirport(type) ? DataManager::FindRow(GetAirPortTasks(type), &AirPortTask::id, taskId) : nullptr;
}

// A port without a mark gets one here under its building id, so callers need no null test.
Shared<RefreshTime> HometownDataManager::GetAirPortRefreshTime(HomeBuildingType type) {
    int id = GetBuildingIdForType(type);
    Shared<RefreshTime> mark = DataManager::FindRow(airPortRefreshTimes, &RefreshTime::id, id);
    return mark ? mark : airPortRefreshTimes.emplace_back(MakeShared<RefreshTime>(RefreshTime{.id = id}));
}

// Asking uses up the answer: a true result marks the day as drawn, and the next call gives false.
// The mark reaches the save with the next SaveGame, such as the one in SetAirPortTasks.
bool HometownDataManager::IsNeedRefresh(HomeBuildingType type) {
    Shared<RefreshTime> mark = GetAirPortRefreshTime(type);
    // Compares calendar days, not a span of 24 hours: 86399 / 86400 is 0 and 86400 / 86400 is 1,
    // so one second across midnight is enough.
    bool today = mark->lastTime / kSecondsADay == GetTimeStamp() / kSecondsADay;
    // A mark ahead of the clock means that the clock was set back, which must not bring a second
    // list.
    if (mark->done && (today || LiesAhead(mark->lastTime))) return false;
    mark->Init(true, UnspentTime());
    return true;
}

void HometownDataManager::SetAirPortRefreshTime(HomeBuildingType type) {
    GetAirPortRefreshTime(type)->Init(true, UnspentTime());
    SaveGame();
}

// Only the flag falls, so the next IsNeedRefresh is true even on the same day.
void HometownDataManager::ClearAirPortRefreshTime(HomeBuildingType type) {
    GetAirPortRefreshTime(type)->done = false;
    SaveGame();
}

// Switches each icon off as well as on. The test is strict, so an expedition with exactly 0
// seconds left is not back yet; TakeGift uses the same limit.
void HometownDataManager::CheckAPTaskGoing() {
    for (HomeBuildingType port : kAirports)
        SetIconState(port, std::ranges::any_of(GetAirPortTasks(port), [](auto& task) {
                         return task->startTime != 0 && SecondsLeft(*task) < 0;
                     }));
}

// ---- The heroes

void HometownDataManager::SetSelectedRoles(const List<int>& roles) {
    // Adds to the stored list and takes nothing out; an id that is already there is not repeated.
    for (int id : roles)
        if (!selectedRoleList.Contains(id)) selectedRoleList.push_back(id);
    SaveGame();
}

Shared<TaskRole> HometownDataManager::GetAirPortTaskRole(int taskId) const {
    return DataManager::FindRow(taskRoles, &TaskRole::taskId, taskId);
}

// Keeps one record for each task: a second choice of heroes replaces the first in its place.
void HometownDataManager::SetAirPortTaskRole(Shared<TaskRole> tr) {
    if (Shared<TaskRole> old = GetAirPortTaskRole(tr->taskId))
        taskRoles[taskRoles.IndexOf(old)] = tr;
    else
        taskRoles.push_back(tr);
    SaveGame();
}

bool HometownDataManager::ClearAirPortTaskRole(int taskId) {
    if (!taskRoles.Remove(GetAirPortTaskRole(taskId))) return false;
    SaveGame();
    return true;
}

// Reads taskRoles alone, so a hero is listed from SetAirPortTaskRole until the record is dropped,
// even before the expedition has started.
List<int> HometownDataManager::GetUnselectRoles() const {
    List<int> away;
    for (auto& heroes : taskRoles)
        for (int id : heroes->roles)
            if (!away.Contains(id)) away.push_back(id);
    return away;
}

// ---- Setting out and coming home

Shared<BuildQuest> HometownDataManager::CurTask() {
    if (!curTask) curTask = MakeShared<BuildQuest>();
    return curTask;
}

// The heroes must be stored first, since SetAirPortData starts nothing without them. Afterwards
// the task is looked up again to see whether it really runs.
void HometownDataManager::StartAirPortTask(int taskId) {
    Shared<BuildQuest> quest = GetBuildingQuestForID(taskId);
    if (quest && IsAirport(PortOf(*quest))) SetAirPortData(GetAirPortTasks(PortOf(*quest)), *quest);
    // At midnight the list is drawn anew behind the hero window.
    Shared<AirPortTask> task = quest ? GetAirPortTask(PortOf(*quest), taskId) : nullptr;
    // If nothing was started, the record has to go, or its heroes would count as away with no
    // expedition to bring them home.
    if (!task || !task->IsGoing()) ClearAirPortTaskRole(taskId);
}

// Starts only a task that is idle and not done, so a repeated call cannot restart the clock or
// roll again.
void HometownDataManager::SetAirPortData(Rows<AirPortTask>& port, const BuildQuest& bq) {
    auto task =
        std::ranges::find_if(port, [&](auto& t) { return t->id == bq.Id && t->startTime == 0 && !t->done; });
    Shared<TaskRole> heroes = GetAirPortTaskRole(bq.Id);
    if (task != port.end() && heroes) {
        (*task)->startTime = GetTimeStamp();
        // Success is decided at departure. A failure leaves the reward lists empty, and that is
        // how UsingAirPortTaskReward recognises it on return.
        if (IsLucky(heroes->successProb)) RollRewards(**task, bq);
    }
    SaveGame();
}

// Does not look at the time left; TakeGift passes only tasks that are past their end.
void HometownDataManager::EndAirPortTask(int taskId) {
    Shared<BuildQuest> quest = GetBuildingQuestForID(taskId);
    if (quest && IsAirport(PortOf(*quest))) ClearAirPortData(GetAirPortTasks(PortOf(*quest)), taskId);
}

void HometownDataManager::ClearAirPortData(Rows<AirPortTask>& port, int taskId) {
    Shared<AirPortTask> task = DataManager::FindRow(port, &AirPortTask::id, taskId);
    if (task && !UsingAirPortTaskReward(*task)) Open(PanelName::HomeTaskFail_Window);
}

// Joins the three reward lists into one payment. Where a list of ids and its counts differ in
// length, the shorter one decides: 3 ids with 2 counts pay 2 items.
bool HometownDataManager::UsingAirPortTaskReward(AirPortTask& apt) {
    List<int> ids, counts;
    for (auto [items, numbers] : {std::pair{&apt.constantIds, &apt.constantNums},
                                  {&apt.norItemIds, &apt.norItemNums},
                                  {&apt.rareItemIds, &apt.rareItemNums}})
        for (int i = 0; i < std::min(items->Count(), numbers->Count()); i++) {
            ids.push_back((*items)[i]);
            counts.push_back((*numbers)[i]);
        }
    Grant(ids, counts);
    // Empties the task's lists, so the window below is shown from the copies in ids and counts.
    FinishAirPortTask(apt);
    ClearAirPortTaskRole(apt.id);
    // ClearAirPortTaskRole saves only if it removed a record; this call stores the finished task
    // in either case.
    SaveGame();
    if (!ids.empty()) UIGameManager::SetGetWindowUI(ids, counts, {});
    return !ids.empty();
}

// With done set, SetAirPortData will not start the task again, and a start of 0 takes it out of
// the icon check.
void HometownDataManager::FinishAirPortTask(AirPortTask& task) {
    task.done = true;
    task.startTime = 0;
    task.constantIds = task.constantNums = task.norItemIds = task.norItemNums = task.rareItemIds =
        task.rareItemNums = {};
}
