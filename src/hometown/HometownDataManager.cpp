#include "hometown/HometownDataManager.h"

void HometownDataManager::SetTotalFuel(int num) { UNBUILT("HometownDataManager.SetTotalFuel"); }
