/*
 * Answers that the spring festival is not on, and hands each call's name to UNBUILT. The day and
 * the diamonds given to SetConsumDiamond are not read.
 */
#include "events/NewYearDiamondReturnManager.h"

void NewYearDiamondReturnManager::UpdateLoginDayNum() {
    UNBUILT("NewYearDiamondReturnManager.UpdateLoginDayNum");
}

bool NewYearDiamondReturnManager::IsInSpringFestival() {
    UNBUILT("NewYearDiamondReturnManager.IsInSpringFestival");
    return false;
}

void NewYearDiamondReturnManager::SetConsumDiamond(int, int) {
    UNBUILT("NewYearDiamondReturnManager.SetConsumDiamond");
}
