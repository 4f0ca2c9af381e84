#include "skins/shop/FragmentOffers.h"

#include "data/DataManager.h"
#include "events/VipTowerSys.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemDataManager.h"
#include "items/shop/ShopDataManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"

using Offer = FragmentOffers::Offer;
using Offers = FragmentOffers::Offers;

namespace {

constexpr const char *kOffersRecord = "36", *kDiscount = "SkinDebrisDiscount",
                     *kLegendItem = "Discount_Skin_ID", *kDrawn = "Open_Debris_Start_Time",
                     *kLegendBought = "DailyPurchaseTimes", *kRedraws = "DailyLegendDebrisRefreshTime";

Offer WithGoods(const Offers& list, int id) { return DataManager::FindRow(list, &ShopData::GoodsID, id); }
int QualityOf(const Offer& offer) {
    return ItemDataManager::Instance()->GetSkinDebrisQuality(offer->GoodsID);
}

}  // namespace

void FragmentOffers::ClearData() {
    for (const char* key : {kDrawn, kLegendBought, kRedraws}) MPlayerPrefs::DeleteKey(key);
    SaveDataManager::SaveData(kOffersRecord, "");
}

// ---- The table

Offers FragmentOffers::GetAllShopSkinDebris() {
    return ShopDataManager::getShopListWithShopID(ShopId::SkinFragments);
}

Offers FragmentOffers::GetSellSkinDebris(Offers list) {
    std::erase_if(list, [](const Offer& offer) { return offer->Order <= 0; });
    return list;
}

Offers FragmentOffers::GetLegendSkinDebris() {
    Offers list = GetAllShopSkinDebris();
    std::erase_if(list, [](const Offer& offer) { return offer->Order != ShopData::kLegendOrder; });
    return list;
}

Offers FragmentOffers::FilterSelectTypeSkinDebrisList(const Offers& list, SelectSkinDebrisType type) {
    Offers kept = GetSellSkinDebris(list);
    if (type == SelectSkinDebrisType::固定售卖) return kept;
    std::erase_if(kept, [type](const Offer& offer) {
        if (type != SelectSkinDebrisType::已拥有) return QualityOf(offer) != static_cast<int>(type);
        return !RoleDataManager::Instance()->FindSkin(getSkinID(offer->GoodsID))->isOwn;
    });
    return kept;
}

Shared<ItemData> FragmentOffers::GetDebrisItemDataWithGoodId(int GoodID) {
    return ItemDataManager::Instance()->getItemInfo(GoodID);
}

Rows<ItemData> FragmentOffers::GetSkinDebrisList(const Offers& list) {
    Rows<ItemData> items;
    for (const Offer& offer : list) items.push_back(GetDebrisItemDataWithGoodId(offer->GoodsID));
    return items;
}

int FragmentOffers::getSkinID(int SkinDebrisID) {
    for (auto& [id, form] : DataManager::Roles)
        if (form->SkinDebris == SkinDebrisID) return id;
    return 0;
}

Offer FragmentOffers::getShopDataLegendDebrisWithID(int id) { return WithGoods(GetLegendSkinDebris(), id); }

// ---- The limited offers

void FragmentOffers::GetDailyGoodsData() {
    LimitSellShopData.clear();
    for (const std::string& text : Split(SaveDataManager::GetGameArchiveDic(kOffersRecord), ';')) {
        auto offer = MakeShared<ShopData>(ShopData::Parse(text));
        // A damaged entry reads as a blank one.
        if (offer->Price > 0 && GetDebrisItemDataWithGoodId(offer->GoodsID))
            LimitSellShopData.push_back(offer);
    }
    if (LimitSellShopData.empty()) {
        LimitSellShopData = GetRandomNoramlDebris();
        SaveOffers();
    }
    isCanRefresh = MPlayerPrefs::GetInt(kDrawn) == 0;
}

Offers FragmentOffers::GetRandomNoramlDebris() {
    Offers pool = GetSellSkinDebris(GetAllShopSkinDebris()), drawn;
    while (drawn.Count() < kOffersADay && !pool.empty()) {
        const int index = Random::Range(0, pool.Count());
        drawn.push_back(MakeShared<ShopData>(*pool[index]));
        pool.RemoveAt(index);
    }
    std::ranges::stable_sort(drawn, {}, QualityOf);
    return drawn;
}

void FragmentOffers::SaveOffers() const {
    List<std::string> texts;
    for (const Offer& offer : LimitSellShopData) texts.push_back(offer->ToString());
    SaveDataManager::SaveData(kOffersRecord, Join(texts, ";"));
}

Offer FragmentOffers::getShopDataDebrisWithID(int id) const { return WithGoods(LimitSellShopData, id); }

bool FragmentOffers::MaxBuyNum(const ShopData& data) const {
    return getShopDataDebrisWithID(data.GoodsID)->BuyMaxDaily < 1;
}

bool FragmentOffers::CountPurchase(const ShopData& shop) {
    if (SaveDataManager::GetGameArchiveDic(kOffersRecord).empty()) return false;
    if (Offer offer = getShopDataDebrisWithID(shop.GoodsID)) offer->BuyMaxDaily--;
    SaveOffers();
    return true;
}

// ---- The legend offer

float FragmentOffers::DebrisDiscount() { return MPlayerPrefs::GetFloat(kDiscount, 1); }
int FragmentOffers::DiscountSkinID() { return MPlayerPrefs::GetInt(kLegendItem, kFirstLegendItem); }

float FragmentOffers::GetSellDiscount() {
    static constexpr Array kShares{0.9f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f};
    static const List<int> percents{30, 30, 20, 10, 5, 3, 2};
    return kShares[getRandomOddsIndex(percents, Random::Range(0, 100))];
}

Offer FragmentOffers::GetRandomLegendSkinDebris() {
    Offers legends = GetLegendSkinDebris();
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
    if (!legend) return false;
    CurrentLegendDebris = legend;
    MPlayerPrefs::SetFloat(kDiscount, discount);
    MPlayerPrefs::SetInt(kLegendItem, legend->GoodsID);
    MPlayerPrefs::SetInt(kDrawn, 1);
    isCanRefresh = false;
    return true;
}

int FragmentOffers::LegendPurchases() { return MPlayerPrefs::GetInt(kLegendBought); }
void FragmentOffers::CountLegendPurchase() { MPlayerPrefs::SetInt(kLegendBought, 1); }

int FragmentOffers::RedrawPrice() {
    const int made = MPlayerPrefs::GetInt(kRedraws);
    return ResetDebrisPrice.HasIndex(made) ? ResetDebrisPrice[made] : 0;
}

bool FragmentOffers::MayRedraw() {
    return RedrawPrice() > 0 &&
           MPlayerPrefs::GetInt(kRedraws) < VipTowerSys::GetCurrentVipInfo().addSkinRefreshTimes;
}

void FragmentOffers::CountRedraw() {
    MPlayerPrefs::DeleteKey(kLegendBought);
    MPlayerPrefs::SetInt(kRedraws, MPlayerPrefs::GetInt(kRedraws) + 1);
}
