// Names and icons of items.
#pragma once
#include <string>

enum class ItemType { Icon, Name };

class EnumOfItems {
public:
    /// By the id's range; an unknown id gives its own name.
    static std::string GetItemsType(int id, ItemType type);
};
