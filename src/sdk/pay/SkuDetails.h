// Records of the overseas SDK's answers.
#pragma once
#include "sdk/SDKCallback.h"
#include "shell/base/Prelude.h"

/// A store product.
struct SkuDetails {
    int mChargeIndex = -1;
    std::string mChargeId, mPrice;
    int64_t mPriceAmountMicros = -1;
    std::string mPriceCurrencyCode, mTitle, mDescription;
    bool isMonth = false;
    std::string mJson;

    SkuDetails() = default;
    explicit SkuDetails(const class JsonValue& answer);
    /// "EUR 4.99", "EUR 5"
    std::string getDisplayPrice() const;
};

/// A player of the store's games service.
struct PlayGameUserInfo {
    std::string displayName, playerId, name;
    /// None when the text is no JSON object.
    static Shared<PlayGameUserInfo> Parse(const std::string& text);
};

/// Offers that the server defines.
struct DynamicChargeItem {
    std::string skuId;
    List<GRewardItem> items;
    std::string imgUrl;
};
struct DynamicCharge {
    DateTime endTime, now;
    std::string icon;
    List<DynamicChargeItem> skus;
};

struct ZRVSDK_Version {
    static constexpr int version = 35;
};
struct GameEventAPI {};
