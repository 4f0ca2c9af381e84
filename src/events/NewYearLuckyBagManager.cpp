/*
 * Passes the names of the daily reset and the daily blessing to UNBUILT.
 */
#include "events/NewYearLuckyBagManager.h"

#include "engine/core/Log.h"

void NewYearLuckyBagManager::ClearData() { UNBUILT("NewYearLuckyBagManager.ClearData"); }
void NewYearLuckyBagManager::DailyAddBless() { UNBUILT("NewYearLuckyBagManager.DailyAddBless"); }
