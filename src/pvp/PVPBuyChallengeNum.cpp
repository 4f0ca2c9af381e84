/*
 * Holds one static reset entry, which only invokes UNBUILT.
 */
#include "pvp/PVPBuyChallengeNum.h"

#include "engine/core/Log.h"

void PVPBuyChallengeNum::ClearData() { UNBUILT("PVPBuyChallengeNum.ClearData"); }
