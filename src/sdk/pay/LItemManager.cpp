/*
 * Holds the configured items and routes changes of their count and level through one place.
 * LoadConfig must run first, since the other methods find items in the list it fills. A change is
 * written to the device and then announced by an event; SynchronizeItem skips the event.
 */
#include "sdk/pay/LItemManager.h"

#include "sdk/log/LGameEventDispatcher.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/SDKConfigFile.h"

LItemManager& LItemManager::Instance() {
    static LItemManager instance;
    return instance;
}

void LItemManager::LoadConfig() {
    for (const Shared<LItem>& item : SDKConfigFile::ReadItems("items")) {
        item->Init();
        auto same = std::find_if(itemMaps.begin(), itemMaps.end(),
                                 [&](auto& i) { return i->itemId == item->itemId; });
        if (same == itemMaps.end()) {
            itemMaps.push_back(item);
            continue;
        }
        // A repeated id replaces the earlier item in its slot, so ids stay unique and the order is
        // kept.
        LLog::w("存在相同的物品信息 : " + std::to_string(item->itemId));
        *same = item;
    }
}

Shared<LItem> LItemManager::GetItem(int itemId) const {
    for (auto& item : itemMaps)
        if (item->itemId == itemId) return item;
    return nullptr;
}

bool LItemManager::DealChangeItem(int itemId, int nums, const Shared<LogData>& logData) {
    Shared<LItem> item = GetItem(itemId);
    if (!item) {
        LLog::e("没有找到 " + std::to_string(itemId) + " 的物品信息");
        return false;
    }
    // The sum is made in 64 bits so that it cannot wrap. Holding 5, a change of -7 gives -2 and is
    // refused with nothing altered; a gain beyond INT32_MAX is capped there.
    int64_t count = int64_t{item->Count()} + nums;
    if (nums < 0 && count < 0) return false;
    item->SetCount(static_cast<int>(std::min<int64_t>(count, INT32_MAX)));
    item->Save();
    // One event object serves every change, so its values last only until the next one. It goes
    // out after Save, when the item already shows its new count.
    mItemCountChangeEvent.itemId = itemId;
    mItemCountChangeEvent.nums = nums;
    mItemCountChangeEvent.mLogData = logData;
    LGameEventDispatcher::dispatcherEvent(nullptr, &mItemCountChangeEvent);
    return true;
}

bool LItemManager::UseItem(int itemId, int num, const Shared<LogData>& logData) {
    // A missing reason is only logged for these two items; the spend still goes ahead.
    if ((itemId == 1 || itemId == 2) && !logData) LLog::e("金币/钻石的消耗需要附加物品消耗原因");
    return DealChangeItem(itemId, -num, logData);
}

void LItemManager::UpgradeItem(int itemId, int upgradeLevel) {
    Shared<LItem> item = GetItem(itemId);
    if (!item) return;
    // The argument is the number of levels to add, not the level to reach: level 3 with 2 becomes
    // 5.
    item->SetLevel(item->Level() + upgradeLevel);
    item->Save();
    mItemUpgradeEvent.itemId = itemId;
    LGameEventDispatcher::dispatcherEvent(nullptr, &mItemUpgradeEvent);
}

void LItemManager::SynchronizeItem(int itemId, int count, int level) {
    Shared<LItem> item = GetItem(itemId);
    if (!item) return;
    item->SetCount(count);
    item->SetLevel(level);
    item->Save();
}

std::string LItemManager::GetItemDataString() const {
    std::string text;
    for (auto& item : itemMaps)
        if (item->Count() >= 1)
            text += std::to_string(item->itemId) + "_" + std::to_string(item->Count()) + "_" +
                    std::to_string(item->Level()) + ",";
    return text;
}
