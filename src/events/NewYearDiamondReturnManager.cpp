#include "events/NewYearDiamondReturnManager.h"

void NewYearDiamondReturnManager::UpdateLoginDayNum() {
    UNBUILT("NewYearDiamondReturnManager.UpdateLoginDayNum");
}
