/*
 * Placeholder that only reports its name through UNBUILT.
 */
#include "modes/WPrisonManager.h"

#include "engine/core/Log.h"

void WPrisonManager::OnSuccess() { UNBUILT("WPrisonManager.OnSuccess"); }
