#pragma once
#include <string>

/// A good of the guild shop; also its saved state, in which `limit` is what is left.
struct GroupShop {
    static constexpr int kGift = 0, kFixed = 1, kDrawn = 2;

    int id = 0;
    int type = kGift;
    int itemid = 0, number = 0, limit = 0;
    int cost_type = 0;  ///< 1 diamonds, anything else gold
    int cost = 0;

    bool CostsDiamonds() const { return cost_type == 1; }
    /// "12_1_305_5_3_1_40"
    std::string ToString() const;
    /// All 0 for a text of another form.
    static GroupShop Parse(const std::string& str);
};
