#include "items/ItemsManager.h"

#include <climits>

#include "engine/storage/Preferences.h"
#include "hub/ui/ConsumeAndSettingManager.h"
#include "items/EnumOfItems.h"
#include "net/SendData.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/log/LogManager.h"
#include "shell/GameManager.h"
#include "shell/ui/TipsWindow.h"

FIELDS(ItemsManager, Component) {}

static constexpr const char *SAVE_CURRENCY_DATA = "curr", *SAVE_CONSUME_COUNT = "ds63a5g354co",
                            *RECORD_TODAY_CONSUME = "tcd";

// Class-wide: the values outlive the object, which goes with its scene.
static Ref<ItemsManager> self;
static std::map<int, int> ItemsDic;
static int64_t consumeCoin = 0;
static int consumeDia = 0, consumePlasma = 0, consumeHonorCurrency = 0, totalDiamond = -1;
constexpr int kPlasma = 2032;
static const int kCurrencies[] = {1, 2, 3, 21};
static bool IsCurrency(int id) {
    return std::find(std::begin(kCurrencies), std::end(kCurrencies), id) != std::end(kCurrencies);
}

Ref<ItemsManager> ItemsManager::Instances() {
    if (!self) Object::Make("ItemsManager")->Add<ItemsManager>();
    return self;
}

void ItemsManager::OnCreated() {
    self = this;
    ResetData();
}

void ItemsManager::ResetData() {
    std::string text = MPlayerPrefs::GetString(SAVE_CURRENCY_DATA);
    const char* const names[] = {"Diamond", "Gold", "Energy", "HonorCurrency"};
    const int defaults[] = {0, 1000, 100, 0};
    auto parts = Split(text, '_');
    for (size_t i = 0; i < 4; i++) {
        int& value = ItemsDic[kCurrencies[i]] = defaults[i];
        if (text.empty())
            value = SaveDataManager::ReadData<int>(names[i], defaults[i]);
        else if (i < parts.size())
            ParseInt(parts[i], value);
    }
    if (!text.empty()) return;
    for (const char* name : names) Preferences::Delete(name);
    SaveCurrency();
}

void ItemsManager::SaveCurrency() {
    List<std::string> values;
    for (int id : kCurrencies) values.push_back(std::to_string(ItemsDic[id]));
    MPlayerPrefs::SetString(SAVE_CURRENCY_DATA, Join(values, "_"));
}

int ItemsManager::GetItems(int itemID) {
    if (IsCurrency(itemID)) return ItemsDic[itemID];
    UNBUILT("ItemsManager.GetItems");
    return 0;
}

int ItemsManager::AddItems(int itemID, int Num, OUTPUTTYPE type) {
    if (!IsCurrency(itemID)) {
        UNBUILT("ItemsManager.AddItems");
        return 0;
    }
    int& count = ItemsDic[itemID];
    count = static_cast<int>(std::min<int64_t>(int64_t{count} + Num, INT_MAX));
    SaveCurrency();
    if (auto bar = ConsumeAndSettingManager::Instance()) bar->UpdateAll();
    if (Num < 1) {
        SaveConsumeData(itemID, -Num);
        SendData::SendDatas(5);
    } else if (type != OUTPUTTYPE::不发送) {
        LogManager::SendOutputGoods(type, itemID, Num);
    }
    if (itemID == 1) {
        UNBUILT("SendRankInfo.SendRankData");
        if (Num < 0) {
            totalDiamond -= Num;
            MPlayerPrefs::SetInt(RECORD_TODAY_CONSUME, totalDiamond);
        }
    }
    onAddItems();
    return ItemsDic[itemID];
}

int ItemsManager::SetItems(Items item, int Num) { return AddItems(item, Num - GetItems(item)); }

// ---- Spending

void ItemsManager::SaveConsumeData(int id, int count) {
    if (totalDiamond < 0) ReadData();  // else the record would start again at 0
    if (id == 1) consumeDia += count;
    if (id == 2) consumeCoin += count;
    if (id == kPlasma) consumePlasma += count;
    if (id == 21) consumeHonorCurrency += count;
    MPlayerPrefs::SetString(SAVE_CONSUME_COUNT, NumberText(consumeCoin) + "_" + NumberText(consumeDia) + "_" +
                                                    NumberText(consumePlasma) + "_" +
                                                    NumberText(consumeHonorCurrency));
}

void ItemsManager::ReadData() {
    totalDiamond = MPlayerPrefs::GetInt(RECORD_TODAY_CONSUME, 0);
    std::string text = MPlayerPrefs::GetString(SAVE_CONSUME_COUNT);
    if (text.empty()) return;
    bool old = text.find('_') == std::string::npos;
    auto parts = Split(text, old ? '-' : '_');
    if (old && parts.size() == 5) parts.erase(parts.begin());
    if (parts.size() < 4) return;
    ParseInt64(parts[0], consumeCoin);
    ParseInt(parts[1], consumeDia);
    ParseInt(parts[2], consumePlasma);
    ParseInt(parts[3], consumeHonorCurrency);
}

int ItemsManager::GetTodayConsumeDiamond() { return totalDiamond; }
void ItemsManager::ClearData() {
    totalDiamond = 0;
    MPlayerPrefs::SetInt(RECORD_TODAY_CONSUME, 0);
}

bool ItemsManager::Pay(Items item, int Num, const Call& PaySuccess, const Call& PayFail, const char* shortage,
                       int Type, int forItemID, int Level) {
    int id = static_cast<int>(item);
    Num = std::abs(Num);
    if (GetItems(id) < Num) {
        if (PayFail) {
            PayFail();
            return false;
        }
        std::string text = EnumOfItems::GetItemsType(id, ItemType::Icon) + shortage +
                           (id == 21 || id == 26 ? "get" : "purchase") + "？";
        TipsWindow::Instance()->CreatPopWindow(
            text, [this, id] { JudgePanel(id); }, {}, true);
        return false;
    }
    AddItems(id, -Num);
    if (PaySuccess) PaySuccess();
    LogManager::SendConsumeLog(id, forItemID, static_cast<LPayReason>(Type), Num, Level);
    return true;
}

bool ItemsManager::UseItem(Items item, int Num, Call PaySuccess, Call PayFail, bool) {
    return Pay(item, Num, PaySuccess, PayFail, " Insufficient quantity, \ngo to go", 1, 0, 1);
}
bool ItemsManager::UseItem(Items item, int Num, Call PaySuccess, Call PayFail, int Type, int forItemID,
                           int Level, bool) {
    return Pay(item, Num, PaySuccess, PayFail, "Insufficient quantity, \ngo to go", Type, forItemID, Level);
}
void ItemsManager::JudgePanel(int) { UNBUILT("ItemsManager.JudgePanel"); }
