/*
 * Passes the daily reset's name to UNBUILT and touches no other state.
 */
#include "events/IOSLegendMemberGift.h"

#include "engine/core/Log.h"

void IOSLegendMemberGift::ClearData() { UNBUILT("IOSLegendMemberGift.ClearData"); }
