#include "save/PlayerDataManager.h"

void PlayerDataManager::setCurrentMaxLevel(int, std::optional<TOLLGATE_MODE>) {
    UNBUILT("PlayerDataManager.setCurrentMaxLevel");
}
