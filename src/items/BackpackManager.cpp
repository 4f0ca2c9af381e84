/*
 * Holds the body of ClearData, which only passes its name to UNBUILT.
 */
#include "items/BackpackManager.h"

#include "engine/core/Log.h"

void BackpackManager::ClearData() { UNBUILT("BackpackManager.ClearData"); }
