// Its source: gear/EnumOfItems.cpp.
#pragma once
#include <string>

#include "items/AllItems.h"

struct GoodsInfo;
enum class ItemType { Icon, Name, End };

class EnumOfItems {
public:
    static constexpr int kFirstLegendItem = 2106;  ///< a skin's fragment that lies outside their range

    /// The sprite name or the display name of any id; empty when it has none.
    static std::string GetItemsType(AnyItem item, ItemType type);
    /// What colours its frame, from 1 on.
    static int GetQuality(const GoodsInfo& goods);
    /// Whether its quality is drawn as stars.
    static bool HasStars(AnyItem item);
};
