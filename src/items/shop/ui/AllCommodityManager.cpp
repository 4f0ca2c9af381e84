/*
 * Shows rows of the shop table in two tabs, the limited goods and the honour mall, through the
 * same helpers. Each tab builds its cells once in OnCreated, and each Draw puts the current rows
 * into them. Draw also stores the row in the cell's CellRecord, and a click hands that row back to
 * the tab, which opens the matching confirm window. Nothing is bought here; the window receives a
 * finished offer from ShopOffers.
 */
#include "items/shop/ui/AllCommodityManager.h"

#include "engine/ui/Controls.h"
#include "items/shop/ShopDataManager.h"
#include "items/shop/ShopOffers.h"
#include "items/shop/ui/PurchaseConfirmManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/CellRecord.h"

FIELDS(AllCommodityManager, Drawn) { FIELD(commodityItem); }
FIELDS(aLLGloryMallManager, Drawn) { FIELD(gloryMallItem); }

static constexpr int kCells = 6, kColumns = 3;

// ---- Cells

GoodUI::GoodUI(Ref<Object> cell)
    : goodGo(cell),
      HaveBuyGood(cell->Find("HavedBuy")),
      goodName(cell->Find("Name")->Get<Label>()),
      canBuyNum(cell->Find("XianGouCountText")->Get<Label>()),
      goodPrice(cell->Find("Price")->Get<Label>()),
      goodNum(cell->Find("ShangPingPicBg/GoodNum")->Get<Label>()),
      goodIcon(cell->Find("ShangPingPicBg/ShangPingPicImg")->Get<Image>()),
      godPurchaseForm(cell->Find("Price/ZhuanShiImg")->Get<Image>()),
      godQualityIcon(cell->Find("ShangPingPicBg")->Get<Image>()) {}

// Writes every text afresh, because the same cell shows another row after a later Draw.
void GoodUI::Show(const ShopData& row) const {
    constexpr const char* kFragments = "Hero Fragments:";
    const GoodsInfo goods(row.GoodsID, row.Num, 1);
    const std::string name = goods.TypeName();
    goodName->SetText(ItemRange::ShopGifts.Has(row.GoodsID) ? "Gift pack" : Replace(name, kFragments, ""));
    goodName->topic =
        name.starts_with(kFragments) ? "fragments" : "";  // the given text is the hero's name alone
    goodIcon->sprite = Assets::GetSprite(goods.IconName());
    godQualityIcon->sprite = ItemGrid::FrameOf(goods);
    goodPrice->SetText(NumberText(row.Price));
    PriceMark::Set(goodPrice, ShopDataManager::CurrencyOf(row), row.Price);
    const auto& currencies = UIGameManager::Instance()->_ConsumablesIcon;
    // PriceType counts from 1 and the icon list from 0, so type 1 takes icon 0. A type outside the
    // list gets the honour icon.
    godPurchaseForm->sprite = currencies.HasIndex(row.PriceType - 1) ? currencies[row.PriceType - 1]
                                                                     : Assets::GetSprite("Honor Icon");
    goodNum->SetText(NumberText(row.Num));
    // Clears what an earlier row left. The limited tab writes its limit after this call, so a row
    // without limits stays blank.
    canBuyNum->SetText("");
}

void GoodUI::ShowSoldOut(bool soldOut) const {
    // The icon's parent is the Price object, so the price text vanishes together with the icon.
    godPurchaseForm->Owner().Parent()->SetOn(!soldOut);
    HaveBuyGood->SetOn(soldOut);
}

static List<GoodUI> MakeCells(Component& tab, Ref<Object> source, const std::string& prefix,
                              Callback<Shared<ShopData>> click) {
    List<GoodUI> cells;
    // Holds the local list by reference, so it may run only while CreatBackpackCell is working.
    // The cells enter the list in the order in which they are wired.
    auto wire = [&](Ref<Object> cell) {
        CellRecord::Add(cell, Weak(&tab, [click](CellRecord::Record good) {
                            // The cast is unchecked: whatever is put into `shown` for these cells
                            // has to be a ShopData, as ShowRows does.
                            click(std::static_pointer_cast<ShopData>(good));
                        }));
        cells.emplace_back(cell);
    };
    UIGameManager::CreatBackpackCell(source, &tab.Owner(), 0, kCells, kColumns, wire, prefix);
    return cells;
}

