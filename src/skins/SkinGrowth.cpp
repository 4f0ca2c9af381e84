/*
 * Prices the next skin level and carries out the rise, for materials and gold or for a voucher.
 * BuyLevel takes its list from PriceOfLevel, checks the materials itself and leaves the gold to
 * the Deal. Both ways end in Deals::Buy, with UpgradeSkin in the deal's effect.
 */
#include "skins/SkinGrowth.h"

#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/SkinLevelData.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "shell/base/MDebug.h"
#include "skins/rows/SkinRarity.h"

static Deal Rise(const GoodsInfo& price, Callback<> effect) {
    Deal deal;
    deal.price = {price};
    deal.effect = std::move(effect);
    deal.reason = LPayReason::UpgradeItem;
    deal.purpose = AllItems::SkinUpgrade;
    return deal;
}

List<GoodsInfo> SkinGrowth::PriceOfLevel(int skin) {
    const int level = SkinDataManager::Instance()->getSkinLevel(skin);
    auto row = level < SkinLevels::Top ? SkinDataManager::Instance()->FindSkin(skin, level + 1) : nullptr;
    if (!row) return {};
    List<GoodsInfo> price{
        {RoleDataManager::Instance()->FindRoleNotClone(skin)->SkinDebris, row->SkinDebris, 1},
        {row->Material, row->MaterialNum, 1},
        {row->CoreRarity, row->CoreNum, 1}};
    // Materials that aren't needed go before the gold is added, so the gold is last even at 0 and
    // BuyLevel can split it off with back().
    std::erase_if(price, [](const GoodsInfo& need) { return need.Num < 1; });
    price.emplace_back(AllItems::Gold, row->Gold, 1);
    return price;
}

bool SkinGrowth::BuyLevel(int skin) {
    List<GoodsInfo> materials = PriceOfLevel(skin);
    if (materials.empty()) {
        MDebug::Log("键值对为空,请检查!");
        return false;
    }
    const GoodsInfo gold = materials.back();
    materials.pop_back();
    auto isShort = [](const GoodsInfo& need) { return ItemsManager::GetItems(need.Type) < need.Num; };
    // The deal's price is the gold alone, so a shortage of materials must be caught here, before
    // anything is taken.
    if (const auto need = std::ranges::find_if(materials, isShort); need != materials.end()) {
        OfferMore(need->Type, need->Num);
        return false;
    }
    // The gold is the payment that the log has. The materials are used up.
    auto rise = [=] {
        for (const GoodsInfo& need : materials) ItemsManager::AddItems(need.Type, -need.Num);
        RoleDataManager::Instance()->UpgradeSkin(skin);
    };
    return Deals::Buy(Rise(gold, rise));
}

bool SkinGrowth::UseVoucher(int skin, AllItems voucher, int level) {
    // Tested before the deal is made, so a skin at level 5 uses up no voucher for level 5 or
    // below.
    if (SkinDataManager::Instance()->getSkinLevel(skin) >= level) return false;
    auto rise = [=] { RoleDataManager::Instance()->UpgradeSkin(skin, level); };
    Deal deal = Rise({voucher, 1, 1}, rise);
    deal.level = level;
    return Deals::Buy(deal);
}
