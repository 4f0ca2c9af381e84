/*
 * Builds the Deal for each thing that is sold for real money. Paid sets the offer, the goods and
 * the recharge source; the other builders start from it and add only what differs, such as a
 * limit, an effect or an emptied show. Nothing is bought or granted here. The lambdas in limit and
 * effect run later, so they capture plain numbers by value and look up saved state at the moment
 * they are called.
 */
#include "recharge/Offers.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/DailyBox.h"
#include "items/Deals.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"

using enum AllItems;
using Record = GiftCenterRecord;

Deal Offers::Paid(AllItems offer, List<GoodsInfo> goods) {
    Deal deal;
    deal.offer = offer;
    deal.goods = std::move(goods);
    deal.source = OUTPUTTYPE::Recharge;
    return deal;
}

Deal Offers::Heap(AllItems currency, int count) {
    // The amount goes in twice: as the goods, and as offerCount, because Deals::Charge finds the
    // offer by item and count together.
    Deal deal = Paid(currency, {{currency, count, 1}});
    deal.offerCount = count;
    deal.show = {};
    return deal;
}

// ---- Packs of goods

Deal Offers::GrowthPack() {
    return Paid(SixtyYuanPack,
                {{TopChip, 200, 1}, {UltimateChip, 200, 1}, {EnergyCore, 200, 1}, {SparkCrystal, 200, 1}});
}

Deal Offers::DailyPack(int index) {
    static constexpr Array kOffers{OneYuanPack, ThreeYuanPack, SixYuanPack, TwelveYuanPack};
    // The index must be 0 to 3. It selects the offer, the configuration row and the pay state
    // alike, so the three have to keep the same order.
    const GiftVIPInfo& row = *DataManager::Instance()->giftVIPInfo()[index];
    Deal deal = Paid(kOffers[index], Deals::GoodsOf(row.Goods1, row.Goods1num));
    // A pay state of 0 leaves one purchase, a state of 1 leaves none.
    deal.limit = {[index] { return 1 - Record::GetPayState()[index]; },
                  [index] { Record::SetPayState(index); }};
    deal.limit.isDaily = true;
    return deal;
}

Deal Offers::AdvancePack(int stage) {
    Deal deal = stage == 0 ? Paid(FiveStarAdvancePack, {{FiveStarDirectRise, 1, 0}, {Gold, 300000, 0}})
                           : Paid(SixStarAdvancePack, {{SixStarScroll, 1, 0}, {UltimateChip, 80, 0}});
    // One saved number opens the packs in turn: at 0 only stage 0 is for sale, at 1 only stage 1,
    // and at 2 neither.
    deal.limit = {[stage] { return Record::GetAdvanceBuyNum() == stage ? 1 : 0; },
                  [stage] {
                      // Recording the same stage again changes nothing. Without the check, a late
                      // stage 0 would set the number from 2 back to 1 and reopen stage 1.
                      if (Record::GetAdvanceBuyNum() == stage) Record::SetAdvanceBuyNum(stage + 1);
                  }};
    return deal;
}

Deal Offers::DailyBox() {
    // Inside this namespace the bare name means this function, so the item and the global DailyBox
    // both have to be written with their scope.
    Deal deal = Paid(AllItems::DailyBox, {{AllItems::DailyBox, 1, 1}});
    deal.effect = ::DailyBox::SaveQuorlenRemianTimes;
    deal.limit = {[] { return 1 - MPlayerPrefs::GetInt(::DailyBox::SAVE_BUY_BOX); },
                  [] { MPlayerPrefs::SetInt(::DailyBox::SAVE_BUY_BOX, 1); }};
    deal.show = {};
    return deal;
}

Deal Offers::MonthCard(int card) {
    Deal deal = Paid(card == MonthCardSystem::kDiamondCard ? DiamondMonthCard : FragmentMonthCard,
                     {{Diamond, MonthCardSystem::kPurchaseDiamonds[card], 1}});
    // The goods are only the diamonds paid at purchase; the card itself is recorded by this
    // effect.
    deal.effect = [card] { MonthCardSystem::SaveBuyMonthCard(card); };
    return deal;
}

// ---- Heroes

Deal Offers::MonsterPack() {
    return Paid(BeastsPack, {{BraskHero, 1, 3}, {MorvokHero, 1, 3}, {TaurgonHero, 1, 3}});
}

Deal Offers::BrothersPack() {
    return Paid(AllItems::BrothersPack, {{HeskerHero, 1, 3}, {TavrokHero, 1, 3}, {PellanHero, 1, 3}});
}

Deal Offers::GuardTeam() {
    return Paid(GuardTeamPack, {{EmberlynHero, 1, 4}, {TanklorHero, 1, 4}, {VitreonHero, 1, 4}});
}

Deal Offers::FirstCharge() {
    return Paid(FirstChargePack,
                {{kYorren, 1, 1}, {Diamond, 100, 1}, {MiddleChip, 20, 1}, {EnergyCore, 20, 1}});
}

Deal Offers::Yorren() { return Paid(YorrenPack, {{kYorren, 15, 2}}); }
Deal Offers::Isembar() { return Paid(IsembarPack, {{kIsembar, 15, 2}}); }
Deal Offers::Quorlen() { return Paid(UnlockQuorlen, {{HeroIds::kQuorlen, 1, 1}}); }

Deal Offers::TenLevels(int heroId) {
    Deal deal = Paid(AllItems::TenLevels, {});
    // The hero travels with the order as its subject, so a delivery that comes late can still tell
    // whom it is for.
    deal.about = heroId;
    deal.effect = [heroId] {
        // Looked up when the effect runs, not when the deal is built. A hero that is no longer in
        // the list gets nothing.
        Ref<RoleDataManager> roles = RoleDataManager::Instance();
        if (Shared<HeroData> hero = roles->FindRoleInRolelist(heroId)) roles->AddLevelUp(hero, kLevelsAtOnce);
    };
    deal.show = {};
    return deal;
}

std::string Offers::TenLevelsInWords(int heroId) {
    const Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(heroId);
    // With a top level of 40, a hero at 35 gets min(40, 45) = 40 and the sentence about the top;
    // one at 20 gets 30 without it.
    const int reached = std::min(hero->MaxLevel(), hero->Level + kLevelsAtOnce);
    return hero->RoleName + " rises from level " + NumberText(hero->Level) + " to " + NumberText(reached) +
           "." + (reached < hero->Level + kLevelsAtOnce ? "\nThat is the top for now." : "") +
           (hero->RoleExp > 0 ? "\nThe new level begins at 0%." : "");
}
