/*
 * Shows what is left of the day's summons and sends the deal of either button to Deals::Buy. The
 * panel inherits the static counters that the deals are built on, so Draw reads them directly and
 * keeps no copy.
 */
#include "skins/shop/ui/SkinShopCall.h"

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/shop/ui/SummonShow.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"

FIELDS(SkinShopCall, Drawn) {
    FIELD(cellParent1);
    FIELD(cellParent2);
    FIELD(group1);
    FIELD(group2);
    FIELD(delatX);
    FIELD(moveTime);
    FIELD(remainNumText);
    FIELD(nextFreeText);
    FIELD(stonesText);
    FIELD(callButtons);
    FIELD(onePrice);
    FIELD(freeMark);
    OPERATION(BtnOfCallOne);
    OPERATION(BtnOfCallTen);
    OPERATION(SwapIcon);
}

void SkinShopCall::OnCreated() {
    showPool = LegendPrizes();
    SetGroup(group1);
    SetGroup(group2);
}

void SkinShopCall::Draw() {
    remainNumText->text = "Remaining today: " + NumberText(remainNum) + " times";
    stonesText->text = NumberText(ItemsManager::GetItems(AllItems::SourceStone));
    // freeCall is 0 until the free summon is used. Until then the mark is on and the price reads 0
    // stones, afterwards 1.
    freeMark->SetOn(freeCall == 0);
    onePrice->Show(AllItems::SourceStone, freeCall == 0 ? 0 : 1);
    Cost::Lead(callButtons, remainNum);
}

void SkinShopCall::OnFrame() { nextFreeText->text = FreeSummonText(freeCall == 0); }

void SkinShopCall::ShowPrize(ItemGrid& cell, int item) {
    cell.itemIcon->sprite = UIGameManager::GetSprite(item, false);
}

// ---- Summoning

static void Summon(Deal call) {
    call.show = SummonShow::Of("chest-super");
    // The callback keeps its own copy of the price and reads the first entry, so it must not run
    // for a deal without one.
    call.unpaid = [price = call.price] { NoEnoughStoneWindow::OnShow(price[0].Type, price[0].Num); };
    Deals::Buy(call);
}

void SkinShopCall::BtnOfCallOne() { Summon(One()); }
void SkinShopCall::BtnOfCallTen() { Summon(Ten()); }
