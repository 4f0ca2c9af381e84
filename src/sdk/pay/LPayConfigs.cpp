/*
 * Turns the text rows of the payment table into offers, and pays out and describes those offers.
 * LPayConfigItem::Init splits an item's rows, ReadOffer fills one offer from each, and the result
 * is sorted for lookup. The reward text stays unparsed in the offer until GiveReward asks
 * GetRewards for it. Charges must be loaded before Init, because an offer copies its yuan price
 * from them.
 */
#include "sdk/pay/LPayConfigs.h"

#include "sdk/LPlayerUtils.h"
#include "sdk/LTolvane.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LPaymentConfigManager.h"

ENUM(DealPayReason, 升级, 购买, 一键满级);

FIELDS(LChargeItem) {
    FIELD(cId);
    FIELD(money);
    FIELD(desc);
    FIELD(isGift);
    FIELD(param);
    FIELD(skipMonth);
}
FIELDS(LPayConfigItem) {
    FIELD(itemId);
    FIELD(content);
}

Shared<LPayRewardInfo> LPayRewardInfo::Parse(const std::string& text) {
    if (text.empty()) return nullptr;
    auto info = MakeShared<LPayRewardInfo>();
    List<std::string> fields = Split(text, '$');
    // Pads a short text so that the reads up to fields[4] stay in range: "1$3$10" leaves key and
    // value empty.
    fields.resize(5);
    ParseInt(fields[0], info->type);
    ParseInt(fields[1], info->itemId);
    ParseInt(fields[2], info->count);
    info->key = fields[3];
    info->value = fields[4];
    return info;
}

int LPayItem::CompareTo(const LPayItem& other) const {
    if (isBuy != other.isBuy) return isBuy < other.isBuy ? -1 : 1;
    return count == other.count ? 0 : count < other.count ? -1 : 1;
}

List<LPayRewardInfo> LPayItem::GetRewards() const {
    List<LPayRewardInfo> rewards;
    // Empty pieces parse to none and are dropped, so an offer without rewards gives an empty list.
    for (const std::string& text : Split(giveReward, '*'))
        if (auto reward = LPayRewardInfo::Parse(text)) rewards.push_back(*reward);
    return rewards;
}

// Item rewards go to the SDK's store and, when the game's interface is there, to the game as well.
// For "1$3$10*2$3$1" both gain ten of item 3 and then raise it by one level.
void LPayItem::GiveReward() const {
    Ref<LTolvane> sdk = LTolvane::Instance();
    Shared<KXSDKInf> game = sdk ? sdk->Inf() : nullptr;
    for (const LPayRewardInfo& reward : GetRewards()) {
        Guard("reward of a purchase", [&] {
            switch (static_cast<LPayRewardType>(reward.type)) {
                case LPayRewardType::AddItem:
                    // No log record is passed, since this is a gain and not a spend.
                    LItemManager::Instance().DealChangeItem(reward.itemId, reward.count, nullptr);
                    if (game) game->ChangeItemCount(reward.itemId, reward.count, true);
                    break;
                case LPayRewardType::UpgradeItem:
                    LItemManager::Instance().UpgradeItem(reward.itemId, reward.count);
                    if (game) game->UpgradeItem(reward.itemId, reward.count, true);
                    break;
                case LPayRewardType::SaveValue:
                    LPlayerUtils::Save(reward.key, reward.value);
                    break;
            }
        });
    }
}

std::string LPayItem::ToString() const {
    std::string price;
    if (priceInCoin > 0) price += std::to_string(priceInCoin) + "金币";
    if (priceInDiamond > 0) price += std::to_string(priceInDiamond) + "钻石";
    for (auto& fragment : priceInFragments) {
        // A fragment read from the table has no name of its own, so the store's item supplies it.
        Shared<LItem> item = LItemManager::Instance().GetItem(fragment->itemId);
        price += "材料：" + (item ? item->name : fragment->name) + " * " + std::to_string(fragment->Count()) +
                 "；";
    }
    if (chargeId > 0) price += "￥" + NumberText(priceInRMB) + "(计费点" + std::to_string(chargeId) + ")";
    // With no price part at all the offer reads as free. A purchase of 1 for 100 coins becomes "购买
    // 1个需要100金币".
    price = price.empty() ? "免费" : "需要" + price;
    switch (static_cast<DealPayReason>(isBuy)) {
        case DealPayReason::Buy:
            return "购买 " + std::to_string(count) + "个" + price;
        case DealPayReason::Upgrade:
            return "升级 " + std::to_string(count) + "级" + price;
        default:
            return "一键满级" + price;
    }
}

namespace {

/// Reads the fields in order and stops at the first that is missing or no number.
void ReadOffer(const std::string& row, LPayItem& offer) {
    // The row "1_10_0_20_3*2#4*1_0_0_5_1$2$10_7" sells 10 for 20 diamonds, two of item 3 and one
    // of item 4, at charge point 5, with reward "1$2$10" and offer id 7. Field 5 is not read.
    List<std::string> fields = Split(row, '_');
    auto read = [&](size_t index, int& value) {
        return index < fields.size() && ParseInt(fields[index], value);
    };
    // Values go straight into the offer, so the fields read before a stop are kept.
    if (!read(0, offer.isBuy) || !read(1, offer.count) || !read(2, offer.priceInCoin) ||
        !read(3, offer.priceInDiamond) || fields.size() < 5)
        return;
    for (const std::string& piece : Split(fields[4], '#')) {
        List<std::string> fragment = Split(piece, '*');
        // A piece without "*" is skipped, which also covers an empty fragment field. A piece with
        // an unreadable number ends the whole row instead.
        if (fragment.size() < 2) continue;
        auto item = MakeShared<LItem>();
        int count;
        if (!ParseInt(fragment[0], item->itemId) || !ParseInt(fragment[1], count)) return;
        item->SetCount(count);
        offer.priceInFragments.push_back(item);
    }
    if (!read(6, offer.priceInLess) || !read(7, offer.chargeId)) return;
    // An unknown charge point leaves the price at -1.
    if (offer.chargeId >= 1)
        if (auto charge = LPaymentConfigManager::GetCharge(offer.chargeId)) offer.priceInRMB = charge->money;
    if (fields.size() < 9) return;
    offer.giveReward = fields[8];
    // A row without this field keeps the id -2 and an unreadable one gets 0; neither enters the
    // index of offers by id, which takes ids above 0.
    if (fields.size() > 9 && !ParseInt(fields[9], offer.id)) offer.id = 0;
}

}  // namespace

void LPayConfigItem::Init() {
    datas.clear();
    if (content.empty()) return;
    for (const std::string& row : Split(content, '|')) {
        // The offer is added before it is read, so a broken row still yields an entry, with
        // defaults for whatever was not reached.
        datas.push_back(MakeShared<LPayItem>());
        ReadOffer(row, *datas.back());
    }
    // LPaymentConfigManager::GetPayConfigItem relies on rising counts within a kind. Being stable,
    // the sort keeps equal offers in row order.
    std::stable_sort(datas.begin(), datas.end(), [](auto& a, auto& b) { return a->CompareTo(*b) < 0; });
}
