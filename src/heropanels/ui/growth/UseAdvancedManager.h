// Scrolls that give a hero stars without fragments or gold: one window to choose a scroll, one to confirm it.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class ItemGrid;
struct ItemData;
using AdvancedItemUI = ItemGrid;

class UseAdvancedManager : public BasePanel<UseAdvancedManager> {
public:
    inline static Shared<HeroData> UseAdvancedRole;

    Ref<Object> AdvancedCell, AdvancedCellParents;
    Ref<Object> NoScrolls, Choice;  ///< one of them is shown
    Ref<Image> ShowAdvancedIcon;
    Ref<Label> ShowAdvancedName, ShowAdvancedDes;

    void Draw() override;
    void BtnChoice();
    void BtnCancel() { BaseReturn(); }

private:
    void _OnEnable() override { chosen_ = nullptr; }

    Shared<ItemData> chosen_;
    List<Ref<AdvancedItemUI>> AdvancedItemUIList;
};

class MakeSureUseAdvancedManager : public BasePanel<MakeSureUseAdvancedManager> {
public:
    inline static Shared<ItemData> UsedAdvanced;
    inline static Shared<HeroData> MakeSureUseAdvancedRole;
    inline static bool IsFromTeamPanle = false;  ///< opened by the chooser, not by the backpack

    List<Ref<_RolesInfo>> AdvancedRoleList;  ///< before, after
    Ref<ItemGrid> Scroll;

    void ClickSure();
    void ClickCancel() { BaseReturn(); }
    void Draw() override;
};