// A GoodsID of 0 marks an empty slot. The index is tested first, so a list shorter than the cells
// is no problem.
static bool IsOnSale(const Rows<ShopData>& rows, int index) {
    return rows.HasIndex(index) && rows[index]->GoodsID != 0;
}

// Cell i stands for row i, with no closing of gaps: an empty row 2 hides cell 2 and leaves row 3
// in cell 3. Rows beyond the last cell are not shown, so of 8 rows the last 2 stay out.
static void ShowRows(const List<GoodUI>& cells, const Rows<ShopData>& rows) {
    for (int i = 0; i < cells.Count(); i++) {
        cells[i].goodGo->SetOn(IsOnSale(rows, i));
        if (!IsOnSale(rows, i)) {
            MDebug::Log("不显示商品");
            continue;
        }
        // Binds the row that a click will deliver; without it the cell would show one row and sell
        // the one before.
        cells[i].goodGo->Get<CellRecord>()->shown = rows[i];
        cells[i].Show(*rows[i]);
    }
}

// ---- Limited goods

void AllCommodityManager::OnCreated() {
    LimitedGoodList = MakeCells(*this, commodityItem.Get(), "LimitedGood_",
                                [this](const Shared<ShopData>& good) { ClickBuyGod(good); });
}

void AllCommodityManager::Draw() {
    ReadData();
    const Rows<ShopData>& list = LimitedGoodDataList;
    MDebug::Log("商品数量", list.Count());
    ShowRows(LimitedGoodList, list);
    for (int i = 0; i < LimitedGoodList.Count(); i++) {
        if (!IsOnSale(list, i)) continue;
        const ShopData& row = *list[i];
        const GoodUI& cell = LimitedGoodList[i];
        // The daily limit goes first, and the limit over the whole game is shown only where there
        // is no daily one. With 3 a day and 1 bought today, the label says 2.
        if (row.BuyMaxDaily != ShopData::kNoLimit)
            cell.canBuyNum->SetText("Daily purchase limit" +
                                    NumberText(row.BuyMaxDaily - dayBuyNum.Get(row.GoodsID)) + "次");
        else if (row.BuyMax != ShopData::kNoLimit)
            cell.canBuyNum->SetText("Game purchase limit" +
                                    NumberText(row.BuyMax - totalBuyNum.Get(row.GoodsID)) + "次");
        cell.ShowSoldOut(MaxBuyNum(row));
    }
}

void AllCommodityManager::ClickBuyGod(const Shared<ShopData>& good) {
    MDebug::Log("确定购买限购商品");
    // Tested again at the click, since the sold-out mark shows the counts as of the last Draw.
    if (MaxBuyNum(*good)) return UIGameManager::CreatTips("Exceeded purchase limit");
    MackSureBuyGodManager::OnShow(ShopOffers::Limited(good));
}

// ---- The honour mall

void aLLGloryMallManager::OnCreated() {
    GloryMallList = MakeCells(*this, gloryMallItem.Get(), "GloryMall_",
                              [this](const Shared<ShopData>& good) { ClickBuyGloryMallGood(good); });
}

void aLLGloryMallManager::Draw() {
    // Takes the list anew on each Draw and stops there, as these rows have no limit to write and
    // no sold-out state to set.
    ShowRows(GloryMallList, ShopDataManager::getShopList(ShopId::HonourMall));
}

void aLLGloryMallManager::ClickBuyGloryMallGood(const Shared<ShopData>& good) {
    MDebug::Log("点击购买荣耀商城商品");
    MakeSureBuyHorner::OnShow(ShopOffers::Row(*good));
}
