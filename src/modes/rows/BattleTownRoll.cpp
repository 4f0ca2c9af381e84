/*
 * Names both members of BattleTownRoll for the FIELDS table, spelled as declared.
 */
#include "modes/rows/BattleTownRoll.h"

#include "engine/core/Fields.h"

FIELDS(BattleTownRoll) {
    FIELD(ID);
    FIELD(Times);
}
