// The pay configuration in use. Empty until the SDK is ready.
#pragma once
#include "sdk/LPayConfigs.h"

class LPaymentConfigManager {
public:
    static constexpr const char* CFG_NAME = "payConfig";
    inline static std::map<int, std::shared_ptr<LChargeItem>> charges;
    inline static std::map<int, std::shared_ptr<LPayConfigItem>> configs;
    inline static std::map<int, std::shared_ptr<LPayItem>> _payItems;

    static void Initialize();
    // None for an id that the configuration does not hold.
    static std::shared_ptr<LChargeItem> GetCharge(int chargeId);
    static std::shared_ptr<LPayConfigItem> GetPayConfig(int itemId);
    /// The smallest offer of at least `count`; with `forceMath` of exactly that count.
    static std::shared_ptr<LPayItem> GetPayConfigItem(int itemId, int count, DealPayReason reason, bool forceMath);
};
