/*
 * Reads the held packs from the save on creation and looks up packs in the gift table.
 */
#include "items/GiftDataManager.h"

#include "data/DataManager.h"
#include "save/SaveDatas.h"

void GiftDataManager::OnCreated() { GiftList = SaveDatas::Instance()->ReadGiftData(); }

GiftDataManager::Gift GiftDataManager::getGiftData(int id) {
    return DataManager::Instance()->GiftBags.Get(id);
}
