#include "recharge/DealFailedPay.h"

#include "data/base/JsonValue.h"
#include "engine/storage/Preferences.h"
#include "events/festival/ui/FestivalActivity_Charge.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/VipTowerSys.h"
#include "items/shop/GiftBoxSales.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/Offers.h"
#include "recharge/ui/GiftPages.h"
#include "recharge/ui/MembersGift.h"
#include "save/MPlayerPrefs.h"
#include "save/TutorialRecord.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "skins/shop/SkinCard.h"
#include "title/ui/CoverManager.h"

FIELDS(DealFailedPay, Component) { OPERATION(MissionOrders); }

// The names that the summary shows.
ENUM(AllItems, 钻石, 金币, 中级经验芯片, 高级经验芯片, 顶级经验芯片, 终级经验芯片, 六星进阶卷, 五星直升卷,
     能量核心, 火花水晶, 角色选择器, 羁绊之核, 万能碎片, S约仁卢玛隆, 等离子, 柯伦箱子, SS级角色奢华包,
     莫葛拉电弧礼包, 六星直升礼包, ss级角色经济包, 钻石月卡, 碎片月卡, 凯斯托警备队, 首充大礼包, 六十元礼包,
     一元礼包, 三元礼包, 六元礼包, 进阶礼包5星, 进阶礼包6星, 十二元礼包, 银河大怪兽礼包, 卢玛兄弟大礼包,
     伊森巴礼包, 福气值, IOS英雄畅游包, 一键十级);

namespace {

using enum AllItems;
using Offers::Goods;

/// What a charge point sells.
struct Order {
    Goods goods;
    Callback<> effect = {};   ///< runs before the goods are granted
    AllItems marker = Other;  ///< stands for the effect in the summary
};

Order Plain(AllItems item, int count) { return {{{item, count, 1}}}; }

Order DailyPack(int index, AllItems marker, Goods goods) {
    return {goods, [index] { SmallChargingManager::RecordPayOnPayFailed(index); }, marker};
}

Order MonthCard(int card, AllItems marker) {
    return {{{Diamond, MonthCardSystem::kPurchaseDiamonds[card], 1}},
            [card] { MonthCardSystem::SaveBuyMonthCard(card); },
            marker};
}

Order ValueBox(int index, AllItems marker) {
    return {{}, [index] { GiftBoxSales::BuyGift(index); }, marker};
}

Order FirstCharge() {
    using namespace Offers;
    if (RoleDataManager::Instance()->IsOwnRole(kYorren))
        return {{HeroOrFragments(kYorren, kSingleHeroQuality)}, {}, 首充大礼包};
    return {{}, [] { GrantHero(kYorren, kSingleHeroLevel, kSingleHeroQuality); }, 首充大礼包};
}

/// With a team of their own the player is past the choice of a first hero.
void GrantGuardTeam() {
    for (AllItems hero : Offers::kGuardTeam) Offers::GrantHero(hero, 1, Offers::kGuardTeamQuality);
    TutorialRecord::SetTutorial("FirstCG", 2);
    auto leader = RoleDataManager::Instance()->FindRoleInRolelist(IdOf(Offers::kGuardTeam[0]));
    UIGameManager::Instance()->ChangeToPlayList(0, leader, true);
}

Order Heroes(const Offers::HeroPack& pack) {
    return {{}, [pack] { Offers::GrantPack(pack); }, pack.offer};
}

void GrantIsembar() {
    Offers::GrantHero(Offers::kIsembar, Offers::kSingleHeroLevel, Offers::kSingleHeroQuality);
}

Order Catalogue(int chargeId) {
    // clang-format off
    switch (chargeId) {
        case 1: return DailyPack(0, 一元礼包, {{EnergyCore, 40, 1}, {SparkCrystal, 40, 1}, {MiddleChip, 40, 1}, {Gold, 40000, 1}});
        case 2: return DailyPack(1, 三元礼包, {{Plasma, 100, 1}, {UniversalFragment, 40, 1}, {SeniorChip, 20, 1}, {Gold, 100000, 1}});
        case 3: return Plain(Diamond, 96);
        case 4: return DailyPack(2, 六元礼包, {{Plasma, 1000, 1}, {HeroSelector, 20, 1}, {UltimateChip, 40, 1}});
        case 5: return FirstCharge();
        case 6: return Plain(Gold, 124800);
        case 7: return Plain(Gold, 189000);
        case 8: return {{}, GrantGuardTeam, 凯斯托警备队};
        case 9: return Plain(Diamond, 416);
        case 10: return MonthCard(MonthCardSystem::kDiamondCard, 钻石月卡);
        case 11: return Plain(Gold, 318000);
        case 12: return {Offers::GrowthPack(), {}, 六十元礼包};
        case 13: return Plain(Gold, 727600);
        case 14: return Plain(Diamond, 1200);
        case 15: return MonthCard(MonthCardSystem::kFragmentCard, 碎片月卡);
        case 16: return Plain(Diamond, 2176);
        case 17: return Plain(Diamond, 1408);
        case 18: return Plain(Gold, 1382400);
        case 19: return Plain(Diamond, 4096);
        case 20: return Plain(Diamond, 2688);
        case 21: return Plain(Diamond, 3682);
        case 22: return ValueBox(3, ss级角色经济包);
        case 23: return ValueBox(2, 六星直升礼包);
        case 24: return Plain(Diamond, 6232);
        case 25: return Plain(Diamond, 12416);
        case 26: return Plain(Diamond, 18816);
        case 27: return Plain(Diamond, 20736);
        case 28: return ValueBox(0, SS级角色奢华包);
        case 29: return ValueBox(1, 莫葛拉电弧礼包);
        case 30: return Plain(Diamond, 13440);
        case 32: return {Offers::AdvancePack(0), {}, 进阶礼包5星};
        case 33: return {Offers::AdvancePack(1), {}, 进阶礼包6星};
        case 34: return {{}, Offers::GrantDailyBox, 柯伦箱子};
        case 35: return DailyPack(3, 十二元礼包, {{Plasma, 2500, 1}, {HeroSelector, 60, 1}, {TieCore, 60, 1}});
        case 36: return {{}, [] { RoleDataManager::Instance()->RoleActivation(HeroIds::kQuorlen, 1, 1); }};
        case 37: return {{{Diamond, MembersGift::kPurchaseDiamonds, 1}}, MembersGift::SaveBuy};
        case 38: return {{{Diamond, 300, 1}}, SkinCard::SaveSkinMCard};
        case 39: return Heroes(Offers::MonsterPack());
        case 40: return Heroes(Offers::BrothersPack());
        case 41: return {{}, GrantIsembar, 伊森巴礼包};
        case 42: return {Offers::kLuckPack};
        case 43: return {IOSLegendMemberGift::TakeFirstGift(), IOSLegendMemberGift::SaveBuy, IOS英雄畅游包};
        case 44: return {{}, [] { Offers::GrantTenLevels(Offers::HeroOfTenLevels()); }, 一键十级};
        case 101: return ValueBox(9, Other);
        default: return {};
    }
    // clang-format on
}

/// One entry for each order. What can't be read is logged and costs no other order.
List<int> OrdersIn(const std::string& queue) {
    constexpr int kMostOrders = 1000;  // of one kind: more is a damaged count
    List<int> chargeIds;
    for (auto& part : Split(queue, '+')) {
        JsonValue report = JsonValue::Parse(part);
        if (!report.IsObject()) Log::Warning("a report of paid orders can't be read: " + part);
        for (auto& [key, value] : report.Members()) {
            int id = 0, count = 0;
            if (!ParseInt(key, id) || !ParseInt(value.Text(), count) || count > kMostOrders)
                Log::Warning("a paid order can't be read: " + key + " in " + part);
            else if (id > 0 && count > 0)
                chargeIds.insert(chargeIds.end(), static_cast<size_t>(count), id);
        }
    }
    return chargeIds;
}

void Book(int chargeId) {
    auto charge = LPaymentConfigManager::GetCharge(chargeId);
    const int yuan = charge ? ToInt(charge->money) : 0;
    VipTowerSys::OnPaySuccess(yuan);
    FestivalActivity_Charge::CheckPay(yuan);
    FestivalActivity_ConCharge::SaveChargeDayCount();
}

}  // namespace

