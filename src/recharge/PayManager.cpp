#include "recharge/PayManager.h"

#include "engine/core/Log.h"

void PayManager::ClearData() { UNBUILT("PayManager.ClearData"); }
