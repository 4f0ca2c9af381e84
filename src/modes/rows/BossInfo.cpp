/*
 * Names the members of BossInfo for the FIELDS table, spelled as declared.
 */
#include "modes/rows/BossInfo.h"

#include "engine/core/Fields.h"

FIELDS(BossInfo) {
    FIELD(MapId);
    FIELD(RoleId);
    FIELD(Info);
    FIELD(Drops);
    FIELD(DropNum);
    FIELD(Describe);
    FIELD(Level);
    FIELD(Model);
}
