// Every hero of the game, owned or not: a gallery of portraits, and the showcase of one hero with its looks.
#pragma once
#include "heroes/ShownHero.h"
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class HerosMapPanel : public BasePanel<HerosMapPanel> {
public:
    inline static Rows<HeroData> roleList;
    inline static Rows<HeroData> newList;  ///< those of the chosen tab
    inline static bool& IsNeedUpdate = ShownHero::allOnMap;

    Ref<Object> BPCell, ParentNode;
    Ref<Object>
        NoHeroes;  ///< the way to more of them, below the player's own while those fill one row at most
    Ref<Object> Vacancies;    ///< empty frames behind the player's own heroes, while those are few
    List<Ref<Object>> Panel;  ///< the marks of the tabs: owned, the three attack types, all
    SpritePtr newRoleSp, newSkinSp;

    void BtnSelectPanel(int tab);
    void Draw() override;

private:
    void _Awake() override { IsNeedUpdate = true; }
    void _OnEnable() override;
    void DoThingsWhenJump(PanelName) override;

    int tab_ = 0;
    List<Ref<_MapHeroInfo>> MapHeroInfo;
};

using HeroShowUI = _MapHeroInfo;

class HeroShowManager : public BasePanel<HeroShowManager> {
public:
    inline static Shared<HeroData> role;  ///< one of the gallery's records

    Ref<Object> Model, HeroShowItem, HeroShowItemParent, BtnBuySkin;
    Ref<HeroInfoUI> RolesInfo;
    Ref<Label> RoleName, CurSkinIsHave, GetWay;
    List<Ref<Object>> SkinQyality;  ///< badges by rarity, from 1

    void ClickShowSkin(int i);
    /// +1 or -1, through the gallery's tab.
    void ClickCangerRole(int step);
    void BtnOfShowGetWay();
    void BtnOfShowSKill();
    /// To the skin mall.
    void BtnOfShowSKillScene();

    void Draw() override;

private:
    void _OnEnable() override { ClickShowSkin(0); }
    void SetSkillInfo(const Shared<HeroData>& look);
    /// Their fragments are complete.
    bool CanBeSummoned() const;

    List<Ref<HeroShowUI>> HeroShowUIList;
    Shared<HeroData> CurSkin;
};
