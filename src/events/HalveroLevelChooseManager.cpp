/*
 * Reports zero entries left for three levels. The list has one place per level, so
 * currentSelectedLevel, 0 to 2, can index it directly.
 */
#include "events/HalveroLevelChooseManager.h"

#include "engine/core/Log.h"

void HalveroLevelChooseManager::ClearData() { UNBUILT("HalveroLevelChooseManager.ClearData"); }
List<int> HalveroLevelChooseManager::GetRemainEnterCount() {
    UNBUILT("HalveroLevelChooseManager.GetRemainEnterCount");
    return {0, 0, 0};
}
void HalveroLevelChooseManager::SetRemianEnterCount(int, int) {
    UNBUILT("HalveroLevelChooseManager.SetRemianEnterCount");
}
