#include "items/ItemCaption.h"

#include "hub/UIGameManager.h"
#include "items/ItemDataManager.h"

std::string ItemCaption(AnyItem item) {
    Shared<ItemData> row = ItemDataManager::Instance()->getItemInfo(item);
    return row ? row->ItemName : UIGameManager::GetItmeName(item.id);
}
