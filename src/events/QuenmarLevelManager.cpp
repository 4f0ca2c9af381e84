/*
 * Reports zero entries left for three levels, in a list that currentLevel, 0 to 2, can index
 * directly.
 */
#include "events/QuenmarLevelManager.h"

#include "engine/core/Log.h"

void QuenmarLevelManager::ClearData() { UNBUILT("QuenmarLevelManager.ClearData"); }
List<int> QuenmarLevelManager::GetRemainEnterCount() {
    UNBUILT("QuenmarLevelManager.GetRemainEnterCount");
    return {0, 0, 0};
}
void QuenmarLevelManager::SetRemianEnterCount(int, int) {
    UNBUILT("QuenmarLevelManager.SetRemianEnterCount");
}
