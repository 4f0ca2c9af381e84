// The SDK's item store: counts and levels that are kept on the device.
#pragma once
#include "sdk/log/LGameEvent.h"
#include "sdk/pay/LItem.h"
#include "shell/base/Prelude.h"

class LItemManager {
public:
    static LItemManager& Instance();

    /// Reads the items from the configuration "items".
    void LoadConfig();
    /// None for an id that the store does not hold.
    Shared<LItem> GetItem(int itemId) const;
    /// False when there is no such item or too few of it.
    bool DealChangeItem(int itemId, int nums, const Shared<LogData>& logData);
    bool UseItem(int itemId, int num, const Shared<LogData>& logData);
    void UpgradeItem(int itemId, int upgradeLevel);
    /// Sets both outright; raises no event.
    void SynchronizeItem(int itemId, int count, int level);
    /// id "_" count "_" level "," for each owned item.
    std::string GetItemDataString() const;

    /// In the configuration's order.
    List<Shared<LItem>> itemMaps;

private:
    LItemCountChangeEvent mItemCountChangeEvent{-1, -1, nullptr};
    LItemUpgradeEvent mItemUpgradeEvent{-1};
};
