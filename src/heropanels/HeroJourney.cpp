/*
 * Starts the heroes' journey with a chosen hero and pays out its steps. Claim marks the step, has
 * AwardOf pick one award, and passes that to Give, which books it where its kind belongs. It then
 * ends the journey or has it checked again.
 */
#include "heropanels/HeroJourney.h"

#include "events/AchievementDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/Deals.h"
#include "items/EnergysManager.h"
#include "save/TutorialRecord.h"
#include "shell/UIGameManager.h"

static constexpr int kLastMission = 125;

GoodsInfo HeroJourney::Choose(int heroId) {
    AchievementDataManager::Instance()->SaveSelectHeroId(heroId);
    TutorialRecord::SetTutorial(kTutorial, 1);
    // The answer can differ from the hero asked for, so callers compare its id.
    return Deals::Grant({{heroId, 1, 1}}, OUTPUTTYPE::Recharge)[0];
}

// The order of the tests decides: a step with 50 diamonds and 1000 gold gives the diamonds alone.
// With no other award named it falls through to the item, whose number may be 0.
GoodsInfo HeroJourney::AwardOf(const Achievement& step, const HeroData& hero) {
    if (step.AwardDiamond != 0) return {AllItems::Diamond, step.AwardDiamond, 1};
    if (step.AwardGold != 0) return {AllItems::Gold, step.AwardGold, 1};
    if (step.AwardPlayerExp != 0) return {AllItems::PlayerExp, step.AwardPlayerExp, 1};
    if (step.AwardVigor != 0) return {AllItems::Energy, step.AwardVigor, 1};
    const bool anyHeros = step.AwardItemID == IdOf(AllItems::UniversalFragment);
    return {anyHeros ? hero.DebrisID : step.AwardItemID, step.AwardItemNumber, 1};
}

/// Tells what the player got.
static GoodsInfo Give(const GoodsInfo& award) {
    // Player experience and energy are booked by their own managers and don't pass through Deals.
    if (award.Type == AllItems::PlayerExp) {
        UIGameManager::SetPlayData(award.Num, true);
    } else if (award.Type == AllItems::Energy) {
        EnergysManager::Instance()->AddEnergys(award.Num, -1);
    } else {
        const bool logged = award.Type == AllItems::Diamond || award.Type == AllItems::Gold;
        return Deals::Grant({award}, logged ? OUTPUTTYPE::GameEvent : OUTPUTTYPE::NotSent)[0];
    }
    return award;
}

std::optional<GoodsInfo> HeroJourney::Claim(const Shared<Achievement>& step, const HeroData& hero) {
    if (!step->isReached || step->isAwardGet) return std::nullopt;
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    // Marked before the award is given, so that a second call for the same step is turned away
    // above.
    journey->setAwardGot(step);
    const GoodsInfo award = Give(AwardOf(*step, hero));
    if (step->ID == kLastMission)
        journey->SaveEndJoureny();
    else
        journey->CheckHeroJourney();
    return award;
}
