/*
 * Prefers the name in the item table and falls back on GetItmeName for an id without a row.
 */
#include "items/ItemCaption.h"

#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"

std::string ItemCaption(AnyItem item) {
    Shared<ItemData> row = ItemDataManager::Instance()->getItemInfo(item);
    return row ? row->ItemName : UIGameManager::GetItmeName(item.id);
}
