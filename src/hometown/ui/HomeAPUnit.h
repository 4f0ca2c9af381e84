// The board of expeditions. One serves all three airports.
#pragma once
#include "hometown/ui/HomeProductionUnits.h"

class HomeAPUnit;

/// One expedition's row.
class TaskUnit : public Component {
public:
    int ID = 0;
    Ref<Image> taskBg, taskQuality;
    Ref<SubBoxUnit> rareReward;
    Ref<Object> workingPic, startGroup, speedGroup, rewardGroup, collected;
    Ref<Label> taskName, taskLv, taskTime, taskNeedTime;
    Ref<ProgressBar> taskProcess;
    Ref<ButtonCandy> startBtn, rewardBtn;

    void SetHome(Ref<HomeAPUnit> board) { homeAp = board; }
    void Show(const AirPortTask& task, const BuildQuest& quest, bool mayStart);
    /// Which buttons it has, and how far it has come.
    void ShowState(const AirPortTask& task);
    void BtnOfStart();
    void BtnOfSpeed();
    void BtnOfEnd();

private:
    void Tell(void (HomeAPUnit::*button)(int));
    Ref<HomeAPUnit> homeAp;
};

class HomeAPUnit : public HomeUnit {
public:
    Ref<HomePropertyList> properties;
    Ref<TaskUnit> taskUnit;
    Ref<ScrollView> taskList;
    Ref<Object> noTasks;
    Ref<Label> refreshTime;

    void Draw() override;
    void StartBtn(int id);
    void SpeedBtn(int id);
    void EndBtn(int id);
    void BtnOfReset();
    /// The next frame shows the top of the list.
    void StartUpdateRefresh() { refresh = true; }

private:
    void _OnEnable() override;
    void OnFrame() override;
    void DrawNewListIfDue();
    void RefreshTime();

    HomeBuildingType port = HomeBuildingType::FirstPort;
    Rows<AirPortTask> airportTasks;  ///< in the order of the rows
    List<Ref<TaskUnit>> taskPool;
    bool refresh = false;
};
