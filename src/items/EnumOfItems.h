#pragma once
#include <string>

#include "items/AllItems.h"

enum class ItemType { Icon, Name, End };

class EnumOfItems {
public:
    /// The sprite name or the display name of any id; empty when it has none.
    static std::string GetItemsType(AnyItem item, ItemType type);
};
