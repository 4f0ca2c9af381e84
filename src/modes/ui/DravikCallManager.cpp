/*
 * Runs the capsule summon screen and the collection screen that shows held capsules in colour and
 * the others as silhouettes. The summon buttons take a ready deal from One or Ten, attach the
 * chest show and the window for a missing payment, and leave the purchase to Deals::Buy. The
 * collection builds its cells once in _Awake and refills them on each Draw.
 */
#include "modes/ui/DravikCallManager.h"

#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/shop/ui/SummonShow.h"
#include "items/ui/Cost.h"
#include "items/ui/Widgets.h"

FIELDS(DravikCallManager, BasePanel<DravikCallManager>) {
    FIELD(cellParent1);
    FIELD(cellParent2);
    FIELD(group1);
    FIELD(group2);
    FIELD(delatX);
    FIELD(moveTime);
    FIELD(remainNumText);
    FIELD(nextFreeText);
    FIELD(gemsText);
    FIELD(freeMark);
    FIELD(callButtons);
    FIELD(onePrice);
    OPERATION(BtnOfCallOne);
    OPERATION(BtnOfCallTen);
    OPERATION(BtnOfMap);
    OPERATION(BtnOfFuse);
    OPERATION(SwapIcon);
    OPERATION(TestAdd);
}
FIELDS(CapsuleItem, Component) {
    FIELD(bgImage);
    FIELD(icon);
    FIELD(bgLine);
    FIELD(starParent);
    FIELD(dontHave);
    FIELD(name);
    FIELD(num);
}
FIELDS(DravikCapsuleMapPanel, BasePanel<DravikCapsuleMapPanel>) {
    FIELD(capsuleItem);
    FIELD(capsuleParent);
    FIELD(bgImage);
    FIELD(bgLine);
    FIELD(fontColor);
}

using namespace ModeViews;

// ---- The summon

void DravikCallManager::_Awake() {
    // The pool of icons on show is the third goods list of the ten-pack.
    showPool = GiftDataManager::Instance()->getGiftData(kTenPack)->GoodID_3;
    SetGroup(group1);
    SetGroup(group2);
}

// The timer finds its target by this text, which must match the operation name registered above
// and the one cancelled in _OnDisable.
void DravikCallManager::_OnEnable() { CallLater("SwapIcon", kSwapSeconds, kSwapSeconds); }

void DravikCallManager::Draw() {
    remainNumText->SetText("Remaining today: " + NumberText(remainNum) + " times");
    gemsText->SetText(NumberText(ItemsManager::GetItems(AllItems::HostGem)));
    // A freeCall of 0 means that the single summon is free now: the mark replaces the price, which
    // would otherwise read 1 gem.
    freeMark->SetOn(freeCall == 0);
    onePrice->Owner().SetOn(freeCall != 0);
    onePrice->Show(AllItems::HostGem, freeCall == 0 ? 0 : 1);
    Cost::Lead(callButtons, remainNum);
}

void DravikCallManager::OnFrame() { nextFreeText->SetText(FreeSummonText(freeCall == 0)); }

void DravikCallManager::ShowPrize(ItemGrid& cell, int item) { cell.Show({item, 1, 0}); }

static void Summon(Deal call) {
    call.show = SummonShow::Of("chest-gem");
    // The price is captured as a copy, because the handler may run after this function's call is
    // gone. It reads entry 0, so a deal passed to Summon needs at least one price entry.
    call.unpaid = [price = call.price] { NoEnoughStoneWindow::OnShow(price[0].Type, price[0].Num); };
    Deals::Buy(call);
}

void DravikCallManager::BtnOfCallOne() { Summon(One()); }
void DravikCallManager::BtnOfCallTen() { Summon(Ten()); }

void DravikCallManager::TestAdd() {
    Deal gift = Ten();
    // With the list emptied there is no entry 0 for the handler in Summon to read, so this deal
    // goes straight to Deals::Buy.
    gift.price = {};
    Deals::Buy(gift);
}

void DravikCallManager::BtnOfMap() {
    Trace("图鉴");
    ShowPanel(PanelName::DravikCapsuleMapPanel);
}

// ---- The collection

void DravikCapsuleMapPanel::_Awake() {
    capsuleData = ItemDataManager::Instance()->GetCapsuleList();
    std::ranges::reverse(capsuleData);
    // One cell per capsule, in the same order: Draw pairs both lists by place and relies on there
    // being a cell for each item.
    while (capsuleList.Count() < capsuleData.Count()) {
        Ref<Object> cell = capsuleItem->Copy(capsuleParent.Get());
        cell->SetOn(true);
        capsuleList.push_back(cell->Get<CapsuleItem>());
    }
}

void DravikCapsuleMapPanel::Draw() {
    constexpr int kMostStars = 4;
    constexpr Color kDimFrame{0.42f, 0.44f, 0.52f, 1}, kSilhouette{0.04f, 0.06f, 0.14f, 1};
    const List<int>& hadCapsuleId = ItemDataManager::Instance()->GetHadCapsuleList();
    for (int place = 0; place < capsuleData.Count(); place++) {
        const ItemData& item = *capsuleData[place];
        CapsuleItem& cell = *capsuleList[place];
        bool had = hadCapsuleId.Contains(item.ItemID);
        // Quality 5 gives tier 3, 4 gives tier 2 and the rest tier 1, so the sprite and colour
        // lists need entries up to index 3.
        int tier = item.Quality == 5 ? 3 : item.Quality == 4 ? 2 : 1;
        cell.bgImage->SetSprite(bgImage[tier]);
        cell.bgImage->SetColor(had ? Color::White : kDimFrame);
        // Tier 0 is used for the line alone; the background of a capsule never held still shows
        // its real tier, dimmed.
        cell.bgLine->SetSprite(bgLine[had ? tier : 0]);
        Widgets::Show(cell.icon, UIGameManager::GetSprite(item.ItemIcon));
        cell.icon->SetColor(had ? Color::White : kSilhouette);
        cell.name->SetText(had ? "<color=" + fontColor[tier] + ">" + item.ItemName + "</color>" : "");
        cell.num->SetText(had ? NumberText(ItemsManager::GetItems(item.ItemID)) : "");
        // Quality 5 is capped to four stars, and a capsule never held shows none.
        SetShowStar(cell.starParent, had ? std::min(item.Quality, kMostStars) : 0);
        cell.dontHave->SetOn(!had);
    }
}
