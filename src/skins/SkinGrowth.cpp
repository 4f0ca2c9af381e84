#include "skins/SkinGrowth.h"

#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "shell/base/Say.h"
#include "skins/SkinDataManager.h"
#include "skins/rows/SkinLevelData.h"
#include "skins/rows/SkinRarity.h"

static Deal Rise(int skin, List<GoodsInfo> price, int level, Callback<> unpaid) {
    Deal deal;
    deal.price = std::move(price);
    deal.effect = [=] { RoleDataManager::Instance()->UpgradeSkin(skin, level); };
    deal.unpaid = std::move(unpaid);
    deal.reason = LPayReason::UpgradeItem;
    deal.purpose = AllItems::SkinUpgrade;
    deal.level = level;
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
    std::erase_if(price, [](const GoodsInfo& need) { return need.Num < 1; });
    price.emplace_back(AllItems::Gold, row->Gold, 1);
    return price;
}

bool SkinGrowth::BuyLevel(int skin, Callback<> lacksGold) {
    const List<GoodsInfo> price = PriceOfLevel(skin);
    auto isShort = [](const GoodsInfo& need) {
        return need.Type != AllItems::Gold && ItemsManager::GetItems(need.Type) < need.Num;
    };
    if (price.empty()) return false;
    if (std::ranges::any_of(price, isShort)) {
        Tell("Not enough materials to upgrade!");
        return false;
    }
    return Deals::Buy(
        Rise(skin, price, SkinDataManager::Instance()->getSkinLevel(skin) + 1, std::move(lacksGold)));
}

bool SkinGrowth::UseVoucher(int skin, AllItems voucher, int level, Callback<> lacking) {
    return SkinDataManager::Instance()->getSkinLevel(skin) < level &&
           Deals::Buy(Rise(skin, {{voucher, 1, 1}}, level, std::move(lacking)));
}
