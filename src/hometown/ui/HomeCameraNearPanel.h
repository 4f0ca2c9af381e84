// One building from close by: what it does, how it grows, and the way into it.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

/// The bar of a building's task. It counts by its own steps, not by the clock.
class SliderHandler : public Component {
public:
    static constexpr float TIME_DELAY = 0.2f;  ///< seconds of a step
    inline static EndSliderHandler EndSliderProcess;

    Ref<Label> workingTips, LastTime;
    Ref<ProgressBar> slider;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void SliderStart(int duration, int secondsLeft, HomeTaskType taskType);
    void SliderProcessing();
    void SliderEnd();

    bool startSign = false;
    float time = 0, lastTime = 0;
    float deltaTime = 0;  ///< the bar's share of one second
    Listening listening;
};

class HomeCameraNearPanel : public BasePanel<HomeCameraNearPanel> {
public:
    static constexpr const char* TIPS_LOCKED = "Locked";
    inline static StartAdvanceHandler StartProcess;
    inline static EndAdvanceHandler EndProcess;

    Ref<Label> topName, buildName, buildGrade, buildDesc, targetBuildingLv;
    Ref<Object> unOpened, norParent, workProcess;
    Ref<ButtonCandy> levelup, remake;
    Ref<HomeItemList> itemPool;
    Ref<HomePropertyList> propPool;

    void Refresh();
    void StartUpdateRefresh() { needRefesh = true; }
    void BtnOfLevelUp() { OpenWindowWithType(HomeTaskType::Upgrade); }
    void BtnOfRemake() { OpenWindowWithType(HomeTaskType::Transformation); }
    void BtnOfSpeedUp();
    void BtnOfAccess();
    void ReturnUpperPanel();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFrame() override;
    void UpdateRefresh();
    void RefreshData();
    bool CheckLocked();
    void RefreshProperty();
    void CheckProcess();
    void StartProcessForAdvance();
    void CheckBtnsConditions();
    void ShowWork(bool working);
    void CloseAllBtn();
    void OpenWindowWithType(HomeTaskType type);
    void StartAdvanceTask();
    void RefreshProcess();
    void EndAdvanceProcess();

    HomeBuildingType curType = HomeBuildingType::Tower;
    Shared<HomeBuildingData> curHomeBuilding;
    Shared<BuildBreak> buildBreak;
    Shared<AdvanceTask> advanceTask;  ///< none while no task runs
    bool needRefesh = false;
    Listening listening;
};

/// Holds each building's own view, and shows one.
class HomeBuildingPanel : public BasePanel<HomeBuildingPanel> {
public:
    Ref<Label> topName, buildingName, buildingGrade;
    List<Ref<Object>> building;  ///< by type; the airports all show the first airport's

    void ReturnUpperPanel();

private:
    static constexpr int kNoView = -1;
    void _OnEnable() override;
    void _OnDisable() override;
    void OpenBuildingWindow();
    void ReadTopName();

    HomeBuildingType buildingType = HomeBuildingType::Tower;
    int curDisplayNum = kNoView;
};
