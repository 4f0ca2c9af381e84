// The hero panel's first tab: level, stats, fragments, and the buttons that make the hero grow.
#pragma once
#include "heroes/ui/HeroViews.h"

class Cost;

class HeroPanelInfoBox : public Component {
public:
    /// Heroes that advance through a panel of their own.
    inline static const List<int> specailRoleId{5025, 5036, 5040, 5038, 5039, 5041, 5042};
    static bool IsSpecial(const HeroData& hero) { return specailRoleId.Contains(hero.BaseID()); }

    Ref<Label> Name, Level;
    Ref<Image> Tag;
    Ref<Object> Star, MaxLevel;
    Ref<ProgressBar> EXP, breakSlider;
    Ref<Label> ExpNum, breakExpNumber;
    Ref<Label> LifeValues, AttackValue, PhysicalDefense, EnergyDefense, Dodge, CriticalChance;
    Ref<Label> AntiPdValue, AntiMdValue, HitRateValue, AntiCriValue, PierceValue, HasteValue;
    /// What a rating means in percent: physical defence, energy defence, dodge, critical chance.
    List<Ref<Object>> attributeDetail;
    List<Ref<Label>> attributeNum;
    Ref<Object> forNormal, forSpecial;
    Ref<Image> HerosIcon, specailRImage;
    Ref<Label> HerosDebrisName, HerosDebrisNum, HerosQualityHint, specailName;
    Ref<Object> BtnAddLevel, MaxLevelTip, BtnAdd, advancedButton, heroBreakButton, levelUpSliderParent,
        breakSliderParent;
    Ref<Object> breakMaxLevel, BtnPlayVideo, BuySixtyYuanGiftButton;
    Ref<Label> oneKeyPrice, oneKeyLevels, TopLevelNote;
    Ref<Cost> advancePrice;  ///< the gold of the next star

    void Show(const Shared<HeroData>& hero);
    /// Whether the phone has a video to offer.
    void AskForVideo();
    void OnPointerDownOfAttribute(int id);
    void OnPointerUpOfAttribute();

private:
    void ShowLevel(const Shared<HeroData>& hero);
    void ShowStats(const Shared<HeroData>& hero);
    void ShowFragments(const Shared<HeroData>& hero);
    void ShowVideo(const HeroData& hero);
    void UpdateAddLevelBtn(const HeroData& hero);

    bool videoReady_ = false;
};
