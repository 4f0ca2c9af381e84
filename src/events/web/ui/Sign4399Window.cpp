#include "events/web/ui/Sign4399Window.h"

#include <optional>

#include "data/base/JsonValue.h"
#include "engine/ui/Controls.h"
#include "items/EnumOfItems.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(Sign4399Window, BasePanel<Sign4399Window>) {
    FIELD(inputField);
    FIELD(scrollRect);
    FIELD(width);
    OPERATION(BtnOfUseCdKey);
    OPERATION(BtnOfSlider);
    OPERATION(BtnOfExit);
}

namespace {

constexpr int kUnlockAllKind = 3;
constexpr int kFirstShopGift = 7001, kLastShopGift = 7009;

/// The wording of an entry "kind_id_count"; none when it is no such entry.
std::optional<std::string> AnalysisString(const std::string& str, bool& haveShopGift) {
    List<std::string> fields = Split(str, '_');
    int kind = 0, id = 0, count = 0;
    if (fields.Count() < 3 || !ParseInt(fields[0], kind) || !ParseInt(fields[1], id) ||
        !ParseInt(fields[2], count))
        return std::nullopt;
    if (id >= kFirstShopGift && id <= kLastShopGift) haveShopGift = true;
    const auto item = static_cast<AllItems>(id);
    if (item == AllItems::解锁全部关卡 || item == AllItems::解锁全部精英关卡 || kind == kUnlockAllKind)
        return "解锁全部关卡 ";
    if (item >= AllItems::VIP1 && item <= AllItems::VIP12)
        return "强制至尊 " + NumberText(id - IdOf(AllItems::VIP1) + 1);
    if (item == AllItems::PlayerExp) return "增加玩家经验" + NumberText(count);
    if (item == AllItems::删除邮件存档) return "删除本地邮件";
    return EnumOfItems::GetItemsType(id, ItemType::Name) + "*" + NumberText(count) + "个 ";
}

std::optional<std::string> Report(const std::string& reply) {
    const JsonValue entries = JsonValue::Parse(reply)["data"];
    if (!entries.IsList()) return std::nullopt;
    std::string Tip;
    bool haveShopGift = false;
    for (const JsonValue& entry : entries.Items()) {
        MDebug::Log(entry.Text());
        std::optional<std::string> words = AnalysisString(entry.Text(), haveShopGift);
        if (!words) return std::nullopt;
        Tip += *words;
    }
    return haveShopGift ? Tip + "\n商城礼包物品自动发放" : Tip;
}

}  // namespace

void Sign4399Window::BtnOfUseCdKey() {
    if (std::exchange(isSendCDKeyData, true)) return;
    LTolvane::Instance()->GetCDKeyData(
        inputField->Text(),
        Weak(this, [this](bool ok, const std::string& data) { AnalysisCDKey(ok, data); }));
}

void Sign4399Window::AnalysisCDKey(bool isSuccess, const std::string& Data) {
    isSendCDKeyData = false;
    std::optional<std::string> report = isSuccess ? Report(Data) : std::nullopt;
    UIGameManager::CreatTips(report.value_or("The redemption code is incorrect or has expired!"));
}

void Sign4399Window::BtnOfSlider(bool right) {
    Ref<Object> content = scrollRect->content;
    content->SetLocalPosition(content->LocalPosition() + Vec3{right ? -width : width, 0, 0});
}
