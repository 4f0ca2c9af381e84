#include "events/MonthCardGift.h"

#include "engine/core/Log.h"

void MonthCardGift::ClearData() { UNBUILT("MonthCardGift.ClearData"); }
