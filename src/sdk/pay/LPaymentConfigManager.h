// The pay configuration in use. Empty until the SDK is ready.
#pragma once
#include "sdk/pay/LPayConfigs.h"
#include "shell/base/Prelude.h"

class LPaymentConfigManager {
public:
    static constexpr const char* CFG_NAME = "payConfig";
    inline static std::map<int, Shared<LChargeItem>> charges;
    inline static std::map<int, Shared<LPayConfigItem>> configs;
    inline static std::map<int, Shared<LPayItem>> _payItems;

    static void Initialize();
    // None for an id that the configuration does not hold.
    static Shared<LChargeItem> GetCharge(int chargeId);
    static Shared<LPayConfigItem> GetPayConfig(int itemId);
    /// The smallest offer of at least `count`; with `forceMath` of exactly that count.
    static Shared<LPayItem> GetPayConfigItem(int itemId, int count, DealPayReason reason, bool forceMath);
};
