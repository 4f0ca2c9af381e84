/*
 * Holds the body of ClearData, which only passes its name to UNBUILT.
 */
#include "items/AllCommodityManager.h"

#include "engine/core/Log.h"

void AllCommodityManager::ClearData() { UNBUILT("AllCommodityManager.ClearData"); }
