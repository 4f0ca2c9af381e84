// Feeds experience chips to the hero of the hero panel. The bar runs through the levels that the choice would
// bring.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

struct GoodsInfo;
struct ItemData;

/// One kind of chip or capsule with its buttons; the part `experience-cell` carries it.
class ChipUI : public Component {
public:
    Ref<Object> ChipGo;
    Ref<Image> ChipIcon, Frame;
    Ref<Object> starParent;
    Ref<Label> ChipName, ChipValue;
    Ref<Label> ChipCount, ChipCurCount;  ///< held, chosen
    Ref<Button> ChipAddBtn, ChipReduceBtn, ChipMaxBtn, ChipMinBtn;

    void Show(const ItemData& item);
};

class ChoiceleveLUpChipManager : public BasePanel<ChoiceleveLUpChipManager> {
public:
    List<Ref<ChipUI>> ChipUIList;
    Ref<_RolesInfo> Hero;
    Ref<Label> RoleLevelAndMaxLevel, RoleSliderValue;
    Ref<ProgressBar> RoleEXPSlider;
    Ref<Object> MaxLevelGo, sureButton;

    void ClickAddChipCount(int i);
    void ClickReduceChipCount(int i);
    /// As many as are of use.
    void ClickAddMaxChip(int i);
    void ClickCancelChip(int i) { Choose(i, 0); }
    void ClickUseChip();
    void ClickClose() { HidePanelSelf(); }
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void ShowRoel();
    void Choose(int i, int count);
    /// How many of that kind are held and not chosen.
    int MaxChipCount(int i) const;
    int AllAddExp() const;
    int GetMaxEXP(int roleLevel, int roleExp) const;
    bool RoleIsMaxLevel() const { return OldRoleLevel >= showRole->MaxLevel(); }
    void SetBtnState();
    void SetRoleMaxLevel();
    void SlideBar(float to, float seconds);
    Routine DynamicShowRole();
    /// `level`, `exp`: where it is going.
    void LogPreview(int level, int exp) const;
    /// What is chosen.
    List<GoodsInfo> ShowCurChip() const;
    void ClickSure();

    Shared<HeroData> showRole;
    /// The backpack's own records. While the window is shown each keeps its cell, and new kinds come behind.
    Rows<ItemData> ChipList;
    List<int> CurChipCount;
    /// Where the preview stands.
    int OldRoleLevel = 1, OldRoleEXP = 0;
    bool IsMove = false;  ///< the bar is running through levels; the choice can't change meanwhile
};
