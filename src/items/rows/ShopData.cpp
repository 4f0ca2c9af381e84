/*
 * Lists the fields of a shop offer and turns an offer into one line of text and back.
 */
#include "items/rows/ShopData.h"

#include "shell/base/Prelude.h"

FIELDS(ShopData) {
    FIELD(ID);
    FIELD(GiftID);
    FIELD(GoodsID);
    FIELD(ShopID);
    FIELD(Num);
    FIELD(Order);
    FIELD(PriceType);
    FIELD(Price);
    FIELD(BuyMax);
    FIELD(BuyMaxDaily);
    FIELD(AppearOdds);
    FIELD(CoolingTime);
}

// This order is the text format: ToString and Parse both walk it, so a change here shifts the
// values of texts written before. CoolingTime is no number and follows as the twelfth piece.
static constexpr int ShopData::* kNumbers[] = {
    &ShopData::ID,     &ShopData::GiftID,      &ShopData::GoodsID,   &ShopData::ShopID,
    &ShopData::Num,    &ShopData::Order,       &ShopData::PriceType, &ShopData::Price,
    &ShopData::BuyMax, &ShopData::BuyMaxDaily, &ShopData::AppearOdds};

std::string ShopData::ToString() const {
    std::string text;
    for (auto number : kNumbers) text += NumberText(this->*number) + "_";
    return text + CoolingTime;
}

ShopData ShopData::Parse(std::string_view str) {
    if (str.empty()) return {};
    const List<std::string> parts = Split(str, '_');
    ShopData row;
    int index = 0;
    // Eleven numbers and the cooling time need at least twelve pieces, and the size is tested
    // before a piece is touched.
    for (auto number : kNumbers)
        if (parts.size() <= std::size(kNumbers) || !ParseInt(parts[index++], row.*number)) {
            Log::Error("a damaged shop offer is left out: " + std::string(str));
            return {};
        }
    row.CoolingTime = parts[index];
    return row;
}
