// The windows in which goods turn into fragments of a hero of the player's choice.
#pragma once
#include "heroes/FragmentChoice.h"
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

struct ItemData;
using FragemtUI = _MapHeroInfo;

/// Chooses the hero. Game time stands still while it shows.
class GetHeroFragmentManager : public BasePanel<GetHeroFragmentManager>, public FragmentChoice {
public:
    Ref<Object> FragmentItem, FragmentItenParent;
    Ref<_RolesInfo> Chosen;

    void Draw() override;
    void ClickSure();
    void ClickCancel() { HidePanelSelf(); }

private:
    void _OnEnable() override { chosen_ = nullptr; }

    List<Ref<FragemtUI>> FragmetUIList;
    Shared<HeroData> chosen_;
};

/// Trades universal fragments or hero selectors for the chosen hero's fragments, one for one.
class SwapDebrisWindow : public BasePanel<SwapDebrisWindow> {
public:
    static void OnShow(Shared<HeroData> _role, int _itemId);

    Ref<Label> debrisNum, debrisName, swapNumTxt;
    Ref<Image> debrisIcon, itemIcon;

    void BntOfAddDebris(int addNum);
    void BtnOfSure();
    void Draw() override;

private:
    void _OnEnable() override { swapNum = 1; }

    inline static Shared<HeroData> role;
    inline static int itemId = 0;
    int swapNum = 0;
};

/// Confirms today's fragments of the month card. Game time stands still while it shows.
class MakeSureGetFragmentManager : public BasePanel<MakeSureGetFragmentManager>, public FragmentChoice {
public:
    Ref<Image> FragmentIcon;
    Ref<Label> FragmemtNum, FragmentName;

    void ClickSure();
    void ClickCancel() { HidePanelSelf(); }

private:
    void _OnEnable() override;
};

/// Trades universal fragments for those of the hero panel's hero, one for one.
class UniversalDebrisManager : public BasePanel<UniversalDebrisManager> {
public:
    Ref<Label> UniversalNum, CanGetHerosDebrisNum, DebrisNum, DebrisName;
    Ref<ProgressBar> NumSlider;
    Ref<Button> BtnMinus, BtnAdd, BtnMost;
    Ref<Image> RoleDecrisIcon, UniversalDebrisIcon;

    /// 0: all that are left.
    void BtnChangeDebris(int num);
    void BtnOfSure();
    void Draw() override;

private:
    void _OnEnable() override;

    Shared<HeroData> role;
    int CanGetNum = 0;
};
