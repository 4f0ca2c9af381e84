/*
 * One static entry point that leaves its argument unnamed and holds an UNBUILT marker.
 */
#include "modes/ZiRelCompoundManager.h"

void ZiRelCompoundManager::OnShow(int) { UNBUILT("ZiRelCompoundManager.OnShow"); }
