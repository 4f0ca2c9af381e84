// Feeds experience capsules to the heroes that take no chips.
#pragma once
#include "heropanels/ui/growth/ChoiceleveLUpChipManager.h"

/// One kind of capsule and how many of it are chosen. The ChipUI beside it draws the capsule.
class CapsuleUpgradeItem : public Component {
public:
    Ref<Label> useChipVlaueText;
    Ref<Button> addChip, reduceChip, maxChip, cancelChip;
    Callback<> addChipAction, reduceChipAction, maxChipAction, cancelChipAction;
    int useChipValue = 0, totalChipValue = 0;  ///< chosen, held
    int preChipValue = 0;                      ///< the experience of one

    /// With as many chosen as before, if they are still held.
    void Show(const ItemData& capsule);
    /// As many as are held at most. After `asMax` it offers to clear its choice in place of taking more.
    void Choose(int count, bool asMax);

    void BtnOfAddChip() { addChipAction(); }
    void BtnOfReduceChip() { reduceChipAction(); }
    void BtnOfMaxChip() { maxChipAction(); }
    void BtnOfCancelChip() { cancelChipAction(); }
};

class CapsuleUpgrade : public BasePanel<CapsuleUpgrade> {
public:
    inline static Shared<HeroData> hero;
    static void OnShow(Shared<HeroData> _hero) { hero = _hero; }

    Ref<Object> Cell, Cells;  ///< the template, and where its copies go
    Ref<Object> NoCapsules, maxLevel, sureButton;
    Ref<_RolesInfo> Hero;
    Ref<Label> showLevel, showExp;
    Ref<ProgressBar> expSlider;

    void BtnOfAddChip(int i);
    void BtnOfReduceChip(int i) { Choose(i, itemList[i]->useChipValue - 1); }
    void BtnOfMaxChip(int i);
    void BtnOfCancelChip(int i) { Choose(i, 0); }
    void BtnOfSure();
    void BtnOfCancel() { HidePanelSelf(); }
    void Draw() override;

private:
    void _OnEnable() override;
    void RefreshCell();
    void Choose(int i, int count, bool asMax = false);
    bool RefusesMore() const;
    int GetMaxEXP() const;
    int TotalExp() const;
    void PreviewLevel();

    /// The backpack's own records. While the window is shown each keeps its cell, and new kinds come behind.
    Rows<ItemData> capsuleList;
    List<Ref<CapsuleUpgradeItem>> itemList;
};
