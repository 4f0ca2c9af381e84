/*
 * Defines two static methods that take and return nothing.
 */
#include "recharge/ChargingPanel.h"

#include "engine/core/Log.h"

void ChargingPanel::ClearData() { UNBUILT("ChargingPanel.ClearData"); }
void ChargingPanel::AddExchangeRemainTimes() { UNBUILT("ChargingPanel.AddExchangeRemainTimes"); }
