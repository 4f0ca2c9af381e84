/*
 * Registers two fields by name; Init hands its own name to UNBUILT.
 */
#include "pvp/PvPManager.h"

FIELDS(PvPManager) {
    FIELD(points);
    FIELD(escapPoints);
}

void PvPManager::Init() { UNBUILT("PvPManager.Init"); }
