#include "recharge/DealFailedPay.h"

#include "data/base/JsonValue.h"
#include "engine/storage/Preferences.h"
#include "events/festival/ChargeRebates.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "recharge/LateLevels.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "shell/TimeDataManager.h"
#include "shell/TitleScreen.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(DealFailedPay, Component) { OPERATION(MissionOrders); }

// The names that the summary shows as given. All others come from the tables.
ENUM(AllItems, 钻石, 金币, 中级经验芯片, 高级经验芯片, 顶级经验芯片, 终级经验芯片, 六星进阶卷, 五星直升卷,
     能量核心, 火花水晶, 角色选择器, 羁绊之核, 万能碎片, S约仁卢玛隆, 等离子, 柯伦箱子, SS级角色奢华包,
     莫葛拉电弧礼包, 六星直升礼包, ss级角色经济包, 钻石月卡, 碎片月卡, 凯斯托警备队, 首充大礼包, 六十元礼包,
     一元礼包, 三元礼包, 六元礼包, 进阶礼包5星, 进阶礼包6星, 十二元礼包, 银河大怪兽礼包, 卢玛兄弟大礼包,
     伊森巴礼包, 福气值, IOS英雄畅游包, 一键十级);

namespace {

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

constexpr AnyItem kSmallPack = 7010;

/// Of an offer that has a line of its own in the summary.
bool HasName(AllItems offer) {
    using enum AllItems;
    static constexpr Array kWithoutLine{Other,      Diamond,       Gold,    UnlockQuorlen,
                                        MemberPack, SkinMonthCard, LuckPack};
    return !kWithoutLine.Contains(offer) && AnyItem(offer) != kSmallPack;
}

/// Boxes, and packs of several heroes.
bool IsToldByName(const Deal& order) {
    return ItemRange::GiftBoxes.Has(order.offer) || AnyItem(order.offer) == kSmallPack ||
           order.offer == AllItems::DailyBox ||
           (order.goods.Count() > 1 && ItemRange::Heroes.Has(order.goods[0].Type));
}

void Book(int chargeId) {
    auto charge = LPaymentConfigManager::GetCharge(chargeId);
    const int yuan = charge ? ToInt(charge->money) : 0;
    VipTowerSys::OnPaySuccess(yuan);
    ChargeRebates::CheckPay(yuan);
    ChargeDays::SaveChargeDayCount();
}

}  // namespace

/// A queue that was left at the last exit needs no new report.
void DealFailedPay::OnCreated() {
    if (!TitleScreen::OnStart) TitleScreen::OnStart = AnalyStrData;
}

void DealFailedPay::MissionOrders(std::string str) {
    MDebug::LogError("str" + str);
    const std::string queue = MPlayerPrefs::GetString(SAVE_MISSION_ORDERS);
    MPlayerPrefs::SetString(SAVE_MISSION_ORDERS, queue.empty() ? str : queue + "+" + str);
    Preferences::FlushAfterFrame();
    if (TitleScreen::IsThere()) {
        MDebug::Log("Cover存在");
        AnalyStrData();
    } else {
        MDebug::Log("Cover不存在");
        TitleScreen::OnStart = AnalyStrData;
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
    if (queue.empty()) {
        LateLevels::Settle();  // what the last run has asked
        return MDebug::Log("str");
    }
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
    for (auto [item, count] : award) tips += NameOf(item) + "*" + NumberText(count) + "个,\n";
    Inform(tips, LateLevels::Settle);  // it takes the place of a question
}

void DealFailedPay::GiveGoodsByChargeID(int chargeId) {
    const Deal order = Offers::OfCharge(chargeId);
    const List<GoodsInfo> goods = Deals::Deliver(order);
    if (HasName(order.offer)) Tally(order.offer, 1);
    if (IsToldByName(order)) return;
    for (auto& good : goods) {
        if (ItemRange::Heroes.Has(good.Type)) continue;
        Tally(good.Type, good.Num);
        MDebug::Log("增加" + NumberText(chargeId) + "计费点的物品：" + EnumText(good.Type) + "*" +
                    NumberText(good.Num) + "个");
    }
}

std::string DealFailedPay::NameOf(int item) {
    const std::string given = EnumText(static_cast<AllItems>(item));
    if (int number = 0; !ParseInt(given, number)) return given;
    const auto offer = LPaymentConfigManager::GetPayConfigItem(item, 1, DealPayReason::Buy, false);
    const auto charge = offer ? LPaymentConfigManager::GetCharge(offer->chargeId) : nullptr;
    return charge ? charge->desc : UIGameManager::GetItmeName(item);
}

void DealFailedPay::Tally(AnyItem item, int count) {
    auto entry = std::ranges::find(award, item.id, &std::pair<int, int>::first);
    if (entry == award.end())
        award.emplace_back(item.id, count);
    else
        entry->second += count;
}
