// Where diamonds and gold are bought. recharge/ui/ChargingPanel.cpp opens it.
#pragma once
#include "items/AllItems.h"

/// On the page of that currency.
void OpenTopUp(AllItems currency);
