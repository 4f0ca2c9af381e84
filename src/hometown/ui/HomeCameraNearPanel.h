// One building from close by: what it does, how it grows, and the way into it.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

/// The bar of a building's task.
class SliderHandler : public Component {
public:
    Ref<Label> workingTips, LastTime;
    Ref<ProgressBar> slider;

    void Show(const AdvanceTask& task);
};

class HomeCameraNearPanel : public BasePanel<HomeCameraNearPanel> {
public:
    static constexpr const char* TIPS_LOCKED = "Locked";

    Ref<Label> topName, buildName, buildGrade, buildDesc, targetBuildingLv;
    Ref<Object> unOpened, norParent;
    Ref<SliderHandler> workProcess;
    Ref<ButtonCandy> levelup, remake;
    Ref<HomeItemList> itemPool;
    Ref<HomePropertyList> propPool;

    void Draw() override;
    void BtnOfLevelUp() { OpenWindowWithType(HomeTaskType::Upgrade); }
    void BtnOfRemake() { OpenWindowWithType(HomeTaskType::Transformation); }
    void BtnOfSpeedUp();
    void BtnOfAccess();
    void ReturnUpperPanel();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFrame() override;
    bool CheckLocked();
    void RefreshProperty();
    void CheckProcess();
    void CheckBtnsConditions();
    void OpenWindowWithType(HomeTaskType type);

    HomeBuildingType curType = HomeBuildingType::Tower;
    Shared<HomeBuildingData> curHomeBuilding;
    Shared<BuildBreak> buildBreak;
    Shared<AdvanceTask> advanceTask;  ///< none while no task runs
    bool isNew = false;               ///< shown in this frame
};

/// Holds each building's own view, and shows one.
class HomeBuildingPanel : public BasePanel<HomeBuildingPanel> {
public:
    Ref<Label> topName, buildingName, buildingGrade;
    List<Ref<Object>> building;  ///< by type; the airports all show the first airport's

    void Draw() override;
    void ReturnUpperPanel();

private:
    static constexpr int kNoView = -1;
    void _OnEnable() override;
    void _OnDisable() override;
    void OpenBuildingWindow();

    HomeBuildingType buildingType = HomeBuildingType::Tower;
    int curDisplayNum = kNoView;
};
