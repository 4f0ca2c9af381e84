/*
 * Converts JSON answers of the overseas SDK into product and player records, and formats a
 * product's price for display.
 */
#include "sdk/pay/SkuDetails.h"

#include "data/base/JsonValue.h"

SkuDetails::SkuDetails(const JsonValue& answer) {
    // -1 marks an answer without an index.
    mChargeIndex = answer["cIndex"].Int(-1);
    mChargeId = answer["productId"].Text();
    ParseInt64(answer["price_amount_micros"].Text(), mPriceAmountMicros);
    mPriceCurrencyCode = answer["price_currency_code"].Text();
    mPrice = answer["price"].Text();
    isMonth = answer["is_sub"].Int() == 1;
    mTitle = answer["title"].Text();
    mDescription = answer["description"].Text();
    mJson = answer.ToString();
}

std::string SkuDetails::getDisplayPrice() const {
    // The amount is in millionths of the currency unit: 4990000 gives 4.99, while 5000000 gives
    // 5.00 and loses its .00 below.
    std::string price = FixedText(static_cast<float>(mPriceAmountMicros) / 1000000.0f, 2);
    if (price.ends_with(".00")) price.resize(price.size() - 3);
    return mPriceCurrencyCode + " " + price;
}

Shared<PlayGameUserInfo> PlayGameUserInfo::Parse(const std::string& text) {
    JsonValue json = JsonValue::Parse(text);
    if (!json.IsObject()) return nullptr;
    return MakeShared<PlayGameUserInfo>(
        PlayGameUserInfo{json["displayName"].Text(), json["playerId"].Text(), json["name"].Text()});
}
