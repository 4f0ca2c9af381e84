// Bags for luck points, three of each kind a day, and the points that each day brings.
#pragma once
#include "items/Deal.h"

/// Rows of the gift table.
enum class OpenType { Normal = 4023, FirstSpecial = 4024, Special = 4025 };

class LuckyBags {
public:
    static constexpr AllItems kLuck = AllItems::LuckPoints;
    static constexpr int MaxOpenCount = 3;
    static constexpr const char *First_Open_Special = "sffirstopen", *Auto_Add_Bless = "autoab";
    inline static DailyCount Daily_Normal_Open{"sfdno"}, Daily_Special_Open{"sfdso"};

    /// The day's points, while the festival runs.
    static void DailyAddBless();
    /// The kind that a special bag is at present.
    static OpenType NextSpecial();
    /// What it may hold, the rarer goods first; empty when the table has no such bag.
    static List<GoodsInfo> ContentsOf(OpenType type);
    static Deal Bag(OpenType type);
    /// Luck points, for money.
    static Deal Points();
};
