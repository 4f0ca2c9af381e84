// The analytics record that every purchase and spend carries.
#pragma once
#include "shell/base/Prelude.h"

/// What a spend is for.
enum class LPayReason { 购买物品 = 1, 升级物品 = 4, BuyItem = 购买物品, UpgradeItem = 升级物品 };

struct LogData {
    int pageName = 0;
    int type = 0;  ///< an LPayReason
    int forItemId = 0;
    int itemCount = 0;

    /// `pageName` below 1 stands for the page on top.
    static Shared<LogData> Get(LPayReason type, int forItemId, int count, int pageName);
    /// Missing, or without a reason or an item. The log says which.
    static bool IsNullOrEmpty(const Shared<LogData>& data);
    /// type "_" item.
    std::string ToString() const;
};
