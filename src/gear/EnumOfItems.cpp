/*
 * Turns an item id into an icon, a name and a quality. The number range of the id decides which
 * table or manager is asked. Some currencies have fixed texts, and ids outside the ranges fall
 * back to the name of their enum member. GetItemsType and the two GoodsInfo getters share one
 * lookup, TextsOf, so a new kind of item needs a branch there and, if its quality is kept in an
 * unusual place, one in GetQuality.
 */
#include "items/EnumOfItems.h"

#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"

namespace {

// An empty string stands for a text that isn't known.
struct Texts {
    std::string icon, name;
};

// The member pointers let one helper serve rows whose fields are named differently, such as Icon,
// icon, RoleIcon and NameIcon. A missing row gives two empty texts.
template <class Row>
Texts Of(const Shared<Row>& row, std::string Row::* icon, std::string Row::* name) {
    return row ? Texts{(*row).*icon, (*row).*name} : Texts{};
}

/// For the ids that no table describes.
std::string MemberName(AnyItem item) {
// #member turns the enumerator's spelling into the text, so renaming a member also changes the
// name that is returned.
#define NAMED(member) {AllItems::member, #member}
    // clang-format off
    static constexpr std::pair<AllItems, const char*> names[] = {
        NAMED(其他), NAMED(SS级角色奢华包), NAMED(莫葛拉电弧礼包), NAMED(六星直升礼包),
        NAMED(ss级角色经济包), NAMED(橙色装备礼包), NAMED(橙色变身器礼包), NAMED(橙色卡牌礼包),
        NAMED(终极经验礼包), NAMED(超值万能碎片礼包), NAMED(小额充值礼包), NAMED(航空港建材大礼包),
        NAMED(钻石月卡), NAMED(碎片月卡), NAMED(黄金VIP), NAMED(白金VIP),
        NAMED(钻石VIP), NAMED(银河大怪兽礼包), NAMED(卢玛兄弟大礼包), NAMED(凯斯托警备队),
        NAMED(首充大礼包), NAMED(立即复活), NAMED(一键十级), NAMED(六十元礼包),
        NAMED(一元礼包), NAMED(三元礼包), NAMED(六元礼包), NAMED(伊森巴礼包),
        NAMED(约仁礼包), NAMED(进阶礼包5星), NAMED(进阶礼包6星), NAMED(VIP1),
        NAMED(VIP2), NAMED(VIP3), NAMED(VIP4), NAMED(VIP5),
        NAMED(VIP6), NAMED(VIP7), NAMED(VIP8), NAMED(VIP9),
        NAMED(VIP10), NAMED(VIP11), NAMED(VIP12), NAMED(十二元礼包),
        NAMED(解锁柯伦), NAMED(解锁活动头像1), NAMED(解锁活动头像2), NAMED(购买会员礼包),
        NAMED(皮肤碎片月卡), NAMED(福气值礼包), NAMED(IOS英雄畅游包), NAMED(解锁全部关卡),
        NAMED(查找对手), NAMED(祝福花费), NAMED(祝福升级), NAMED(卡片升级),
        NAMED(技能升级), NAMED(召唤英雄), NAMED(装备合成), NAMED(修改名字),
        NAMED(超能补给箱), NAMED(购买PVP挑战次数), NAMED(拦截大作战), NAMED(删除邮件存档),
        NAMED(银河抽奖), NAMED(超银河抽奖), NAMED(光之石1次), NAMED(光之石10次),
        NAMED(闪耀光之石1次), NAMED(闪耀光之石10次), NAMED(宇宙追击令按钮), NAMED(升级羁绊),
        NAMED(解锁全部精英关卡), NAMED(pvp挑战次数), NAMED(夏日转盘), NAMED(夏日礼盒),
        NAMED(删除卡牌存档), NAMED(皮肤升级), NAMED(pvp1关卡), NAMED(pvp3关卡),
        NAMED(金蛋礼盒), NAMED(充值返利), NAMED(钻石转盘), NAMED(限时连充),
        NAMED(节日红包), NAMED(聚核能量), NAMED(福气兑换码),
    };
    // clang-format on
#undef NAMED
    for (auto& [id, name] : names)
        if (item == id) return name;
    // An id that isn't listed has an empty name.
    return "";
}

// The fixed texts come first, then the ranges from top to bottom. The first branch that returns
// wins, so the order counts wherever two ranges share an id.
Texts TextsOf(AnyItem item) {
    switch (static_cast<AllItems>(item.id)) {
        case AllItems::Diamond:
            return {"diamond", "diamond"};
        case AllItems::Gold:
            return {"gold", "gold"};
        case AllItems::Energy:
            return {"Vigor", "Vigor"};
        case AllItems::HonorCurrency:
            return {"Honor Icon", "Honor Icon"};
        case AllItems::PlayerExp:
            return {"playerExp", "gerenjingyan"};
        case AllItems::GuildFunds:
            return {"groupzj", "公会资金"};
        case AllItems::GuildContribution:
            return {"groupgx", "公会贡献"};
        default:
            break;
    }
    using namespace ItemRange;
    const int id = item.id;
    // A counted id without a row doesn't end the search here; the ranges below are tried next.
    if (auto row = IsCounted(id) ? ItemDataManager::Instance()->getItemInfo(id) : nullptr)
        return {row->ItemIcon, row->ItemName};
    // From here on a range that matches ends the search. If its row is missing, the texts are
    // empty and the enum member's name isn't tried.
    if (Runes.Has(id))
        return Of(RuneDataManager::Instance()->getRuneData(id), &RunesData::Icon, &RunesData::Name);
    if (Cards.Has(id))
        return Of(CardDataManager::Instance()->getCardData(id), &CardData::icon, &CardData::name);
    if (Gifts.Has(id))
        return Of(GiftDataManager::Instance()->getGiftData(id), &GiftData::Icon, &GiftData::Name);
    if (HeroesAndSkins.Has(id) || HeroRecords.Has(id))
        return Of(DataManager::Roles.Get(id), &HeroData::RoleIcon, &HeroData::RoleName);
    if (ItemRange::Equipment.Has(id))
        return Of(EquipmentDataManager::Instance()->getEquipmentData(id), &EquipmentData::Icon,
                  &EquipmentData::Name);
    if (Zecters.Has(id))
        return Of(ZecterDataManager::Instance()->getZecterData(id), &ZectersData::Icon, &ZectersData::Name);
    if (PowerGems.Has(id))
        return Of(PowerGemDataManager::Instance()->FindPowerGem(id), &PowerGemData::NameIcon,
                  &PowerGemData::Name);
    return {"", MemberName(id)};
}

// kFirstLegendItem is tested apart from the range, but its row is treated like those of the
// fragments.
bool IsSkinFragment(int id) {
    return ItemRange::SkinFragments.Has(id) || id == EnumOfItems::kFirstLegendItem;
}

/// The colours of skins and their fragments begin at the second frame.
int QualityOfRarity(int rarity) { return rarity + 1; }

}  // namespace

