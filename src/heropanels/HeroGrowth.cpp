/*
 * Builds a Deal for a hero's growth, with a price and an effect, and hands it to Deals::Buy, whose
 * answer decides what the caller hears. Refusals such as a top quality, a level out of range or a
 * scroll that doesn't fit come before the deal is made. The growth itself sits in the effect and
 * is done by the roster, skill and tie managers; no field of the hero is written here. BuyStar and
 * BuyBreak charge what PriceOfStar and PriceOfBreak answer, so a price shown from those is the one
 * that is paid.
 */
#include "heropanels/HeroGrowth.h"

#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/SkillData.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "items/Counts.h"
#include "items/Deals.h"
#include "items/ItemDataManager.h"
#include "shell/base/Say.h"
#include "shell/base/Weights.h"

using HeroGrowth::Role;

namespace {

constexpr int kPaidForSkillLevel = 100005, kPaidForTieLevel = 100020;  // in the log

Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }

// What `level` means is up to the caller: Feed passes the level foretold for the food, BuyStar the
// present quality, UseScroll a plain 1.
Deal Growth(List<GoodsInfo> price, AnyItem purpose, int level, Callback<> effect) {
    Deal deal;
    deal.price = std::move(price);
    deal.effect = std::move(effect);
    deal.reason = LPayReason::UpgradeItem;
    deal.purpose = purpose;
    deal.level = level;
    return deal;
}

/// Of 101 values, so that the first outcome has one chance more than its weight.
int DrawOutcome(const List<int>& weights) {
    // A negative index is turned into 0, so the result can be used as a column right away.
    return std::max(0, Weights::IndexAt(weights, Random::RangeInclusive(0, 100)));
}

/// They open in their order, each with a partner of enough stars.
bool MayOpen(const Role& hero, int part, const TiesCondition& step) {
    Role partner =
        Roster()->FindRoleInRolelist(TiesDataManager::Instance()->GetTiesInfo(hero->BaseID())->TiesID[part]);
    // The order is tested first, so the partner's stars are read for the next tie in line alone.
    return part == TiesDataManager::OpenTies(*hero) && partner->Quality >= step.Condition;
}

}  // namespace

bool HeroGrowth::Feed(const Role& hero, const List<GoodsInfo>& food) {
    int exp = 0;
    // The product and the sum are 64 bits wide before Capped takes them: 100000 meals of 50000
    // make 5000000000, which an int can't hold.
    for (const GoodsInfo& meal : food)
        exp = Capped(exp + int64_t{meal.Num} * ItemDataManager::Instance()->getItemInfo(meal.Type)->Value);
    // The level for the deal is worked out before the experience is added, while the hero is still
    // as he was.
    return Deals::Buy(Growth(food, hero->RoleID, Roster()->PreGetLevel(hero, exp)[0], [=] {
        // LevelUp comes second because it has to find the new experience already on the hero.
        Roster()->AddExp(hero, exp, true);
        Roster()->LevelUp(hero, true);
    }));
}

List<GoodsInfo> HeroGrowth::PriceOfStar(const Role& hero) {
    if (hero->Quality >= HeroData::kTopQuality) return {};
    // The fragments are read from the row of the quality to be reached: a hero of 3 pays the Need
    // of row 4.
    return {{hero->DebrisID, Roster()->getRoleQualityData(hero->Quality + 1)->Need, 1},
            {AllItems::Gold, Roster()->getQualityUpGold(hero), 1}};
}

bool HeroGrowth::BuyStar(const Role& hero) {
    // PriceOfStar answers an empty list at the top, which must not go on as a deal without a
    // price.
    if (hero->Quality >= HeroData::kTopQuality) return false;
    return Deals::Buy(
        Growth(PriceOfStar(hero), hero->RoleID, hero->Quality, [hero] { Roster()->QualityUp(hero); }));
}

// The two direct scrolls answer a fixed quality even for a hero who is at or above it, and the
// others answer the present one at the top. UseScroll refuses both cases by comparing.
int HeroGrowth::QualityAfter(const Role& hero, const ItemData& scroll) {
    if (scroll.ItemID == IdOf(AllItems::FiveStarDirectRise)) return 5;
    if (scroll.ItemID == IdOf(AllItems::SixStarDirectRise)) return 6;
    return std::min(HeroData::kTopQuality, hero->Quality + 1);
}

