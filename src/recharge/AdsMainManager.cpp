/*
 * Defines one static method that takes and returns nothing.
 */
#include "recharge/AdsMainManager.h"

#include "engine/core/Log.h"

void AdsMainManager::ClearData() { UNBUILT("AdsMainManager.ClearData"); }
