/*
 * Gives an id's icon or name from the item table; an id without a row comes back as its digits.
 */
#include "items/EnumOfItems.h"

#include "data/DataManager.h"
#include "items/rows/ItemData.h"

std::string EnumOfItems::GetItemsType(int id, ItemType type) {
    if (auto item = DataManager::Instance()->Items.Get(id))
        return type == ItemType::Icon ? item->ItemIcon : item->ItemName;
    UNBUILT("EnumOfItems.GetItemsType");
    return std::to_string(id);
}
