/*
 * One static entry point without arguments or result, holding an UNBUILT marker.
 */
#include "modes/ZiRelEnterLevelPanel.h"

#include "engine/core/Log.h"

void ZiRelEnterLevelPanel::SaveCanntUseRoleId() { UNBUILT("ZiRelEnterLevelPanel.SaveCanntUseRoleId"); }
