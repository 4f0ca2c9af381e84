// Feeds experience capsules to the heroes that take no chips.
#pragma once
#include "heropanels/ui/growth/ChoiceleveLUpChipManager.h"

using CapsuleUpgradeItem = ChipUI;

class CapsuleUpgrade : public BasePanel<CapsuleUpgrade> {
public:
    inline static Shared<HeroData> hero;
    static void OnShow(Shared<HeroData> _hero) { hero = _hero; }

    Ref<Object> Cell, Cells;  ///< the template, and where its copies go
    Ref<Object> NoCapsules, maxLevel;
    Ref<_RolesInfo> Hero;
    Ref<Label> showLevel, showExp;
    Ref<ProgressBar> expSlider;

    void BtnOfAddChip(int i);
    void BtnOfReduceChip(int i) { Choose(i, useChipValue[i] - 1); }
    void BtnOfMaxChip(int i);
    void BtnOfCancelChip(int i) { Choose(i, 0); }
    void BtnOfSure();
    void BtnOfCancel() { HidePanelSelf(); }

private:
    void _OnEnable() override;
    void RefreshCell();
    /// After `asMax` the cell offers to clear its choice in place of taking more.
    void Choose(int i, int count, bool asMax = false);
    void ShowChoice(int i, bool asMax = false);
    bool RefusesMore() const;
    int GetMaxEXP() const;
    void AddTotalExp(int delta) { totalExp += delta; }
    void IsMaxRoleExp() { isMaxExp = totalExp >= GetMaxEXP(); }
    void PreviewLevel();

    Rows<ItemData> capsuleList;  ///< the backpack's own records
    List<Ref<CapsuleUpgradeItem>> itemList;
    List<int> useChipValue;  ///< chosen of each kind
    int totalExp = 0;
    bool isMaxExp = false;
};
