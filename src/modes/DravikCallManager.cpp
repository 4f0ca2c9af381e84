/*
 * The daily reset is a single UNBUILT call with the method's name.
 */
#include "modes/DravikCallManager.h"

#include "engine/core/Log.h"

void DravikCallManager::ClearData() { UNBUILT("DravikCallManager.ClearData"); }
