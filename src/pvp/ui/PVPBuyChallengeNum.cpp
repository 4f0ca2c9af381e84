#include "pvp/ui/PVPBuyChallengeNum.h"

#include "items/DailyCount.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "shell/UIGameManager.h"

FIELDS(PVPBuyChallengeNum, Component) {
    FIELD(describTxt);
    FIELD(price);
    OPERATION(BtnBuy);
    OPERATION(BtnCancel);
}

static DailyCount boughtToday("pvpbn");

void PVPBuyChallengeNum::ReadPurchases() {
    everyDayBuyTimes = VipTowerSys::GetVipBouns().addPvpTimes;
    yetBuyTimes = boughtToday;
    remainTimes = everyDayBuyTimes - yetBuyTimes;
}

void PVPBuyChallengeNum::OnShow(Callback<> Buy) {
    m_Buy = std::move(Buy);
    ReadPurchases();
    if (remainTimes < 1)
        return UIGameManager::CreatTips("The number of challenges and purchases have been exhausted today!");
    Owner().SetOn(true);
}

void PVPBuyChallengeNum::OnShown() {
    consumeDiamond = (yetBuyTimes + 1) * EVERY_BUY_ADD_DIAMONDS;
    describTxt->SetText("Cost *" + NumberText(consumeDiamond) + "\n to buy 10 challenge chances?");
    price->Show(AllItems::Diamond, consumeDiamond);
    UIGameManager::Instance()->isCanReturn = false;
}

void PVPBuyChallengeNum::OnHidden() {
    if (!World::IsQuitting()) UIGameManager::Instance()->isCanReturn = true;
}

void PVPBuyChallengeNum::BtnBuy() {
    constexpr int kChallengesInTheLog = 100010;
    if (!ItemsManager::UseItem(AllItems::Diamond, consumeDiamond, {}, {}, LPayReason::购买物品,
                               kChallengesInTheLog, 1, true))
        return;
    m_Buy();
    ReadPurchases();  // a new day may have begun
    remainTimes--;
    boughtToday = ++yetBuyTimes;
    Owner().SetOn(false);
}
