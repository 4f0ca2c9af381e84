/*
 * Decides which festival payment rewards can be claimed, and packs each claim as a Deal. One track
 * goes by the total paid, the other by the number of days with a payment. Both keep their progress
 * in FestivalRecord and build claims through Once, so the test that lights a red dot is the one
 * that limits the claim.
 */
#include "events/festival/ChargeRebates.h"

#include "items/Counts.h"
#include "items/Deals.h"
#include "shell/TimeDataManager.h"

namespace {

constexpr int kGold = IdOf(AllItems::Gold), kMiddleChip = IdOf(AllItems::MiddleChip),
              kUltimateChip = IdOf(AllItems::UltimateChip), kFragment = IdOf(AllItems::UniversalFragment),
              kSelector = IdOf(AllItems::HeroSelector), kPlasma = IdOf(AllItems::Plasma);

// Ids and amounts pair up by position, so both lists of a row need the same length. The row's
// index is also the index of its claimed flag, so reordering rows would shift what saved flags
// refer to.
const List<ChargeRebates::Tier> kRebates{
    {50, {kGold, kMiddleChip, kFragment}, {100000, 100, 50}},
    {200, {kGold, kUltimateChip, kFragment}, {400000, 100, 200}},
    {600, {kGold, kUltimateChip, kFragment, kPlasma}, {1200000, 300, 600, 10000}},
    {1200, {kGold, kUltimateChip, kSelector, kPlasma}, {2400000, 600, 200, 20000}},
    {2400, {kGold, kUltimateChip, kSelector, kPlasma}, {4800000, 1200, 400, 50000}}};

bool AnyOfFive(bool (*claimable)(int)) {
    for (int i = 0; i < FestivalRecord::kTiers; i++)
        if (claimable(i)) return true;
    return false;
}

Deal Once(List<GoodsInfo> award, bool (*claimable)(int), void (*mark)(int), int place) {
    Deal claim;
    claim.goods = std::move(award);
    // The test, the mark and the place are captured by value, so the Deal can outlive this call.
    // The test runs when the limit is asked, not when the Deal is built.
    claim.limit = {[=] { return claimable(place); }, [=] { mark(place); }};
    claim.source = OUTPUTTYPE::GameEvent;
    return claim;
}

}  // namespace

// ---- The total

const ChargeRebates::Tier& ChargeRebates::Rebate(int tier) { return kRebates[tier]; }

void ChargeRebates::CheckPay(int payNum) {
    // Payments outside the festival do not count towards the total.
    if (!FestivalRecord::IsRunning()) return;
    FestivalRecord::SetTotalPay(CappedSum(FestivalRecord::GetTotalPay(), payNum));
    Log::Info("记录充值");
}

bool ChargeRebates::IsClaimable(int tier) {
    // Reaching the target exactly is enough, and tiers are independent: a total of 200 opens the
    // first two rows, each until its own flag is set.
    return FestivalRecord::GetTotalPay() >= kRebates[tier].targetNum &&
           !FestivalRecord::GetIsGotAward()[tier];
}

bool ChargeRebates::CanShowRedpoint() { return AnyOfFive(IsClaimable); }

Deal ChargeRebates::Claim(int tier) {
    return Once(Deals::GoodsOf(kRebates[tier].awardsId, kRebates[tier].awardsNum), IsClaimable,
                FestivalRecord::SetIsGotAward, tier);
}

// ---- The days

void ChargeDays::SaveChargeDayCount() {
    // A day counts once: while the recorded charge date is today, further payments leave the count
    // alone.
    if (!FestivalRecord::GetChargeDate().IsTodayOfYear())
        FestivalRecord::SetChargeInfo(CappedSum(FestivalRecord::GetChargeCount(), 1));
}

bool ChargeDays::IsClaimable(int day) {
    return FestivalRecord::GetChargeCount() >= day && !FestivalRecord::GetConChargeGot()[day];
}

bool ChargeDays::CanShowRedpoint() { return AnyOfFive(IsClaimable); }

// The award comes from the caller, while the rebates above take theirs from the table.
Deal ChargeDays::Claim(int day, const GoodsInfo& award) {
    return Once({award}, IsClaimable, FestivalRecord::SetConChargeGot, day);
}
