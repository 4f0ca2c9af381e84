// Spends items to shorten a building's task or an expedition.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

class ChildUnit;

/// A task that runs, and what can shorten it.
struct RunningTask {
    List<int> speedItems;
    int64_t sTime = 0;
    int dTime = 0;
    HomeBuildingType buildType = HomeBuildingType::Tower;
    HomeSpeedType sType = HomeSpeedType::Building;
    int taskId = 0;
    Callback<> callBack;  ///< runs after the items were used
};

class HomeSpeedUp_Window : public BasePanel<HomeSpeedUp_Window, About<RunningTask>> {
public:
    Ref<Label> countText, speedTime, lastTime;
    Ref<ChildUnit> speedUnit;
    Ref<Object> speedParent;
    Ref<ButtonCandy> btnOk;

    /// Opens it.
    static void DecorateData(const List<int>& items, int64_t startTime, int durationTime,
                             HomeBuildingType building, HomeSpeedType speedType, int taskID,
                             Callback<> clickEvent);
    void Draw() override;
    void BtnOfAdd();
    void BtnOfReduce();
    void BtnOfOk();
    void BtnOfTestCreateBuildThing() { GiveForTest(HomeSpeedType::Building); }
    void BtnOfTestCreateTaskThing() { GiveForTest(HomeSpeedType::Expedition); }

private:
    void _OnEnable() override { isNew_ = true; }
    void OnFrame() override;
    void RefreshData();
    void UpdateRefresh();
    void OnClickItem(int place);
    void RefreshText();
    int SecondsSaved() const;
    int SecondsLeftAfterUse() const;
    void GiveForTest(HomeSpeedType kind);

    bool isNew_ = false;  ///< no item was chosen yet
    List<ItemDecorate> itemDecos;
    List<Ref<ChildUnit>> speedPool;
    int selectedItemId = 0;
    int displayChangeValue = 0, displayCount = 0;  ///< to be used, and held
    bool updateRefresh = false;
};
