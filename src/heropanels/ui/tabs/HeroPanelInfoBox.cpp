/*
 * Draws the first tab of the hero panel from one hero record and keeps its buttons in step with
 * the hero's level. Show brings the record up to date first and then passes it to one helper for
 * each part of the tab. ShowVideo also depends on videoReady_, which AskForVideo sets when the
 * answer arrives, so it is called from both places. The two pointer handlers work apart from this
 * and show an attribute's detail while it is held.
 */
#include "heropanels/ui/tabs/HeroPanelInfoBox.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleQuality.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/rows/ItemData.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "recharge/Offers.h"
#include "recharge/PayManager.h"
#include "recharge/VideoPlayManager.h"
#include "sdk/ZRVSDK.h"
#include "shell/UIGameManager.h"

FIELDS(HeroPanelInfoBox, Component) {
    FIELD(Name);
    FIELD(Level);
    FIELD(Tag);
    FIELD(Star);
    FIELD(MaxLevel);
    FIELD(EXP);
    FIELD(breakSlider);
    FIELD(ExpNum);
    FIELD(breakExpNumber);
    FIELD(LifeValues);
    FIELD(AttackValue);
    FIELD(PhysicalDefense);
    FIELD(EnergyDefense);
    FIELD(Dodge);
    FIELD(CriticalChance);
    FIELD(AntiPdValue);
    FIELD(AntiMdValue);
    FIELD(HitRateValue);
    FIELD(AntiCriValue);
    FIELD(PierceValue);
    FIELD(HasteValue);
    FIELD(attributeDetail);
    FIELD(attributeNum);
    FIELD(forNormal);
    FIELD(forSpecial);
    FIELD(HerosIcon);
    FIELD(specailRImage);
    FIELD(HerosDebrisName);
    FIELD(HerosDebrisNum);
    FIELD(HerosQualityHint);
    FIELD(specailName);
    FIELD(BtnAddLevel);
    FIELD(MaxLevelTip);
    FIELD(TopLevelNote);
    FIELD(BtnAdd);
    FIELD(advancedButton);
    FIELD(advancePrice);
    FIELD(heroBreakButton);
    FIELD(levelUpSliderParent);
    FIELD(breakSliderParent);
    FIELD(breakMaxLevel);
    FIELD(BtnPlayVideo);
    FIELD(BuySixtyYuanGiftButton);
    FIELD(oneKeyPrice);
    FIELD(oneKeyLevels);
    OPERATION(OnPointerDownOfAttribute);
    OPERATION(OnPointerUpOfAttribute);
}

using HeroViews::RoundedText;

void HeroPanelInfoBox::Show(const Shared<HeroData>& hero) {
    // The progress kept by RoleDataManager goes into the record before anything is drawn, because
    // all the helpers below read the level, quality or experience from that same record.
    hero->TakeProgress(*RoleDataManager::Instance()->ProgressOf(hero));
    Name->text = hero->RoleName;
    Tag->sprite = UIGameManager::Instance()->Tags[hero->AttackType];
    PanelBase::SetShowStar(Star, hero->Quality);
    oneKeyPrice->text = PayManager::PriceText(AllItems::TenLevels, 1);
    // The offer is cut to the levels still left. With a maximum of 30 and a hero at 29 the
    // difference is 1, and the text takes the singular "+1 level".
    const int levels = std::min(Offers::kLevelsAtOnce, hero->MaxLevel() - hero->Level);
    oneKeyLevels->text = "+" + std::to_string(levels) + (levels == 1 ? " level" : " levels");
    ShowLevel(hero);
    ShowStats(hero);
    ShowFragments(hero);
    ShowVideo(*hero);
    UpdateAddLevelBtn(*hero);
}

