// Look-ups in the shop table, and the draw that fills a slot. They answer the table's own rows.
#pragma once
#include "items/AllItems.h"
#include "items/rows/ShopData.h"
#include "items/rows/ThingType.h"
#include "shell/base/Prelude.h"
#include "shell/base/Singleton.h"

struct ShopSellThings {
    ThingType Type = ThingType::Item;
    int ID = 0;
};

class ShopDataManager : public KXComm::Singleton<ShopDataManager> {
public:
    /// What an offer is paid with. Packs of other shops than the honour mall cost diamonds, whatever
    /// their row says.
    static AllItems CurrencyOf(const ShopData& row);
    using Row = Shared<ShopData>;

    /// The slots of a shop, each by its first row.
    static List<Row> getShopList(int shopID);
    static bool isInShopList(const List<Row>& list, int order);
    static List<Row> getShopListWithShopID(int shopId);
    /// The first row of any shop that sells it, or none.
    static Row getShopData(int goodsId);
    /// One of the slot's rows by their odds; a blank record when the draw meets none.
    static Row RefreshShopData(int shopID, int order);
    static void SortShopThingList(List<Row>& shoplist);
    static ShopSellThings getSellGoods(int id);
};
