/*
 * Turns the reply to a redeem code into one text for the player. The "data" list is walked entry
 * by entry; each entry is split into its numbers and worded by id or kind, and the pieces are
 * joined in order. A closing line is added when a shop gift was among them.
 */
#include "items/RedeemReport.h"

#include "data/base/JsonValue.h"
#include "items/EnumOfItems.h"
#include "items/SentGoods.h"
#include "shell/base/MDebug.h"

namespace {

constexpr int kUnlockAllKind = 3;
constexpr int kFirstShopGift = 7001, kLastShopGift = 7009;

std::optional<std::string> AnalysisString(const std::string& entry, RedeemWindow window, bool& hasShopGift) {
    const List<std::string> fields = Split(entry, '_');
    int kind = 0, id = 0, count = 0;
    if (fields.Count() < 3 || !ParseInt(fields[0], kind) || !ParseInt(fields[1], id) ||
        !ParseInt(fields[2], count))
        return std::nullopt;
    if (id >= kFirstShopGift && id <= kLastShopGift) hasShopGift = true;
    const auto item = static_cast<AllItems>(id);
    const bool title = window == RedeemWindow::Title;
    if (item == AllItems::AllStages || item == AllItems::AllEliteStages || kind == kUnlockAllKind)
        return "解锁全部关卡 ";
    // The id of VIP1 gives level 1, and the id after it gives 2.
    if (item >= AllItems::VIP1 && item <= AllItems::VIP12)
        return (title ? "强制VIP " : "强制至尊 ") + NumberText(id - IdOf(AllItems::VIP1) + 1);
    if (item == AllItems::PlayerExp) return "增加玩家经验" + NumberText(count);
    if (item == AllItems::MailDeletion) return "删除本地邮件";
    if (item == AllItems::CardDeletion && title) return "删除卡牌";
    // Extracting uses a replacement up, so an entry that occurs twice takes a separate one each
    // time, as long as there are any.
    if (auto other = SentGoods::instead.extract(entry)) {
        id = other.mapped().Id();
        count = other.mapped().Num;
    }
    return EnumOfItems::GetItemsType(id, ItemType::Name) + "*" + NumberText(count) + "个 ";
}

}  // namespace

std::optional<std::string> RedeemReport(const std::string& reply, RedeemWindow window) {
    const JsonValue entries = JsonValue::Parse(reply)["data"];
    if (!entries.IsList()) return std::nullopt;
    std::string Tip;
    bool hasShopGift = false;
    for (const JsonValue& entry : entries.Items()) {
        MDebug::Log(entry.Text());
        const std::optional<std::string> words = AnalysisString(entry.Text(), window, hasShopGift);
        // One unreadable entry drops the whole text, not just its own part.
        if (!words) return std::nullopt;
        Tip += *words;
    }
    return hasShopGift ? Tip + "\n商城礼包物品自动发放" : Tip;
}
