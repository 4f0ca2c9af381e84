/*
 * Gives seven rewards for what was paid today, with the payments, the claim marks and the end time
 * kept in GiftCenterRecord. A tier from 0 to 6 indexes the prices, the awards and the marks alike,
 * so all three must keep the same order and length. Claim packs one tier into a deal whose limit
 * reads and sets its mark.
 */
#include "recharge/ChargeTiers.h"

#include "recharge/GiftCenterRecord.h"
#include "shell/TimeDataManager.h"

using enum AllItems;
using Record = GiftCenterRecord;

GoodsInfo ChargeTiers::Award(int tier) {
    static const List<GoodsInfo> awardArray{
        {TopChip, 100, 1},      {EquipmentPack3, 1, 1},    {FourStarScroll, 1, 1}, {UniversalFragment, 50, 1},
        {UltimateChip, 100, 1}, {SixStarDirectRise, 1, 1}, {HeroSelector, 100, 1}};
    return awardArray[tier];
}

Deal ChargeTiers::Claim(int tier) {
    Deal deal;
    deal.goods = {Award(tier)};
    // Both functions hold the tier by value, because the deal outlives this call. The first gives
    // 1 while the tier is reached and unclaimed, else 0; the second marks it as claimed.
    deal.limit = {[tier] { return IsDue(tier) ? 1 : 0; }, [tier] { Record::SetGetList(tier); }};
    deal.source = OUTPUTTYPE::GameEvent;
    return deal;
}

// With 60 paid today, tiers 0 to 3 are reached, while tier 4 needs 100.
bool ChargeTiers::IsReached(int tier) { return Record::GetTodayPay() >= needPay[tier]; }
bool ChargeTiers::IsDue(int tier) { return IsReached(tier) && Record::GetGetList()[tier] == 0; }

int ChargeTiers::GetRemainMinutes() { return Record::MinutesUntil(Record::GetEndTime()); }
DateTime ChargeTiers::GetEndDateTime() { return Record::FirstEnd("dfh534h54fd5"); }

bool ChargeTiers::CanShowRedpoint() {
    // The remaining minutes count only once the time comes from the server; until then no red
    // point is shown.
    if (!TimeDataManager::isServerTime || isActivityEnd() <= 0) return false;
    for (int tier = 0; tier < Record::kTiers; tier++)
        if (IsDue(tier)) return true;
    return false;
}
