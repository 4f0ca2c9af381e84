#include "items/ItemDataManager.h"

#include "data/DataManager.h"
#include "save/SaveDatas.h"

using Item = ItemDataManager::Item;

void ItemDataManager::OnCreated() {
    DebrisList = SaveDatas::Instance()->ReadDebriseList();
    PropList = SaveDatas::Instance()->ReadPropList();
}

Item ItemDataManager::getItemInfo(int id) { return DataManager::Instance()->Items.Get(id); }
Item ItemDataManager::CreateItem(int id) { return DataManager::Clone(getItemInfo(id)); }