// For these kinds quality belongs to the single piece and not to a table row, which is why
// GetQuality takes it from the goods.
bool EnumOfItems::HasStars(AnyItem item) {
    return ItemRange::HeroesAndSkins.Has(item) || ItemRange::Zecters.Has(item) || ItemRange::Cards.Has(item);
}

// The order of the tests matters. Skins share a range with heroes, so they must be caught before
// HasStars, or they would get goods.Quality instead of the colour of their rarity.
int EnumOfItems::GetQuality(const GoodsInfo& goods) {
    constexpr int kGiftQuality = 4;
    const int id = goods.Id();
    // A skin with a SkinRarity of 3 gives 4. A skin without a row falls through to HasStars and
    // keeps goods.Quality.
    if (ItemRange::HeroesAndSkins.Has(id) && id >= HeroIds::kFirstSkin)
        if (auto skin = RoleDataManager::Instance()->FindRoleNotClone(id))
            return QualityOfRarity(skin->SkinRarity);
    if (HasStars(id)) return goods.Quality;
    if (ItemRange::Gifts.Has(id)) return kGiftQuality;
    // getRuneData is declared to give a blank row for an unknown id, so no null test stands here.
    if (ItemRange::Runes.Has(id)) return RuneDataManager::Instance()->getRuneData(id)->Quality;
    // Equipment without a row goes on to the item table and, if that lacks it too, ends with
    // goods.Quality.
    if (ItemRange::Equipment.Has(id))
        if (auto row = EquipmentDataManager::Instance()->getEquipmentData(id)) return row->Quality;
    auto row = ItemDataManager::Instance()->getItemInfo(id);
    if (!row) return goods.Quality;
    // Rows of skin fragments hold a rarity, so a 2 there comes out as 3; other rows hold the
    // quality itself.
    return IsSkinFragment(id) ? QualityOfRarity(row->Quality) : row->Quality;
}

// Looks up both texts and drops one; a type other than Icon gives the name.
std::string EnumOfItems::GetItemsType(AnyItem item, ItemType type) {
    Texts texts = TextsOf(item);
    return type == ItemType::Icon ? texts.icon : texts.name;
}

std::string GoodsInfo::TypeName() const { return EnumOfItems::GetItemsType(Type, ItemType::Name); }
std::string GoodsInfo::IconName() const { return EnumOfItems::GetItemsType(Type, ItemType::Icon); }
