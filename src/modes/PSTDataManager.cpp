#include "modes/PSTDataManager.h"

#include "engine/core/Log.h"

void PSTDataManager::ClearData() { UNBUILT("PSTDataManager.ClearData"); }
List<Shared<ZectersData>> PSTDataManager::getDropZecter(int) {
    UNBUILT("PSTDataManager.getDropZecter");
    return {};
}
void PSTDataManager::CompleteLevel() { UNBUILT("PSTDataManager.CompleteLevel"); }
