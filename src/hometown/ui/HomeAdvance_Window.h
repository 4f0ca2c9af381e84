// What a building's next level or stage costs and changes; starts it.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

class HomeAdvance_Window : public BasePanel<HomeAdvance_Window> {
public:
    Ref<Label> topName, remakeText, VIPText, priceCount, priceType, spendTime;
    Ref<Object> remakeBg, firstProp, VIP;  ///< for a transformation only
    Ref<Object> content;
    Ref<HomePropertyList> textPool;
    Ref<HomeItemList> rewardPool;
    Ref<ButtonCandy> lvlBtn, remakeBtn;
    Ref<Object> before, after;  ///< the building stands there, as it is and as it will be
    Ref<Label> levelBefore, levelAfter;

    void Draw() override;
    void BtnOfOpenProcess();
    void BtnOfTestAddMaterials();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void DataRefresh();
    void SetBuildingAdvanceData(const Shared<BuildAdvance>& buildData);
    void SetBuildingLevelProp();
    void SetBuildingBreakProp(const BuildBreak& bb);
    void AdjustHeight(int childCount);
    void CheckConditionsForAdvance();
    void ShowBuilding(Ref<Object> place, Ref<Label> caption, int level);
    Shared<BuildAdvance> Step() const;

    bool islvlWindow = true;
    Shared<BuildLevel> buildLevel;
    Shared<BuildBreak> buildBreak;
};
