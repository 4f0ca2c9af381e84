/*
 * Turns shop rows and purchases for diamonds into deals. Limited builds on Row and adds a limit;
 * the other two set none.
 */
#include "items/shop/ShopOffers.h"

#include "items/Counts.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/ShopDataManager.h"

Deal ShopOffers::Row(const ShopData& row) {
    const AllItems currency = ShopDataManager::CurrencyOf(row);
    const bool isPack = ItemRange::ShopGifts.Has(row.GoodsID);
    Deal deal;
    deal.price = {{currency, row.Price, 0}};
    // A pack is granted once, whatever the row's Num says.
    deal.goods = {{row.GoodsID, isPack ? 1 : row.Num, 1}};
    if (currency != AllItems::HonorCurrency) deal.purpose = row.GoodsID;  // else the log names no good
    return deal;
}

Deal ShopOffers::Limited(const Shared<ShopData>& row) {
    Deal deal = Row(*row);
    // The first function keeps the row itself, as Left looks for it among today's offers; the
    // second needs only its goods id.
    deal.limit = {[row] { return LimitedGoods::Left(row); },
                  [id = row->GoodsID] { LimitedGoods::RecordYetBuyNum(id); }};
    return deal;
}

Deal ShopOffers::ForDiamonds(AnyItem item, int count, int unitPrice) {
    Deal deal;
    deal.price = {{AllItems::Diamond, CappedProduct(count, unitPrice), 0}};
    deal.goods = {{item, count, 1}};
    deal.purpose = item;
    deal.level = count;
    return deal;
}
