/*
 * Shows the current airport's expeditions as rows and passes their button presses on to the
 * hometown's data. Enabling the board takes the current building as its port; Draw then sorts and
 * filters that port's tasks and gives row i the task i, a pairing that the update in each frame
 * relies on. Each frame also looks for a due new list and renews the clock and the running rows. A
 * row keeps its task's id, and its buttons hand that back to the board.
 */
#include "hometown/ui/HomeAPUnit.h"

#include "hometown/ExpeditionList.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/MButton.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(TaskUnit, Component) {
    FIELD(taskBg);
    FIELD(taskQuality);
    FIELD(rareReward);
    FIELD(workingPic);
    FIELD(startGroup);
    FIELD(speedGroup);
    FIELD(rewardGroup);
    FIELD(collected);
    FIELD(taskName);
    FIELD(taskLv);
    FIELD(taskTime);
    FIELD(taskNeedTime);
    FIELD(taskProcess);
    FIELD(startBtn);
    FIELD(rewardBtn);
    OPERATION(BtnOfStart);
    OPERATION(BtnOfSpeed);
    OPERATION(BtnOfEnd);
}
FIELDS(HomeAPUnit, HomeUnit) {
    FIELD(properties);
    FIELD(taskUnit);
    FIELD(taskList);
    FIELD(noTasks);
    FIELD(refreshTime);
    OPERATION(BtnOfReset);
    OPERATION(StartUpdateRefresh);
}

// ---- A row

void TaskUnit::Show(const AirPortTask& task, const BuildQuest& quest, bool mayStart) {
    ID = task.id;
    taskBg->sprite = UIGameManager::GetSprite(quest.PicName);
    taskName->SetText("[" + EnumText(static_cast<HomeTaskQuality>(quest.Quality)) + "]" + quest.QName);
    taskLv->SetText(NumberText(quest.Level));
    // Only the first previewed item is shown; an empty preview passes 0, so the slot falls back to
    // its default picture.
    rareReward->Show(quest.RewardPreview.empty() ? 0 : quest.RewardPreview[0]);
    taskQuality->sprite = UIGameManager::GetSprite(EnumText(static_cast<TextureNameForName>(quest.Quality)));
    taskNeedTime->SetText(HomeTexts::Clock(task.durationTime));
    startBtn->SetEnable(mayStart);
    ShowState(task);
}

void TaskUnit::ShowState(const AirPortTask& task) {
    int left = HometownDataManager::SecondsLeft(task);
    // Picks one of three groups: start, speed-up or reward. A going task with 0 seconds left still
    // counts as running; at -1 it is neither ready nor running, so the reward group appears. A
    // done task that is not running lands there too, with its button off and the collected mark
    // on.
    bool ready = !task.done && !task.IsGoing(), running = task.IsGoing() && left >= 0;
    startGroup->SetOn(ready);
    speedGroup->SetOn(running);
    workingPic->SetOn(running);
    rewardGroup->SetOn(!ready && !running);
    rewardBtn->SetEnable(!task.done);
    collected->SetOn(task.done);
    if (!running) return;
    taskProcess->SetValue(ShareDone(task));
    taskTime->SetText(HomeTexts::Clock(left));
}

void TaskUnit::BtnOfStart() { Tell(&HomeAPUnit::StartBtn); }
void TaskUnit::BtnOfSpeed() { Tell(&HomeAPUnit::SpeedBtn); }
void TaskUnit::BtnOfEnd() { Tell(&HomeAPUnit::EndBtn); }

void TaskUnit::Tell(void (HomeAPUnit::*button)(int)) {
    if (!homeAp) return MDebug::Log("任务出错，没有任务管理类");
    (*homeAp.*button)(ID);
}

// ---- The board

void HomeAPUnit::_OnEnable() {
    // The port must be set first, because the check for a new list asks about this port.
    port = Hometown().curHomeBuilding;
    DrawNewListIfDue();
    StartUpdateRefresh();
}

void HomeAPUnit::OnFrame() {
    DrawNewListIfDue();
    RefreshTime();
    // The exchange clears the request as it is read, so the list jumps to the top once and can
    // then be scrolled freely.
    if (std::exchange(refresh, false)) taskList->ScrollToTop();
}

/// A new day has come, or the airport has risen a level.
void HomeAPUnit::DrawNewListIfDue() {
    if (!Hometown().IsNeedRefresh(port)) return;
    MDebug::Log("升级后任务刷新！");
    ExpeditionList::RefreshData(port);
    StartUpdateRefresh();
}

void HomeAPUnit::Draw() {
    ExpeditionList::CheckTaskDurationTime(port);
    ExpeditionList::Sort(Hometown().GetAirPortTasks(port));
    // Taken after the sort, so that the rows follow the sorted order. The filter below works on
    // the board's own list and drops tasks without a quest record, since the loop dereferences
    // that record for each row.
    airportTasks = Hometown().GetAirPortTasks(port);
    std::erase_if(airportTasks, [](auto& task) { return !HomeTables::GetBuildingQuestForID(task->id); });
    // One answer for all rows: with a limit of 2, one going task allows another start (1 < 2),
    // while two going tasks disable the start button on every row.
    bool mayStart = ExpeditionList::GoingTasks(port).Count() <
                    ToInt(Hometown().GetHomeBuildingData(port)->ValueOf(HomeSlot::TasksAtOnce));
    HometownDataManager::AutoCreateItems(airportTasks.Count(), taskUnit, taskPool, taskList->content);
    for (int i = 0; i < airportTasks.Count(); i++) {
        taskPool[i]->SetHome(this);
        taskPool[i]->Show(*airportTasks[i], *HomeTables::GetBuildingQuestForID(airportTasks[i]->id),
                          mayStart);
    }
    noTasks->SetOn(airportTasks.empty());
    ShowProperties(*properties);
    RefreshTime();
}

void HomeAPUnit::RefreshTime() {
    refreshTime->SetText(HomeTexts::Clock(
        ToInt((TimeDataManager::NextMidnight() - TimeDataManager::NowTime()).TotalSeconds())));
    // Time changes only the going rows, so the others keep what Draw gave them. The shared index
    // holds because Draw fills airportTasks and the pool together.
    for (int i = 0; i < airportTasks.Count(); i++)
        if (airportTasks[i]->IsGoing()) taskPool[i]->ShowState(*airportTasks[i]);
}

void HomeAPUnit::StartBtn(int id) {
    Hometown().StartExt(id);
    UIManagerBase::Instances->OpenPanel(PanelName::HomeSelected_Window, true, true);
}

void HomeAPUnit::SpeedBtn(int id) {
    Shared<AirPortTask> task = Hometown().GetAirPortTask(port, id);
    if (!task) task = airportTasks[0];
    HometownDataManager::OpenSpeedUpWindow(port, HomeSpeedType::Expedition, task->id, task->startTime,
                                           task->durationTime, {});
}

void HomeAPUnit::EndBtn(int id) { Hometown().EndAirPortTask(id); }

void HomeAPUnit::BtnOfReset() {
    // A refused purchase leaves the list, the scroll position and the tip untouched.
    if (!ExpeditionList::BuyNewList(port)) return;
    StartUpdateRefresh();
    UIGameManager::CreatTips("Successful Reset Task!");
}
