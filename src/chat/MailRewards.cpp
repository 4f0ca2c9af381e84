// Reads what a mail brings.
#include "chat/MailSystem.h"
#include "data/base/JsonValue.h"
#include "heroes/RoleDataManager.h"
#include "items/GoodsInfo.h"
#include "items/SentGoods.h"
#include "items/VipTowerSys.h"
#include "recharge/DealFailedPay.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "shell/base/MDebug.h"

namespace {

// What is granted one at a time must not hold the game up.
constexpr size_t kMostEntries = 100;
// Counts all charge points of one mail together, repeats included.
constexpr int kMostOrders = 100;

constexpr int kFirstCharge = 5, kFirstChargeHero = 5010, kFirstChargeFragments = 30;
constexpr int kFirstTwin = 112, kLastTwin = 130, kTwinOffset = 100;  // these show what 12 to 30 show

struct Shown {
    List<std::pair<AnyItem, int>> goods;
    std::optional<AnyItem> award{};
};

/// Only for the windows: DealFailedPay has what is really delivered.
const std::map<int, Shown>& Catalogue() {
    using enum AllItems;
    // Built on the first call and then shared, so a row is copied before it is changed. A charge
    // point without a row shows nothing, even if Orders accepts it.
    static const std::map<int, Shown> catalogue{
        {1, {{{EnergyCore, 40}, {SparkCrystal, 40}, {MiddleChip, 40}, {Gold, 40000}}}},
        {2, {{{Plasma, 100}, {UniversalFragment, 40}, {SeniorChip, 20}, {Gold, 100000}}}},
        {3, {{{Diamond, 96}}}},
        {4, {{{Plasma, 1000}, {HeroSelector, 20}, {UltimateChip, 40}}}},
        {kFirstCharge, {{}, FirstChargePack}},
        {6, {{{Gold, 124800}}}},
        {7, {{{Gold, 189000}}}},
        {8, {{}, GuardTeamPack}},
        {9, {{{Diamond, 416}}}},
        {10, {{}, DiamondMonthCard}},
        {11, {{{Gold, 318000}}}},
        {12, {{{TopChip, 200}, {UltimateChip, 200}, {EnergyCore, 200}, {SparkCrystal, 200}}}},
        {13, {{{Gold, 727600}}}},
        {14, {{{Diamond, 1200}}}},
        {15, {{}, FragmentMonthCard}},
        {16, {{{Diamond, 2176}}}},
        {17, {{{Diamond, 1408}}}},
        {18, {{{Gold, 1382400}}}},
        {19, {{{Diamond, 4096}}}},
        {20, {{{Diamond, 2688}}}},
        {21, {{{Diamond, 3682}}}},
        {22, {{}, HeroEconomyPack}},
        {23, {{}, SixStarPack}},
        {24, {{{Diamond, 6232}}}},
        {25, {{{Diamond, 12416}}}},
        {26, {{{Diamond, 18816}}}},
        {27, {{{Diamond, 20736}}}},
        {28, {{}, HeroLuxuryPack}},
        {29, {{}, MorgrathPack}},
        {30, {{{Diamond, 13440}}}},
        {32, {{{FiveStarDirectRise, 1}, {Gold, 300000}}}},
        {33, {{{SixStarScroll, 1}, {UltimateChip, 80}}}},
        {34, {{}, DailyBox}},
        {35, {{{Plasma, 2500}, {HeroSelector, 60}, {TieCore, 60}}}},
        {37, {{{Diamond, 300}}}},
        {38, {{{Diamond, 300}}}},
        {101, {{{Gold, 10000}, {SmallRestorer, 1}}}},
    };
    return catalogue;
}

/// Each charge point as often as it was ordered. `wrong`: how many entries were left out.
List<int> Orders(const std::string& text, int* wrong = nullptr) {
    // A member named 3 with the value 2 puts charge point 3 into this list twice.
    List<int> orders;
    for (auto& [name, value] : JsonValue::Parse(text)["data"].Members()) {
        int chargeId = 0;
        const int count = value.Int();
        // A count is taken whole or not at all: with 95 orders collected, 5 more pass and 6 are
        // left out. Subtracting from the limit, instead of adding to the count, can't overflow on
        // a huge count.
        if (ParseInt(name, chargeId) && LPaymentConfigManager::GetCharge(chargeId) && count > 0 &&
            count <= kMostOrders - orders.Count())
            orders.insert(orders.end(), static_cast<size_t>(count), chargeId);
        else if (wrong)
            ++*wrong;
    }
    return orders;
}

}  // namespace

