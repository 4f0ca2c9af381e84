// Gives a hero its next star, for fragments and gold.
#pragma once
#include "heroes/ShownHero.h"
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

// Keeps no copy of the hero's state: the parts are drawn from `role`, and a purchase works on that
// same object.
class HerosAdvanceManager : public BasePanel<HerosAdvanceManager> {
public:
    // Another name for ShownHero::advancing, not a second pointer: setting either changes the hero
    // for both.
    inline static Shared<HeroData>& role = ShownHero::advancing;

    Ref<_RolesInfo> NowInfo, AdvancedInfo;
    // Labels ending in 0 hold the present stats, those ending in 1 the stats after the next star.
    Ref<Label> LifeValues0, AttackValue0, PhysicalDefense0, EnergyDefense0, Dodge0, CriticalChance0;
    Ref<Label> LifeValues1, AttackValue1, PhysicalDefense1, EnergyDefense1, Dodge1, CriticalChance1;
    Ref<Object> star, roleParent, SkillBox, ShowNewSkillParent;
    Ref<Image> DebrisIcon, SkillIcon;
    Ref<Label> DebrisName, DebrisNeedNum, SkillName, NewSkinInfo, AdvancedCount;
    Ref<Button> BtnSure;

    void BtnOfSure();
    void BtnUseAdvancedVolume();
    void BtnAddDebris();
    void PointDownShowSkill() { ShowNewSkillParent->SetOn(true); }
    void PointUpCloseSkill() { ShowNewSkillParent->SetOn(false); }
    void UpdateHeroPanelInfo() { HidePanelSelf(); }
    void Draw() override;
    // These act in developer mode only.
    void BtnOfTest();
    void CreatAdvanceValum();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void SetBaseInfo();
    void SetMaterialBox();
    void SetSkillBox();
    void SetBtnSure();
    void ShowStar();
    // Reads `role` without a null test, so a hero must be set before the window opens or draws.
    static bool HasAllStars() { return role->Quality >= HeroData::kTopQuality; }
};