/// A queue that was left at the last exit needs no new report.
void DealFailedPay::OnCreated() {
    if (!CoverManager::OnStart) CoverManager::OnStart = AnalyStrData;
}

void DealFailedPay::MissionOrders(std::string str) {
    MDebug::LogError("str" + str);
    const std::string queue = MPlayerPrefs::GetString(SAVE_MISSION_ORDERS);
    MPlayerPrefs::SetString(SAVE_MISSION_ORDERS, queue.empty() ? str : queue + "+" + str);
    Preferences::FlushAfterFrame();
    if (CoverManager::Instance()) {
        MDebug::Log("Cover存在");
        AnalyStrData();
    } else {
        MDebug::Log("Cover不存在");
        CoverManager::OnStart = AnalyStrData;
    }
}

void DealFailedPay::AnalyStrData() { UIGameManager::Instance()->StartRoutine(DeliverWhenReady()); }

/// A card begins on the server's day. The roster reads its records in its first frame, and would lose a hero
/// that came before; the other models read theirs when they are first asked.
Routine DealFailedPay::DeliverWhenReady() {
    co_await Until(
        [] { return TimeDataManager::isServerTime && !RoleDataManager::Instance()->RoleList.empty(); });
    Deliver();
}

/// The queue is deleted in the frame in which its goods come, so that one write of the save holds both.
void DealFailedPay::Deliver() {
    const std::string queue = MPlayerPrefs::GetString(SAVE_MISSION_ORDERS);
    if (queue.empty()) return MDebug::Log("str");
    MPlayerPrefs::DeleteKey(SAVE_MISSION_ORDERS);
    const List<int> chargeIds = OrdersIn(queue);
    if (chargeIds.empty()) return MDebug::Log("chargeIds");

    MDebug::Log("开始恢复物品");
    for (int chargeId : chargeIds) {
        Guard("delivering a late order", [&] { GiveGoodsByChargeID(chargeId); });
        Guard("booking a late order", [&] { Book(chargeId); });
    }
    Preferences::FlushAfterFrame();
    MDebug::Log("完成恢复物品");

    std::string tips = "补发未到账物品:\n";
    for (auto [item, count] : award)
        tips += EnumText(static_cast<AllItems>(item)) + "*" + NumberText(count) + "个,\n";
    Ask(tips);
}

void DealFailedPay::GiveGoodsByChargeID(int chargeId) {
    const Order order = Catalogue(chargeId);
    order.effect();
    if (order.marker != Other) Tally(order.marker, 1);
    for (auto& good : order.goods) {
        Offers::Grant({good});
        Tally(good.Type, good.Num);
        MDebug::Log("增加" + NumberText(chargeId) + "计费点的物品：" + EnumText(good.Type) + "*" +
                    NumberText(good.Num) + "个");
    }
}

void DealFailedPay::Tally(AnyItem item, int count) {
    auto entry = std::ranges::find(award, item.id, &std::pair<int, int>::first);
    if (entry == award.end())
        award.emplace_back(item.id, count);
    else
        entry->second += count;
}
