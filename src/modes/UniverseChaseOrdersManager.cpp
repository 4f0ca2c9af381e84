/*
 * Holds placeholder bodies for the chase orders. Each method reports its own name through UNBUILT
 * and touches none of the class's shared fields. Those with a result then return 0 or an empty
 * list, whatever level they are given.
 */
#include "modes/UniverseChaseOrdersManager.h"

#include "engine/core/Log.h"

void UniverseChaseOrdersManager::ClearData() { UNBUILT("UniverseChaseOrdersManager.ClearData"); }
int UniverseChaseOrdersManager::GetAllNums() {
    UNBUILT("UniverseChaseOrdersManager.GetAllNums");
    return 0;
}
int UniverseChaseOrdersManager::GetTodayWin() {
    UNBUILT("UniverseChaseOrdersManager.GetTodayWin");
    return 0;
}
void UniverseChaseOrdersManager::SetTodayRemainCount(int count) {
    UNBUILT("UniverseChaseOrdersManager.SetTodayRemainCount");
}
void UniverseChaseOrdersManager::OnFail() { UNBUILT("UniverseChaseOrdersManager.OnFail"); }
void UniverseChaseOrdersManager::OnSuccess() { UNBUILT("UniverseChaseOrdersManager.OnSuccess"); }
List<MapDropThings> UniverseChaseOrdersManager::GetCTDropThings(int) {
    UNBUILT("UniverseChaseOrdersManager.GetCTDropThings");
    return {};
}
