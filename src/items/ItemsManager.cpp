#include "items/ItemsManager.h"

ItemsManager& ItemsManager::Instances() {
    static ItemsManager instance;
    return instance;
}

int ItemsManager::GetItems(int) {
    UNBUILT("ItemsManager.GetItems");
    return 0;
}
