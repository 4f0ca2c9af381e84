// Spends items to shorten a building's task or an expedition.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

class ChildUnit;

class HomeSpeedUp_Window : public BasePanel<HomeSpeedUp_Window> {
public:
    Ref<Label> countText, speedTime, lastTime;
    Ref<ChildUnit> speedUnit;
    Ref<Object> speedParent;
    Ref<ButtonCandy> btnOk;

    /// Before it is opened. `clickEvent` runs after the items were used.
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
    void OnFrame() override;
    void RefreshData();
    void UpdateRefresh();
    void OnClickItem(int place);
    void RefreshText();
    int SecondsSaved() const;
    int SecondsLeftAfterUse() const;
    void GiveForTest(HomeSpeedType kind);

    inline static List<int> speedItems;
    inline static int64_t sTime = 0;
    inline static int dTime = 0, taskId = 0;
    inline static HomeBuildingType buildType = HomeBuildingType::Tower;
    inline static HomeSpeedType sType = HomeSpeedType::Building;
    inline static Callback<> callBack;
    inline static bool newData = false;  ///< no item was chosen for these arguments yet

    List<ItemDecorate> itemDecos;
    List<Ref<ChildUnit>> speedPool;
    int selectedItemId = 0;
    int displayChangeValue = 0, displayCount = 0;  ///< to be used, and held
    bool updateRefresh = false;
};
