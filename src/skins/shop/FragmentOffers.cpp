/*
 * Draws the day's limited fragment offers and the discounted legend offer, keeps both in the save,
 * and turns either into a Deal. The limited offers live in LimitSellShopData and in one save
 * record, which are written together when a purchase lowers BuyMaxDaily. The legend offer is just
 * a few stored values; its row is looked up in the table each time. CountPurchase searches the
 * list, so GetDailyGoodsData must have filled it first.
 */
#include "skins/shop/FragmentOffers.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemDataManager.h"
#include "items/VipTowerSys.h"
#include "items/shop/ShopDataManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"

using Offer = FragmentOffers::Offer;

namespace {

constexpr const char *kOffersRecord = "36", *kDiscount = "SkinDebrisDiscount",
                     *kLegendItem = "Discount_Skin_ID", *kDrawn = "Open_Debris_Start_Time",
                     *kLegendBought = "DailyPurchaseTimes", *kRedraws = "DailyLegendDebrisRefreshTime";

Offer WithGoods(const FragmentOffers::Offers& list, int id) {
    return DataManager::FindRow(list, &ShopData::GoodsID, id);
}
int QualityOf(const Offer& offer) {
    return ItemDataManager::Instance()->GetSkinDebrisQuality(offer->GoodsID);
}

}  // namespace

// The discount and the legend item stay stored. With kDrawn gone, MayDraw is true again and
// IsOffered refuses the legend offer until the next draw overwrites both. LimitSellShopData also
// keeps its old rows until GetDailyGoodsData runs.
void FragmentOffers::ClearData() {
    for (const char* key : {kDrawn, kLegendBought, kRedraws}) MPlayerPrefs::DeleteKey(key);
    SaveDataManager::SaveData(kOffersRecord, "");
}

// ---- The table

FragmentOffers::Offers FragmentOffers::GetAllShopSkinDebris() {
    return ShopDataManager::getShopListWithShopID(ShopId::SkinFragments);
}

// Filters its own copy, so the caller's list keeps its rows.
FragmentOffers::Offers FragmentOffers::GetSellSkinDebris(FragmentOffers::Offers list) {
    std::erase_if(list, [](const Offer& offer) { return offer->Order <= 0; });
    return list;
}

FragmentOffers::Offers FragmentOffers::GetLegendSkinDebris() {
    FragmentOffers::Offers list = GetAllShopSkinDebris();
    std::erase_if(list, [](const Offer& offer) { return offer->Order != ShopData::kLegendOrder; });
    return list;
}

Shared<ItemData> FragmentOffers::GetDebrisItemDataWithGoodId(int GoodID) {
    return ItemDataManager::Instance()->getItemInfo(GoodID);
}

int FragmentOffers::getSkinID(int SkinDebrisID) {
    for (auto& [id, form] : DataManager::Roles)
        if (form->SkinDebris == SkinDebrisID) return id;
    return 0;
}

Offer FragmentOffers::getShopDataLegendDebrisWithID(int id) { return WithGoods(GetLegendSkinDebris(), id); }

// ---- The limited offers

void FragmentOffers::GetDailyGoodsData() {
    // Each call builds new ShopData objects, so an Offer taken earlier is no longer the one in the
    // list. CountPurchase therefore finds its row by GoodsID.
    LimitSellShopData.clear();
    for (const std::string& text : Split(SaveDataManager::GetGameArchiveDic(kOffersRecord), ';')) {
        auto offer = MakeShared<ShopData>(ShopData::Parse(text));
        // A damaged entry reads as a blank one.
        if (offer->Price > 0 && GetDebrisItemDataWithGoodId(offer->GoodsID))
            LimitSellShopData.push_back(offer);
    }
    // Sold-out offers still count as entries, so buying everything brings no new draw. If only
    // some entries are damaged, the list stays shorter for the day.
    if (LimitSellShopData.empty()) {
        LimitSellShopData = GetRandomNoramlDebris();
        SaveOffers();
    }
}

FragmentOffers::Offers FragmentOffers::GetRandomNoramlDebris() {
    FragmentOffers::Offers pool = GetSellSkinDebris(GetAllShopSkinDebris()), drawn;
    // A table with fewer rows than kOffersADay yields all of them.
    while (drawn.Count() < kOffersADay && !pool.empty()) {
        const int index = Random::Range(0, pool.Count());
        // A copy, because BuyMaxDaily is counted down in it and the table's row must keep the full
        // number.
        drawn.push_back(MakeShared<ShopData>(*pool[index]));
        // Taking the row out of the pool keeps it from being drawn twice.
        pool.RemoveAt(index);
    }
    // Lowest quality first; equal ones stay in the order drawn.
    std::ranges::stable_sort(drawn, {}, QualityOf);
    return drawn;
}

void FragmentOffers::SaveOffers() {
    List<std::string> texts;
    for (const Offer& offer : LimitSellShopData) texts.push_back(offer->ToString());
    SaveDataManager::SaveData(kOffersRecord, Join(texts, ";"));
}

Offer FragmentOffers::getShopDataDebrisWithID(int id) { return WithGoods(LimitSellShopData, id); }

