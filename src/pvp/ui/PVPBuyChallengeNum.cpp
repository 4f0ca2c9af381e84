/*
 * Takes a fresh offer each time it is asked to open, refuses if that is sold out, and otherwise
 * shows its price and buys that same offer on confirmation.
 */
#include "pvp/ui/PVPBuyChallengeNum.h"

#include "items/Deals.h"
#include "pvp/PvpOffers.h"
#include "shell/UIGameManager.h"

FIELDS(PVPBuyChallengeNum, Component) {
    FIELD(describTxt);
    FIELD(price);
    OPERATION(BtnBuy);
    OPERATION(BtnCancel);
}

void PVPBuyChallengeNum::OnShow() {
    asked_ = PvpOffers::Challenges();
    asked_.agreed = true;
    if (Deals::Left(asked_) < 1) return UIGameManager::CreatTips(asked_.soldOut);
    Owner().SetOn(true);
}

void PVPBuyChallengeNum::OnShown() {
    const int consumeDiamond = asked_.price[0].Num;
    describTxt->SetText("Cost *" + NumberText(consumeDiamond) + "\n to buy 10 challenge chances?");
    price->Show(AllItems::Diamond, consumeDiamond);
    UIGameManager::Instance()->isCanReturn = false;
}

void PVPBuyChallengeNum::OnHidden() {
    // When the game quits, UIGameManager isn't looked up, since it may already be gone.
    if (!World::IsQuitting()) UIGameManager::Instance()->isCanReturn = true;
}

void PVPBuyChallengeNum::BtnBuy() {
    Deals::Buy(asked_, [this] { Owner().SetOn(false); });
}