bool MailSystem::CanBeGranted(const MailInfo& mail) {
    if (mail.mailType == MAIL_TYPE::LostOrder) {
        int wrong = 0;
        // A claimed mail gets deleted, so an entry that was left out would be lost. One such entry
        // therefore refuses the whole mail, and so does a mail without orders.
        return !Orders(mail.mailValue, &wrong).empty() && wrong == 0;
    }
    if (mail.mailType != MAIL_TYPE::Reward) return true;
    const JsonValue goods = JsonValue::Parse(mail.mailValue)["data"];
    const auto entries = AnalyMailValue(mail.mailValue);
    // A later version of the game may know more goods.
    return goods.IsList() && goods.Items().size() == entries.size() &&
           std::ranges::none_of(entries,
                                [](auto& entry) { return GoodsInfo(entry[1], 1, 1).TypeName().empty(); });
}

List<List<int>> MailSystem::AnalyMailValue(const std::string& value) {
    List<List<int>> entries;
    for (const JsonValue& item : JsonValue::Parse(value)["data"].Items()) {
        List<int> numbers;
        bool well = true;
        // The text 2_15_300 becomes kind 2, item 15 and count 300. One part that is no number
        // discards the entry.
        for (const std::string& part : Split(item.Text(), '_'))
            well &= ParseInt(part, numbers.emplace_back());
        if (!well || numbers.Count() < 3) continue;
        const int id = numbers[1], count = numbers[2];
        // Goods outside the counted range are granted piece by piece, hence the limit on their
        // number; counted goods have no upper limit here.
        if (id > 0 && count > 0 && (ItemRange::IsCounted(id) || count <= SentGoods::kMostPieces))
            entries.push_back(numbers);
        if (entries.size() == kMostEntries) break;
    }
    return entries;
}

List<List<int>> MailSystem::AnalyStrData(const std::string& str, bool addAward) {
    // Both lists are shared between calls and belong together by index. They are cleared because
    // ShowGoodsByChargeID only appends.
    goodsId.clear();
    goodsNum.clear();
    const List<int> orders = Orders(str);
    if (orders.empty()) MDebug::LogError(str.empty() ? "str" : "chargeIds");
    for (int chargeId : orders) {
        if (!addAward) {
            ShowGoodsByChargeID(chargeId);
            continue;
        }
        // Nothing here remembers earlier calls: a second call with addAward delivers the orders
        // again and reports their prices to VipTowerSys again.
        DealFailedPay::GiveGoodsByChargeID(chargeId);
        const Shared<LChargeItem> charge = LPaymentConfigManager::GetCharge(chargeId);
        VipTowerSys::OnPaySuccess(charge ? ToInt(charge->money) : 0);
    }
    List<List<int>> pairs;
    for (int i = 0; i < goodsId.Count(); i++) pairs.push_back({goodsId[i], goodsNum[i]});
    return pairs;
}

void MailSystem::ShowGoodsByChargeID(int chargeId) {
    // 112 becomes 12 and 130 becomes 30; 111 and 131 stay as they are and find no row.
    if (chargeId >= kFirstTwin && chargeId <= kLastTwin) chargeId -= kTwinOffset;
    const auto row = Catalogue().find(chargeId);
    if (row == Catalogue().end()) return;
    Shown shown = row->second;
    // The first charge shows a pack. When its hero is already owned, 30 pieces under the hero's id
    // are shown instead; the new value has no award, so MailSystem::award isn't touched.
    if (chargeId == kFirstCharge && RoleDataManager::Instance()->IsOwnRole(kFirstChargeHero))
        shown = {{{kFirstChargeHero, kFirstChargeFragments}}};
    for (auto [item, count] : shown.goods) {
        goodsId.push_back(item.id);
        goodsNum.push_back(count);
    }
    // With several orders the last award wins; an order that has only goods leaves the earlier one
    // in place.
    if (shown.award) award = static_cast<AllItems>(shown.award->id);
}
