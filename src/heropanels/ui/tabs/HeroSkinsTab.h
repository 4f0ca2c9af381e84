// The hero panel's forms: previews one on the stand, and buys it, puts it on or leads to its upgrade.
#pragma once
#include "heroes/ui/HeroViews.h"

class SkinUI : public Component {
public:
    Ref<Object> SkinGo;
    Ref<Image> SkinIcon;
    Ref<Label> SkinName, strengthenLevel, FulllAttributeBonus;
    Ref<Object> HighLight, MaskImg, UpgradeBtn;
    List<Ref<Image>> levelInfoRoot;  ///< five stars that fill in fifths

    void Show(int id);
};

class HeroSkinsTab : public Component {
public:
    List<Ref<SkinUI>> SkinUIList;
    List<Ref<Object>> SkinQuality;  ///< badges by rarity, from 1
    Ref<Object> buySkinButton, equipSkinButton, equipedTip, buySkinButtonForKestor, tipForNyrzel,
        BtnShowSkill;
    Ref<Label> buySkinPrice;

    void Draw();
    /// Previews the worn form.
    void ShowWorn();
    /// Previews the form at that place of the hero's skins.
    void ChangeSkin(int skinIndex);
    /// Badge and buttons.
    void ShowRoleSkinQuality(const Shared<HeroData>& skinRole);

    void BtnOfBuySkin();
    void BtnOfBuySkinKestor();
    void BtnOfEquipSkin();
    void OnClickOpenUpgradeSkinPanel(int index);
    void onClickOpenStrengthSkinPanel(int index);
    void BtnOfSkillShow();

private:
    void Preview(int skinIndex);
    void UpdateBuySkinButton(const Shared<HeroData>& skinRole);
};
