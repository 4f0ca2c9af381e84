/*
 * Searches the shop table for slots, rows and goods, and draws the row that a slot shows. Each
 * look-up scans the rows in table order, so that order decides which row counts as the first. Two
 * further methods tell the kind of a good and the currency of an offer.
 */
#include "items/shop/ShopDataManager.h"

#include "data/DataManager.h"
#include "items/AllItems.h"
#include "shell/base/Weights.h"

using Row = ShopDataManager::Row;

List<Row> ShopDataManager::getShopList(int shopID) {
    List<Row> slots;
    // Rows of the orders 1, 1 and 2 give two slots.
    for (const Row& row : getShopListWithShopID(shopID))
        if (!isInShopList(slots, row->Order)) slots.push_back(row);
    return slots;
}

bool ShopDataManager::isInShopList(const List<Row>& list, int order) {
    return DataManager::FindRow(list, &ShopData::Order, order) != nullptr;
}

List<Row> ShopDataManager::getShopListWithShopID(int shopId) {
    List<Row> rows;
    for (const Row& row : DataManager::Instance()->ShopSellDatas)
        if (row->ShopID == shopId) rows.push_back(row);
    return rows;
}

Row ShopDataManager::getShopData(int goodsId) {
    return DataManager::FindRow(DataManager::Instance()->ShopSellDatas, &ShopData::GoodsID, goodsId);
}

Row ShopDataManager::RefreshShopData(int shopID, int order) {
    List<Row> rows = getShopListWithShopID(shopID);
    std::erase_if(rows, [=](const Row& row) { return row->Order != order; });
    const int draw = Random::Range(0, 100);
    // A lone row is taken whatever its odds, even 0.
    if (rows.Count() == 1) return rows[0];
    const int index = Weights::IndexAt(rows, draw, [](const Row& row) { return row->AppearOdds; });
    // An empty slot, or odds that leave the draw without a row, gives a blank record and not null,
    // so callers may read its fields.
    return index == Weights::kNone ? MakeShared<ShopData>() : rows[index];
}

void ShopDataManager::SortShopThingList(List<Row>& shoplist) {
    std::ranges::sort(shoplist, {}, [](const Row& row) { return row->ID; });
}

ShopSellThings ShopDataManager::getSellGoods(int id) {
    if (ItemRange::Cards.Has(id)) return {ThingType::Card, id};
    if (ItemRange::Gifts.Has(id)) return {ThingType::Gift, id};
    if (ItemRange::Equipment.Has(id)) return {ThingType::Equipment, id};
    // An id outside all four ranges counts as an Item; Rune is never answered.
    return {ItemRange::Zecters.Has(id) ? ThingType::Zecter : ThingType::Item, id};
}

AllItems ShopDataManager::CurrencyOf(const ShopData& row) {
    // The honour mall has to be tested first, or its packs would cost diamonds through the
    // ShopGifts test.
    if (row.ShopID == ShopId::HonourMall) return AllItems::HonorCurrency;
    if (row.PriceType == IdOf(AllItems::Diamond) || ItemRange::ShopGifts.Has(row.GoodsID))
        return AllItems::Diamond;
    return row.PriceType == IdOf(AllItems::Gold) ? AllItems::Gold : AllItems::HonorCurrency;
}