bool HeroGrowth::UseScroll(const Role& hero, const ItemData& scroll) {
    const int after = QualityAfter(hero, scroll);
    const Rows<ItemData> fitting = ItemDataManager::Instance()->ScreenPropByQuality(hero->Quality);
    // The hero may have risen since the scroll was chosen.
    if (after <= hero->Quality ||
        std::ranges::find(fitting, scroll.ItemID, &ItemData::ItemID) == fitting.end())
        return false;
    // The stars are bought with one scroll but gained one by one: from 3 to 5, QualityUp runs
    // twice. The loop relies on each call raising Quality.
    return Deals::Buy(Growth({{scroll.ItemID, 1, 1}}, hero->RoleID, 1, [=] {
        while (hero->Quality < after) Roster()->QualityUp(hero);
    }));
}

// Only describes the exchange; the caller has to carry it out. The same count stands on both
// sides.
Deal HeroGrowth::FragmentsFor(AnyItem tokens, int count, const Role& hero) {
    Deal deal;
    deal.price = {{tokens, count, 0}};
    deal.goods = {{hero->DebrisID, count, 1}};
    deal.purpose = hero->DebrisID;
    return deal;
}

// Needs a level that has a row in the break table, as the row is read unasked. For a hero on the
// list, a row of 20 fragments costs 60 universal ones.
List<GoodsInfo> HeroGrowth::PriceOfBreak(const Role& hero) {
    constexpr int kUniversalPerFragment = 3;
    const HeroBreakClass step = *Roster()->GetBreakData(hero->Level);
    const bool universal = breakUseUniversalDebris.Contains(hero->BaseID());
    return {{AllItems::Gold, step.Coin, 1},
            {AllItems::Plasma, step.Plasma, 1},
            {universal ? IdOf(AllItems::UniversalFragment) : hero->DebrisID,
             step.Debris * (universal ? kUniversalPerFragment : 1), 1}};
}

std::optional<HeroGrowth::BreakOutcome> HeroGrowth::BuyBreak(const Role& hero) {
    if (hero->Level < HeroData::kBreakLevel) return {};
    if (hero->Level >= HeroData::kTopLevel) {
        Tell("Has breakthrough to the highest level!");
        return {};
    }
    BreakOutcome drawn;
    // Holds `drawn` and `hero` by reference, so it must run before this method returns. The
    // outcome is drawn as part of the effect, not before the payment is settled.
    auto roll = [&] {
        Shared<HeroBreakClass> step = Roster()->GetBreakData(hero->Level);
        drawn.outcome = DrawOutcome(step->Pro);
        // The drawn column picks from AddExp as well, so that list needs an entry for each weight
        // in Pro.
        drawn.rose = Roster()->HeroBreak(hero->RoleID, step->AddExp[drawn.outcome]);
    };
    if (!Deals::Buy(Growth(PriceOfBreak(hero), hero->RoleID, hero->Level, roll))) return {};
    return drawn;
}

bool HeroGrowth::BuySkillLevel(const Role& hero, int slot) {
    Ref<SkillDataManager> skills = SkillDataManager::Instance();
    Shared<SkillData> skill = hero->OwnSkills[slot];
    // A slot may be empty, which is refused like a skill that can't rise.
    if (!skill || !skills->CanSkillLevelUP(skill)) return false;
    return Deals::Buy(Growth({{AllItems::Gold, skills->getSkillLevelUpCost(skill), 1}}, kPaidForSkillLevel,
                             skill->Level, [=] { skills->SkillLevelUp(hero, skill); }));
}

bool HeroGrowth::BuyTie(const Role& hero, int part) {
    Ref<TiesDataManager> ties = TiesDataManager::Instance();
    const int level = hero->tiesLevel[part];
    if (level >= TiesDataManager::kTopLevel) {
        Tell("Reached the maximum level!");
        return false;
    }
    // The row is that of the present level, so level 0 holds the price of opening.
    const TiesCondition& step = *ties->GetTiesConditionByLevel(part, level);
    const List<GoodsInfo> price{{AllItems::Plasma, step.Price, 1}, {AllItems::TieCore, step.TiesStone, 1}};
    if (level > 0)
        return Deals::Buy(Growth(price, kPaidForTieLevel, level, [=] { ties->UpgradeHeroTies(hero, part); }));
    // Reached at level 0 alone: order and partner matter for opening a tie, not for raising it.
    if (!MayOpen(hero, part, step)) return false;
    Deal opening;
    opening.price = price;
    opening.effect = [=] { ties->OpenHeroTies(hero, part); };
    return Deals::Buy(opening);
}
