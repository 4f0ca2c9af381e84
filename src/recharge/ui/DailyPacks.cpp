/*
 * Runs two tabs of the gift centre: packs sold by the day and rewards for what was paid today. The
 * goods are filled in when a tab is enabled, while Draw sets the marks from the record. Both
 * buttons test their condition again before a deal goes to Deals::Buy, so the marks alone do not
 * decide.
 */
#include "recharge/ui/DailyPacks.h"

#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "recharge/GiftCenterRecord.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"

FIELDS(SmallChargingManager, Component) {
    FIELD(buyButtonMask);
    FIELD(vipLocks);
    FIELD(goods);
    OPERATION(BtnBuy);
}
FIELDS(DayChargingManager, Component) {
    FIELD(getAwardButton);
    FIELD(yetGet);
    FIELD(redDot);
    FIELD(goods);
    FIELD(todayPayTxt);
    FIELD(remainDay);
    OPERATION(BtnOfGetAward);
}

using Record = GiftCenterRecord;

// ---- Daily packs

static constexpr Array kPackVip{0, 1, 3, 3};

// Takes an id from 1 to 4, one above the index: id 3 reads entry 2 and so needs VIP 3.
bool SmallChargingManager::CheckVIP(int id) { return VipTowerSys::VipLevel() >= kPackVip[id - 1]; }

void SmallChargingManager::_OnEnable() {
    for (int i = 0; i < goods.Count(); i++) goods[i]->Show(SetAward(i));
    SendPageJumpManager::Instance()->SendPageJump("天天礼包");
}

void SmallChargingManager::Draw() {
    const List<int> payStateList = Record::GetPayState();
    // The length of the record sets how many packs are drawn, so masks and locks must be at least
    // as many, and kPackVip needs an entry for each.
    for (int i = 0; i < payStateList.Count(); i++) {
        buyButtonMask[i]->SetOn(payStateList[i] != 0);
        vipLocks[i]->SetOn(!CheckVIP(i + 1));
    }
}

void SmallChargingManager::BtnBuy(int id) {
    if (!CheckVIP(id))
        return UIGameManager::CreatTips("Your VIP level is not enough to enjoy the discount purchase");
    Deals::Buy(Offers::DailyPack(id - 1));
}

// ---- Rewards for today's payments

void DayChargingManager::_OnEnable() {
    for (int tier = 0; tier < Record::kTiers; tier++) goods[tier]->Show({Award(tier)});
    SendPageJumpManager::Instance()->SendPageJump("充值好礼");
}

void DayChargingManager::Draw() {
    remainDay->SetText(HoursText(GetRemainMinutes(), "分"));
    todayPayTxt->SetText(NumberText(Record::GetTodayPay()));
    for (int tier = 0; tier < Record::kTiers; tier++) {
        // A tier has three looks: due shows the button and the dot, reached but no longer due
        // shows the mark of a collected reward, and not reached shows none of them.
        getAwardButton[tier]->SetOn(IsDue(tier));
        redDot[tier]->SetOn(IsDue(tier));
        yetGet[tier]->SetOn(IsReached(tier) && !IsDue(tier));
    }
}

void DayChargingManager::BtnOfGetAward(int id) {
    if (IsDue(id)) Deals::Buy(Claim(id));
}
