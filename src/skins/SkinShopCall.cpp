/*
 * ClearData passes its own name to UNBUILT and nothing else.
 */
#include "skins/SkinShopCall.h"

#include "engine/core/Log.h"

void SkinShopCall::ClearData() { UNBUILT("SkinShopCall.ClearData"); }
