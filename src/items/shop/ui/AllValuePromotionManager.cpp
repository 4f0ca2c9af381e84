/*
 * Fills the shop tab of the value boxes and sells a box at a press. Draw sorts the cells by their
 * Index, so position i in that order, box i and the argument of BtnOfBuyGift all mean the same
 * box. A box with nothing left to buy is hidden, and a note appears once no box is shown.
 */
#include "items/shop/ui/AllValuePromotionManager.h"

#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/base/MDebug.h"

FIELDS(_ItemAllValue, Component) {
    FIELD(self);
    FIELD(title);
    FIELD(describ);
    FIELD(price);
    FIELD(goods);
    FIELD(Index);
}
FIELDS(AllValuePromotionManager, Drawn) {
    FIELD(itemUI);
    FIELD(soldOutNote);
    OPERATION(BtnOfBuyGift);
}

static constexpr int kBoxSoldElsewhere = 9;

static void Fill(_ItemAllValue& cell, const GiftBoxData& box) {
    cell.title->SetText(box.Name);
    cell.describ->SetText(box.Info);
    const bool realMoney = box.CostType == GiftBoxData::kRealMoney;
    cell.price->SetText(realMoney ? "<color=#9E4C00FF>" + NumberText(box.Price) + "Dollar</color>"
                                  : "<color=#FFFFFFFF>" + NumberText(box.Price) + "Diamond</color>");
    // A real-money price is no sum of diamonds, so the mark gets 0.
    PriceMark::Set(cell.price, AllItems::Diamond, realMoney ? 0 : ToInt(box.Price));
    for (int k = 0; k < cell.goods.Count(); k++) {
        cell.goods[k]->self->SetOn(box.Good.HasIndex(k));
        // GoodNum has to be at least as long as Good. Goods beyond the cell's grids are not shown.
        if (box.Good.HasIndex(k)) cell.goods[k]->Show({box.Good[k], box.GoodNum[k], 0});
    }
}

List<Ref<_ItemAllValue>> AllValuePromotionManager::OrderItemUI() const {
    List<Ref<_ItemAllValue>> cells;
    for (int index = 0; index < itemUI.Count(); index++) cells.push_back(FinditemWithID(index));
    return cells;
}

// With duplicate Index values the first cell wins; without a match the result is null, which Draw
// skips.
Ref<_ItemAllValue> AllValuePromotionManager::FinditemWithID(int id) const {
    for (Ref<_ItemAllValue> cell : itemUI)
        if (cell->Index == id) return cell;
    MDebug::LogError("错误，未找到！");
    return nullptr;
}

void AllValuePromotionManager::Draw() {
    ReadData();
    const List<Ref<_ItemAllValue>> ShopListUI = OrderItemUI();
    bool any = false;
    for (int i = 0; i < ShopListUI.Count(); i++) {
        if (!ShopListUI[i]) continue;
        const bool shown = i != kBoxSoldElsewhere && Deals::Left(Box(i)) > 0;
        ShopListUI[i]->self->SetOn(shown);
        // Only a shown box is read from boxList.
        if (shown) Fill(*ShopListUI[i], *boxList[i]);
        any |= shown;
    }
    soldOutNote->SetOn(!any);
}

void AllValuePromotionManager::BtnOfBuyGift(int i) { Deals::Buy(Box(i)); }
