#include "skins/shop/ui/SkinShopCall.h"

#include "engine/ui/Controls.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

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
    freeMark->SetOn(freeCall == 0);
}

void SkinShopCall::OnFrame() { nextFreeText->text = FreeSummonText(freeCall == 0); }

void SkinShopCall::ShowPrize(ItemGrid& cell, int item) {
    cell.itemIcon->sprite = UIGameManager::GetSprite(item, false);
}

// ---- Summoning

bool SkinShopCall::HasCallsLeft() {
    if (remainNum < 1) UIGameManager::CreatTips("The remaining number of times is insufficient today!");
    return remainNum >= 1;
}

void SkinShopCall::Pay(int stones, Callback<> summon) {
    ItemsManager::UseItem(AllItems::SourceStone, stones, summon, Weak(this, [this] { CallFail(); }),
                          LPayReason::购买物品, 0, 1, true);
}

void SkinShopCall::BtnOfCallOne() {
    if (!HasCallsLeft()) return;
    if (freeCall == 0) return CallOneSuccess();
    Pay(1, Weak(this, [this] { CallOneSuccess(); }));
}

void SkinShopCall::BtnOfCallTen() {
    if (HasCallsLeft()) Pay(10, Weak(this, [this] { CallTenSuccess(); }));
}

void SkinShopCall::CallOneSuccess() {
    const GoodsInfo prize = SummonOne();
    UIGameManager::SetGetWindowUI(prize.Id(), prize.Num, 1);
}

void SkinShopCall::CallTenSuccess() { UIGameManager::SetGetWindowUI(SummonTen()); }

void SkinShopCall::CallFail() {
    NoEnoughStoneWindow::OnShow(AllItems::SourceStone, 1);
    UIManagerBase::Instances->OpenPanel(PanelName::NoEnoughStone_Window, true, true);
}
