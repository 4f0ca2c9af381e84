/*
 * Sells the two cards and pays their daily rewards, with the dates kept in GiftCenterRecord. A
 * reward is due when the seconds to the expiry are positive and the last claim was not today.
 * GetMonthCard checks both again before it pays, then records the claim through SaveGetMonthCard.
 */
#include "recharge/MonthCardSystem.h"

#include "heroes/FragmentChoice.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/GiftCenter.h"
#include "items/rows/ItemData.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/Offers.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

// Holds back buying and claiming until the server's time is known, since both depend on the day.
static bool CheckClock() {
    if (!TimeDataManager::isServerTime)
        Tell("The time is abnormal, please open the network connection and restart the game.");
    return TimeDataManager::isServerTime;
}

void MonthCardSystem::OnCreated() {
    // A snapshot, not a countdown: code that needs the present value calls
    // CalculateCardReminingTime.
    DiamondRemainingTime = CalculateCardReminingTime(kDiamondCard);
    DebrisRemainingTime = CalculateCardReminingTime(kFragmentCard);
}

void MonthCardSystem::BuyMonthCard(int ID, Callback<> PaySuccess) {
    if (!CheckClock() || (ID != kDiamondCard && ID != kFragmentCard)) return;
    MDebug::Log(ID == kDiamondCard ? "购买钻石月卡" : "购买碎片月卡");
    Deal card = Offers::MonthCard(ID);
    if (PaySuccess) card.show = {};  // the caller goes on, to the choice of a hero
    Deals::Buy(card, PaySuccess);
}

void MonthCardSystem::GetMonthCard(int ID, Callback<> PaySuccess) {
    if (!CheckClock() || QueryBoolGet(ID)) return;
    if (!Runs(ID)) return Tell("The monthly card has ended.");  // while the player chose
    MDebug::Log("月卡领取" + NumberText(ID));
    GoodsInfo reward(AllItems::Diamond, kDailyDiamonds, 1);
    if (ID != kDiamondCard) {
        // The fragments are those of the hero held in FragmentChoice, so the choice must be made
        // before this call.
        auto fragments = RoleDataManager::Instance()->getDebrisOfRole(FragmentChoice::FragmentRole);
        reward = {fragments->ItemID, kDailyFragments, 1};
        MDebug::Log("领取碎片的实际数量" + NumberText(kDailyFragments));
    }
    // Recorded before the reward is given, so that whatever asks during Deals::Give or PaySuccess
    // finds the card claimed.
    SaveGetMonthCard(ID);
    Deals::Give({reward}, OUTPUTTYPE::Recharge);
    PaySuccess();
}

int MonthCardSystem::CalculateCardReminingTime(int ID) {
    return ToInt((GiftCenterRecord::GetBuyDate(ID) - TimeDataManager::NowTime()).TotalSeconds());
}

bool MonthCardSystem::QueryBoolGet(int ID) {
    return TimeDataManager::IsSameDay(GiftCenterRecord::GetGetDate(ID));
}

void MonthCardSystem::SaveBuyMonthCard(int ID) { GiftCenterRecord::SetBuyDate(ID); }

void MonthCardSystem::SaveGetMonthCard(int ID) { GiftCenterRecord::SetGetDate(ID); }

void MonthCardSystem::ResetMonthCard(int ID) {
    GiftCenterRecord::ResetMonthCard(ID);
    (ID == kDiamondCard ? DiamondRemainingTime : DebrisRemainingTime) = -1;
}

// Reads the legacy key directly, as GiftCenterRecord calls this while it fills its record; going
// through GetBuyDate would see that record before it is filled.
DateTime MonthCardSystem::GetLastBuyDate(int ID) {
    return GiftCenterRecord::LegacyDate(ID == kDiamondCard ? "DiamondBuyDateSave" : "DebrisBuyDateSave");
}

ServerMoment MonthCardSystem::GetLastGetDate(int ID) {
    return ServerMoment(
        GiftCenterRecord::LegacyDate(ID == kDiamondCard ? "DiamondGetDate" : "DebrisGetDate"));
}

void MonthCardSystem::ShowCardAward(int ID) {
    if (IsDue(ID)) OpenGiftCenter(GIFT_ENUM::MonthCard);
}

void MonthCardSystem::TestDelet() {
    ResetMonthCard(kDiamondCard);
    ResetMonthCard(kFragmentCard);
}
