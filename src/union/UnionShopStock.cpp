/*
 * Keeps the guild shop's goods and its gift, and builds the deals by which they are sold. Both are
 * stored as text in the save, and GetDailyGoodsData reads them into the shared
 * LimitedGroupShopDataList and giftShop, replacing what no longer fits the table. Buying lowers a
 * limit there and saves it again. A reset blanks the stored text, and the next read draws anew.
 * The gift alone needs the service's consent first, and each one bought lowers GoodDiscount for
 * the other goods.
 */
#include "union/UnionShopStock.h"

#include "data/DataManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/rows/GiftData.h"
#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "union/UnionHall.h"
#include "union/UnionTasks.h"

namespace {

constexpr int kMonday = 1;
constexpr float kLowestFactor = 0.5f, kGiftDiscount = 0.05f;

const Rows<GroupShop>& UnionGroupShopList() { return DataManager::Instance()->UnionGroupShopData; }

bool IsInTable(const GroupShop& saved) {
    // An entry holds good only while the table has its id with the same type and item. The limit
    // is not compared, because purchases lower it.
    Shared<GroupShop> row = saved.id ? UnionShopStock::FindShopItemByID(saved.id) : nullptr;
    return row && row->type == saved.type && row->itemid == saved.itemid;
}

}  // namespace

List<GroupShop> UnionShopStock::FindShopItemsByType(int type) {
    List<GroupShop> found;
    for (auto& row : UnionGroupShopList())
        if (row->type == type) found.push_back(*row);
    return found;
}

Shared<GroupShop> UnionShopStock::FindShopItemByID(int id) {
    for (auto& row : UnionGroupShopList())
        if (row->id == id) return row;
    MDebug::Log("未找到! id:" + NumberText(id));
    return nullptr;
}

List<GroupShop> UnionShopStock::GetSellShopDataList() {
    List<GroupShop> goods = FindShopItemsByType(GroupShop::kFixed),
                    pool = FindShopItemsByType(GroupShop::kDrawn);
    if (goods.Count() > kFixedGoods) goods.resize(kFixedGoods);
    // Drawn goods fill only the places after the fixed ones. Were kFixedGoods 2 and MaxNum 6, at
    // most four would be drawn, even if the table had just one fixed good.
    for (int i = kFixedGoods; i < MaxNum && !pool.empty(); i++) {
        const int drawn = Random::Range(0, pool.Count());
        goods.push_back(pool[drawn]);
        // Keeps a good from being drawn twice.
        pool.RemoveAt(drawn);
    }
    return goods;
}

void UnionShopStock::SaveGoods() {
    List<std::string> texts;
    for (const GroupShop& good : LimitedGroupShopDataList) texts.push_back(good.ToString());
    // The separator must match the one that GetDailyGoodsData splits by.
    SaveDataManager::SaveData(kGoodsKey, Join(texts, ";"));
}

void UnionShopStock::GetDailyGoodsData() {
    List<GroupShop>& goods = LimitedGroupShopDataList;
    goods.clear();
    for (const std::string& text : Split(SaveDataManager::GetGameArchiveDic(kGoodsKey), ';'))
        goods.push_back(GroupShop::Parse(text));
    // One entry that fails the check replaces the whole list, not just itself.
    if (goods.empty() || goods.Count() > MaxNum || !std::all_of(goods.begin(), goods.end(), IsInTable)) {
        goods = GetSellShopDataList();
        // Saved at once, or the next read would draw different goods.
        SaveGoods();
    }
    giftShop = GroupShop::Parse(SaveDataManager::GetGameArchiveDic(kGiftKey));
    if (giftShop.type != GroupShop::kGift || !IsInTable(giftShop)) {
        // Needs at least one gift row in the table.
        giftShop = FindShopItemsByType(GroupShop::kGift).front();
        SaveDataManager::SaveData(kGiftKey, giftShop.ToString());
    }
}

void UnionShopStock::ClearGiftDataOnMonday() {
    // The key limits this to one reset; another Monday has an effect only once the key is gone.
    // The gift in memory stays until the next GetDailyGoodsData.
    if (TimeDataManager::GetNowTime(TimeData::DayOfWeek) != kMonday || MPlayerPrefs::HasKey(RefreshBigGift))
        return;
    SaveDataManager::SaveData(kGiftKey, "");
    MPlayerPrefs::SetInt(RefreshBigGift, 1);
}

// True when nothing more may be bought. The gift is judged by the data passed in, other goods by
// their entry in the current list; one that has left the list counts as sold out.
bool UnionShopStock::MaxBuyNum(const GroupShop& data) {
    if (data.type == GroupShop::kGift) return data.limit < 1;
    for (const GroupShop& good : LimitedGroupShopDataList)
        if (good.id == data.id) return good.limit < 1;
    return true;
}