void HeroPanelInfoBox::ShowLevel(const Shared<HeroData>& hero) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    // Strictly above: a hero standing exactly on kBreakLevel still uses the ordinary bar.
    // UpdateAddLevelBtn draws the same border when it picks the slider to show, so the two must
    // change together.
    bool brokenThrough = hero->Level > HeroData::kBreakLevel;
    Level->text = HeroViews::LevelText(hero->Level) + "/" +
                  std::to_string(brokenThrough ? HeroData::kTopLevel : hero->MaxLevel());
    MaxLevel->SetOn(hero->Level >= HeroData::kBreakLevel);
    // The number is read back from the bar after SetValue, so the text and the bar show the same
    // share.
    auto fill = [](Ref<ProgressBar> bar, Ref<Label> number, int exp, int need) {
        bar->SetValue(HeroViews::Share(exp, need));
        number->text = HeroViews::LevelShareText(bar->Value());
    };
    // Only the bar in use is filled. The other keeps its old value, which does not show because
    // UpdateAddLevelBtn switches its parent off.
    if (brokenThrough)
        fill(breakSlider, breakExpNumber, hero->breakExp, roles->GetBreakNeedExp(hero->Level));
    else
        fill(EXP, ExpNum, hero->RoleExp, roles->getRoleLevelUpExp(hero));
    // At the top level there is no next level to measure against, so the number is hidden.
    HeroViews::Show(breakExpNumber, hero->Level < HeroData::kTopLevel);
}

void HeroPanelInfoBox::ShowStats(const Shared<HeroData>& hero) {
    const FightAttribute own = RoleDataManager::Instance()->OwnStats(*hero),
                         bonus = DataManager::Instance()->getExternalAttribute(hero, true);
    // Takes a pointer to member, so one lambda reads the same stat from both sets. Own 120 and
    // bonus 30 give 120(+30), with the bracket in red.
    auto withBonus = [&](FightAttribute::Stat stat) {
        return RoundedText(own.*stat) + "<color=red>(+" + RoundedText(bonus.*stat) + ")</color>";
    };
    LifeValues->text = withBonus(&FightAttribute::HP);
    AttackValue->text = withBonus(&FightAttribute::Attack);
    PhysicalDefense->text = withBonus(&FightAttribute::PhysicsDefense);
    EnergyDefense->text = withBonus(&FightAttribute::MagicDefense);
    Dodge->text = withBonus(&FightAttribute::Dodge);
    CriticalChance->text = withBonus(&FightAttribute::CritChance);
    // From here on the labels show the bonus alone, without the hero's own part.
    AntiPdValue->text = RoundedText(bonus.AntiPd);
    AntiMdValue->text = RoundedText(bonus.AntiMd);
    HitRateValue->text = RoundedText(bonus.HitRate);
    AntiCriValue->text = RoundedText(bonus.AntiCri);
    PierceValue->text = RoundedText(bonus.IgnoreDefense);
    HasteValue->text = RoundedText(bonus.ColdDown);
}

// Switches between the two layouts and fills both, so the one that is off is already up to date.
// Everything about the next star depends on best.
void HeroPanelInfoBox::ShowFragments(const Shared<HeroData>& hero) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    bool special = IsSpecial(*hero), best = hero->Quality >= HeroData::kTopQuality;
    forSpecial->SetOn(special);
    forNormal->SetOn(!special);
    specailRImage->sprite = UIGameManager::RoleIcon[hero->RoleIcon];
    specailName->text = hero->RoleName;
    ItemGrid::ShowFramed(HerosIcon, hero->DebrisID);
    HerosDebrisName->text = roles->getDebrisOfRole(hero)->ItemName;
    HeroViews::Show(HerosDebrisNum, !best);
    Cost::HaveNeed(HerosDebrisNum, roles->getNumofDebris(hero),
                   roles->getRoleQualityData(hero->Quality + 1)->Need);
    const List<GoodsInfo> star = HeroGrowth::PriceOfStar(hero);
    // The parent of the price is switched, not just the label, so whatever stands beside the
    // number under it goes too.
    advancePrice->Owner().Parent()->SetOn(!best);
    // The second entry of the star's price is the one shown here. It is read only while there is a
    // next star.
    if (!best) advancePrice->Show(star[1].Type, star[1].Num);
    Cost::Promise(advancedButton, star);
    HerosQualityHint->text = best ? "The character has reached the highest star rating"
                                  : "Advanced requires additional hero Fragments";
}

