// What lies over the hometown's overview: the way out, and a label for each building.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

/// A building's label. It ends the building's task when its bar is full.
class HomeUIUnit : public Drawn {
public:
    HomeBuildingType homeType = HomeBuildingType::Tower;
    Ref<Object> root;  ///< the model that it stands under
    Ref<Label> buildName, buildLv;
    Ref<Label> opensAt;  ///< in `locked`
    Ref<ProgressBar> slider;
    Ref<Object> process, display, locked;
    Ref<Object> gift;  ///< something waits to be claimed; above the name, and pressed by itself
    Ref<Image> content;

    void Draw() override;
    void NeedRefresh() { needRefresh = true; }
    /// For keys and gamepad, which can't point at the building itself.
    void BtnOfEnter();
    void BtnOfGift() { Hometown().TakeGift(homeType); }

private:
    void OnFrame() override;
    void MoveWithCamera();
    void RefreshData();
    void RefreshDisplay();
    void FitSize(int strCount);
    void CheckHaveAdvance();
    void UpdateProcess();
    void EndProcess();

    bool updateProcess = false, needRefresh = false;
    Shared<AdvanceTask> curAdvanceTask;
    Shared<HomeBuildingData> buildingData;
};

/// The panel manager knows it as HomeDisplayPanel.
class HomeInfoPanel : public BasePanel<HomeInfoPanel> {
public:
    Ref<Label> topName;
    Ref<HomeUIUnit> uiUnit;
    Ref<Object> uiParent;
    List<Ref<Button>> teachBtns;  ///< where the tutorial points, one over each building

    void Draw() override;
    void BtnOfBackToMain();
    void BtnOfTestForClearDatas();

private:
    void _Awake() override { Initial(); }
    void _OnEnable() override;
    void _OnDisable() override;
    void Initial();
    void InitialWithUI();
    void SetTeaching();
    void ClearTeaching();
    static Routine UnlockTips();
    Routine BackToMain();

    List<Ref<HomeUIUnit>> uiPool;
    List<Ref<Object>> uiRoots;
    RoutineHandle leaving;
};