bool FragmentOffers::IsOffered(const ShopData& data) {
    // Reloading first makes an offer from before the daily reset fail, unless the new draw holds
    // the same goods.
    GetDailyGoodsData();
    // After a redraw the item id differs from that of an older legend offer, which is then
    // refused.
    if (data.Order == ShopData::kLegendOrder)
        return !MayDraw() && !IsLegendSold() && data.GoodsID == DiscountSkinID();
    Offer offer = getShopDataDebrisWithID(data.GoodsID);
    return offer && offer->BuyMaxDaily > 0;
}

void FragmentOffers::CountPurchase(const ShopData& shop) {
    if (shop.Order == ShopData::kLegendOrder) return MPlayerPrefs::SetInt(kLegendBought, 1);
    // The row must be in the list: the result is used without a check, so count only what
    // IsOffered has just accepted.
    getShopDataDebrisWithID(shop.GoodsID)->BuyMaxDaily--;
    SaveOffers();
}

Deal FragmentOffers::DealOf(const Offer& offer) {
    const bool legend = offer->Order == ShopData::kLegendOrder;
    Deal deal;
    deal.price = {{AllItems::Diamond, legend ? LegendPrice() : offer->Price, 0}};
    deal.goods = {{offer->GoodsID, offer->Num, 1}};
    deal.purpose = offer->GoodsID;
    // The limit is 1 even if BuyMaxDaily is higher, so each purchase is of one. The callbacks hold
    // the offer itself, which keeps it alive when the list is rebuilt.
    deal.limit = {[offer] { return IsOffered(*offer) ? 1 : 0; }, [offer] { CountPurchase(*offer); }};
    if (legend) deal.show = {};
    return deal;
}

// ---- The legend offer

int FragmentOffers::LegendPrice() {
    // A price of 199 at a share of 0.5 gives 99.5 and is asked as 100.
    return ToInt(std::round(static_cast<float>(LegendOffer()->Price) * DebrisDiscount()));
}

bool FragmentOffers::MayDraw() { return MPlayerPrefs::GetInt(kDrawn) == 0; }
float FragmentOffers::DebrisDiscount() { return MPlayerPrefs::GetFloat(kDiscount, 1); }
int FragmentOffers::DiscountSkinID() {
    const int drawn = MPlayerPrefs::GetInt(kLegendItem, kFirstLegendItem);
    return getShopDataLegendDebrisWithID(drawn) ? drawn : kFirstLegendItem;  // when it is damaged
}

float FragmentOffers::GetSellDiscount() {
    static constexpr Array kShares{0.9f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f};
    // The percents add up to 100 and pair with kShares by position, so change both together. A
    // roll of 0 to 29 gives 0.9, one of 85 lies in the fourth stretch (80 to 89) and gives 0.6,
    // and 98 or 99 gives 0.3.
    static const List<int> percents{30, 30, 20, 10, 5, 3, 2};
    return kShares[getRandomOddsIndex(percents, Random::Range(0, 100))];
}

Offer FragmentOffers::GetRandomLegendSkinDebris() {
    FragmentOffers::Offers legends = GetLegendSkinDebris();
    List<int> weights;
    for (const Offer& offer : legends) weights.push_back(offer->AppearOdds);
    const int index = getRandomOddsIndex(weights, Random::Range(0, Weights::Sum(weights)));
    return index < 0 ? nullptr : legends[index];
}

int FragmentOffers::getRandomOddsIndex(const List<int>& weights, int randomNum) {
    const int index = Weights::IndexAt(weights, randomNum);
    if (index == Weights::kNone) MDebug::LogError("未找到");
    return index;
}

bool FragmentOffers::DrawLegend() {
    const float discount = GetSellDiscount();
    Offer legend = GetRandomLegendSkinDebris();
    // Leaves before anything is stored, so a failed draw keeps the former offer and its discount.
    if (!legend) return false;
    MPlayerPrefs::SetFloat(kDiscount, discount);
    MPlayerPrefs::SetInt(kLegendItem, legend->GoodsID);
    MPlayerPrefs::SetInt(kDrawn, 1);
    return true;
}

bool FragmentOffers::IsLegendSold() { return MPlayerPrefs::GetInt(kLegendBought) == 1; }

int FragmentOffers::RedrawPrice() {
    // With no redraw made the price is 200, after eight it is 1000, and after nine the table has
    // run out.
    const int made = MPlayerPrefs::GetInt(kRedraws);
    return ResetDebrisPrice.HasIndex(made) ? ResetDebrisPrice[made] : 0;
}

// Both the price list and the VIP level set a bound. With addSkinRefreshTimes at 3, the redraws
// for 200, 300 and 400 are allowed and a fourth is not.
bool FragmentOffers::MayRedraw() {
    return RedrawPrice() > 0 &&
           MPlayerPrefs::GetInt(kRedraws) < VipTowerSys::GetCurrentVipInfo().addSkinRefreshTimes;
}

Deal FragmentOffers::Redraw() {
    Deal deal;
    // The price is fixed when the deal is made, so each redraw needs a new Deal to ask the next
    // price.
    deal.price = {{AllItems::Diamond, RedrawPrice(), 0}};
    deal.limit = {[] { return !MayDraw() && MayRedraw() ? 1 : 0; },
                  [] {
                      // Without this the new legend offer would count as sold.
                      MPlayerPrefs::DeleteKey(kLegendBought);
                      MPlayerPrefs::SetInt(kRedraws, MPlayerPrefs::GetInt(kRedraws) + 1);
                  }};
    deal.effect = [] { DrawLegend(); };
    deal.soldOut = "The number of daily resets has reached the limit!";
    deal.show = {};
    return deal;
}