// Sets the buttons by three borders: the maximum for the hero's stars, kBreakLevel and kTopLevel.
// Exactly on kBreakLevel the experience and advance buttons are already gone and the break button
// is there, while the ordinary slider stays until the first level beyond it.
void HeroPanelInfoBox::UpdateAddLevelBtn(const HeroData& hero) {
    bool takesExperience = hero.BaseID() != HeroIds::kQuorlen, breaks = hero.Level >= HeroData::kBreakLevel;
    BtnAddLevel->SetOn(hero.Level < hero.MaxLevel() && takesExperience);
    MaxLevelTip->SetOn(hero.Level >= hero.MaxLevel());
    // Below kBreakLevel the note names the stars: quality 1 gives "Top level for 1 star", quality
    // 3 "Top level for 3 stars".
    TopLevelNote->text = breaks ? "No more levels from experience"
                                : "Top level for " + std::to_string(hero.Quality) +
                                      (hero.Quality == 1 ? " star" : " stars") + ". Advance to raise it.";
    BtnAdd->SetOn(!breaks && takesExperience);
    advancedButton->SetOn(!breaks);
    heroBreakButton->SetOn(breaks && hero.Level < HeroData::kTopLevel);
    // This condition and the next are exact opposites, so one slider is on at a time.
    levelUpSliderParent->SetOn(hero.Level <= HeroData::kBreakLevel);
    breakSliderParent->SetOn(hero.Level > HeroData::kBreakLevel);
    breakMaxLevel->SetOn(hero.Level >= HeroData::kTopLevel);
}

// The answer may come after the panel has moved to another hero, so the callback reads
// HerosPanelManager::role when it runs and does not capture a hero here.
void HeroPanelInfoBox::AskForVideo() {
    OnPointerUpOfAttribute();
    ZRVSDK::checkIsVideoReady(Weak(this, [this](bool ready) {
        videoReady_ = ready;
        ShowVideo(*HerosPanelManager::role);
    }));
}

// An ordinary hero gets exactly one of the two buttons, the gift standing in when no video can be
// offered; a special hero gets neither. The remaining times are asked for only when a video is
// ready and the hero can still gain levels.
void HeroPanelInfoBox::ShowVideo(const HeroData& hero) {
    const bool ordinary = !IsSpecial(hero);
    const bool video =
        videoReady_ && hero.Level < hero.MaxLevel() &&
        VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::ExtraExp, VideoPosEnumAndroid::ExtraExp) > 0;
    BtnPlayVideo->SetOn(ordinary && video);
    BuySixtyYuanGiftButton->SetOn(ordinary && !video);
}

// Turns a rating into percent with rating / (rating + half) + least, which rises ever more slowly.
// A physical defence of 300 gives 300 / 600, or 50 percent; a dodge of 250 gives 250 / 1250 +
// 0.05, or 25 percent.
void HeroPanelInfoBox::OnPointerDownOfAttribute(int id) {
    struct Rate {
        const char* label;
        FightAttribute::Stat stat;
        float half;  ///< the rating that gives 50 percent
        // A flat share added after the curve, so dodge and critical chance start at 5 percent even
        // with a rating of 0.
        float least;
    };
    // The order is fixed by the ids: the same id picks the rate here, the label in attributeNum
    // and the object in attributeDetail.
    static const List<Rate> rates{{"物理减伤:", &FightAttribute::PhysicsDefense, 300, 0},
                                  {"能量减伤:", &FightAttribute::MagicDefense, 300, 0},
                                  {"闪避几率:", &FightAttribute::Dodge, 1000, 0.05f},
                                  {"暴击几率:", &FightAttribute::CritChance, 1000, 0.05f}};
    // The others say what they do, which the layout knows.
    if (rates.HasIndex(id)) {
        const Rate& rate = rates[id];
        auto hero = HerosPanelManager::role;
        // Own value and bonus are added before the curve is applied, since the shares of two
        // separate ratings would not add up to the share of their sum.
        const float rating = RoleDataManager::Instance()->OwnStats(*hero).*rate.stat +
                             DataManager::Instance()->getExternalAttribute(hero, true).*rate.stat;
        attributeNum[id]->text =
            rate.label + FixedText((rating / (rating + rate.half) + rate.least) * 100, 1) + "%";
    }
    // Closes whatever is open first, so two details never show together. The id may lie beyond
    // rates, but it must be a place in attributeDetail.
    OnPointerUpOfAttribute();
    attributeDetail[id]->SetOn(true);
}

void HeroPanelInfoBox::OnPointerUpOfAttribute() {
    for (const Ref<Object>& detail : attributeDetail) detail->SetOn(false);
}