int UnionShopStock::Price(const GroupShop& good) {
    // Halves round up: a cost of 99 at a discount of 0.5 is 49.5 and becomes 50.
    return ToInt(std::round(static_cast<float>(good.cost) * GoodDiscount));
}

Deal UnionShopStock::Offer(const GroupShop& good) {
    Deal deal;
    deal.price = {{good.CostsDiamonds() ? AllItems::Diamond : AllItems::Gold, Price(good), 0}};
    deal.goods = {{good.itemid, good.number, 1}};
    deal.effect = UnionTasks::CountShopping;
    deal.purpose = good.itemid;
    // Both functions hold their own copy of the good, since reading the goods anew empties the
    // list it may have come from.
    deal.limit = {[good] {
                      GetDailyGoodsData();  // midnight may have passed over the question
                      return MaxBuyNum(good) ? 0 : 1;
                  },
                  [good] { RecordyetBuyNum(good); }};
    return deal;
}

void UnionShopStock::RecordyetBuyNum(const GroupShop& shop) {
    const GroupShop bought = shop;  // it may be one of those that are read anew
    GetDailyGoodsData();
    List<GroupShop>& goods = LimitedGroupShopDataList;
    auto good = std::find_if(goods.begin(), goods.end(), [&](auto& other) { return other.id == bought.id; });
    if (bought.type == GroupShop::kGift) {
        // Lowers the gift just read from the save, not the copy in bought.
        giftShop.limit--;
        SaveDataManager::SaveData(kGiftKey, giftShop.ToString());
    } else if (good != goods.end()) {
        good->limit--;
        SaveGoods();
    }
}

List<GoodsInfo> UnionShopStock::GiftContents() {
    // The gift's item id must have a row in GiftBags, as the result is used without a test.
    const GiftData& pack = *DataManager::Instance()->GiftBags.Get(giftShop.itemid);
    List<GoodsInfo> goods;
    auto takeFirst = [&](const IntList& ids, const IntList& counts) {
        // Each slot gives its first id with its first count; a slot with either list empty is left
        // out.
        if (!ids.empty() && !counts.empty()) goods.emplace_back(ids[0], counts[0], 1);
    };
    takeFirst(pack.GoodID_1, pack.GoodLv_1);
    takeFirst(pack.GoodID_2, pack.GoodLv_2);
    takeFirst(pack.GoodID_3, pack.GoodLv_3);
    return goods;
}

Deal UnionShopStock::Gift() {
    Deal deal;
    // The full cost: GoodDiscount lowers the other goods' prices, not the gift's.
    deal.price = {{AllItems::Diamond, giftShop.cost, 0}};
    deal.goods = GiftContents();
    deal.limit = {[] { return giftShop.limit; }, [] { RecordyetBuyNum(giftShop); }};
    deal.effect = [] {
        // From 0.8 a purchase leads to 0.75; at 0.5 or below nothing more comes off.
        if (GoodDiscount > kLowestFactor) GoodDiscount -= kGiftDiscount;
    };
    deal.source = OUTPUTTYPE::NotSent;
    deal.agreed = true;  // asked before the guild was
    if (UIGameManager::isInGame()) deal.show = {};
    return deal;
}

void UnionShopStock::BuyGift() {
    // Set until the reply arrives, so a second press cannot send a second request.
    if (buyingGift) return;
    if (MaxBuyNum(giftShop)) return Tell("Exceeded purchase limit");
    // Checked before the service is asked, so that it does not grant a discount for a gift the
    // player cannot pay for.
    if (ItemsManager::GetItems(AllItems::Diamond) < giftShop.cost) return Tell("Insufficient diamonds!");
    buyingGift = true;
    UnionManager::ModifyUnionInfo(MyGuild::MyUnionID(), UnionModifyType::discount, "11111", GetModifyInfo);
}

void UnionShopStock::GetModifyInfo(const std::string& txt) {
    MDebug::Log(txt);
    // Cleared before the status is looked at, so that a refusal leaves the player free to try
    // again.
    buyingGift = false;
    const URLbackInfo reply = URLbackInfo::Parse(txt);
    if (reply.status != 1) return Tell(reply.msg);
    Deals::Buy(Gift(), [] { Tell("Purchase success"); });
}

// Blanks only the saved text; the list in memory lasts until the next GetDailyGoodsData.
void UnionShopStock::ClearData() { SaveDataManager::SaveData(kGoodsKey, ""); }

void UnionShopStock::ResetTime() {
    SaveDataManager::SaveData(kGiftKey, "");
    ClearData();
    // Must come after both texts are blanked, or the old goods would be read back.
    GetDailyGoodsData();
}
