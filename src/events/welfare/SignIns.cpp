/*
 * Decides from WelfareRecord whether a sign-in reward is open today, and grants it. The seven-day
 * sign-in writes its claim and hands out the goods itself. The month's packs the check and the
 * write into the limit of a Deal, which the caller then puts through Deals.
 */
#include "events/welfare/SignIns.h"

#include "data/DataManager.h"
#include "events/rows/LoginItem.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "shell/TimeDataManager.h"

// ---- Seven days

GoodsInfo SevenDaySignIn::RewardOf(int day) {
    static const List<GoodsInfo> rewards{{AllItems::SeniorChip, 20, 1},    {kHero, 1, 1},
                                         {AllItems::TwoStarScroll, 1, 1},  {AllItems::ThreeStarScroll, 1, 1},
                                         {AllItems::FourStarScroll, 1, 1}, {AllItems::Gold, 100000, 1},
                                         {AllItems::FiveStarScroll, 1, 1}};
    return rewards[day];
}

bool SevenDaySignIn::HaveRemainSignInAward() {
    // The number is the index of the last claim: 5 still leaves one reward, 6 leaves none.
    return WelfareRecord::GetSevenDayNum() < WelfareRecord::kLastSignDay;
}

bool SevenDaySignIn::CheckCanGetAward() {
    return HaveRemainSignInAward() && !WelfareRecord::GetSevenDayDate().IsTodayOfYear();
}

bool SevenDaySignIn::SetAward(int ID) {
    // RewardOf indexes its list unchecked, so a day outside 0 to 6 has to stop here.
    if (ID < 0 || ID > WelfareRecord::kLastSignDay) return false;
    GoodsInfo reward = RewardOf(ID);
    if (reward.Type == kHero) {
        if (!RoleDataManager::Instance()->IsOwnRole(IdOf(kHero))) {
            RoleDataManager::Instance()->RoleActivation(IdOf(kHero), 1, 1);
            return true;
        }
        // A player who already owns the hero gets 8 fragments instead, by the common path below.
        reward = {AllItems::KestorFragment, 8, 1};
    }
    Deals::Give({reward}, OUTPUTTYPE::GameEvent);
    return false;
}

void SevenDaySignIn::Claim() {
    if (!CheckCanGetAward()) return;
    // Before the first claim the number is -1, so this starts at index 0.
    const int GetNum = WelfareRecord::GetSevenDayNum() + 1;
    WelfareRecord::SetSevenDayData(GetNum, ServerMoment::Now());
    SetAward(GetNum);
}

// ---- The month

int MonthSignIn::ClaimsThisMonth() {
    return WelfareRecord::ClaimsInMonthOf(TimeDataManager::NowTime().shown);
}

bool MonthSignIn::CheakCanGetAward() {
    return ClaimsThisMonth() < MaxDay && !WelfareRecord::GetMonthDate().IsToday();
}

bool MonthSignIn::isVipDouble() {
    constexpr int kDoubleFromVip = 2;
    return VipTowerSys::VipLevel() >= kDoubleFromVip;
}

Deal MonthSignIn::Award() {
    const int gotNum = ClaimsThisMonth();
    Deal claim;
    if (gotNum < MaxDay) {
        // The count of claims is also the index of the next row: after 3 claims it is row 3, the
        // fourth day's. With a full month the goods stay empty.
        const LoginItem& row = *DataManager::Instance()->loginItem()[gotNum];
        claim.goods = Deals::GoodsOf(row.GoodsId, row.GoodsNum1);
    }
    if (isVipDouble()) claim = Deals::Times(claim, 2);
    claim.limit = {[] { return CheakCanGetAward(); },
                   [gotNum] {
                       WelfareRecord::SetMonthSignData(gotNum + 1, ServerMoment::Now(),
                                                       ServerClock::Now().Month());
                   }};
    claim.source = OUTPUTTYPE::GameEvent;
    return claim;
}
