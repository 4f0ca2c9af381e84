/*
 * Holds one static reset entry, which only invokes UNBUILT.
 */
#include "pvp/MultiPvpPanel.h"

#include "engine/core/Log.h"

void MultiPvpPanel::ClearData() { UNBUILT("MultiPvpPanel.ClearData"); }
