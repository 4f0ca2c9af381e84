// The SDK's table of charge points and of what can be bought for each item.
#pragma once
#include "sdk/pay/LItem.h"
#include "shell/base/Prelude.h"

/// A charge point.
struct LChargeItem {
    int cId = 0;
    float money = 0;  ///< yuan
    std::string desc;
    bool isGift = false;
    std::string param;
    bool skipMonth = false;  ///< never offer the month gift before it
};

enum class DealPayReason { 升级 = 0, 购买 = 1, 一键满级 = 2, Upgrade = 升级, Buy = 购买 };
enum class LPayRewardType {
    添加物品 = 1,
    升级物品 = 2,
    保存键值 = 3,
    AddItem = 添加物品,
    UpgradeItem = 升级物品,
    SaveValue = 保存键值
};

struct LPayRewardInfo {
    int type = -1;  ///< an LPayRewardType
    int itemId = -1;
    int count = -1;
    std::string key, value;
    /// type "$" item "$" count "$" key "$" value; none for an empty text.
    static Shared<LPayRewardInfo> Parse(const std::string& text);
};

/// One purchasable offer.
struct LPayItem {
    int id = -2;
    int isBuy = 0;  ///< a DealPayReason
    int count = 0;
    int priceInCoin = 0;
    int priceInDiamond = 0;
    List<Shared<LItem>> priceInFragments;  ///< only id and count are set
    float priceInRMB = -1;                 ///< yuan; -1 without a charge point
    int priceInLess = 0;
    int chargeId = 0;
    std::string giveReward;

    int CompareTo(const LPayItem& other) const;
    List<LPayRewardInfo> GetRewards() const;
    void GiveReward() const;
    std::string ToString() const;
};

/// The offers of one item, as rows of a text.
struct LPayConfigItem {
    int itemId = 0;
    std::string content;
    List<Shared<LPayItem>> datas;  ///< by kind, then count
    void Init();
};

struct LPayConfigs {
    List<Shared<LPayConfigItem>> items;
    List<Shared<LChargeItem>> charges;
};

/// A line of the list of replaced configuration files.
struct LReplaceCfgItem {
    std::string oriFileName, replacedFileName;
    bool enable = true;
};
