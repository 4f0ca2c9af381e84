/*
 * One static entry point without arguments or result, holding an UNBUILT marker.
 */
#include "modes/ZiRelLevelSelectManager.h"

#include "engine/core/Log.h"

void ZiRelLevelSelectManager::OnSuccess() { UNBUILT("ZiRelLevelSelectManager.OnSuccess"); }
