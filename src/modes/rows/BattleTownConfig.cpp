/*
 * Names the members of BattleTownConfig for the FIELDS table, spelled as declared.
 */
#include "modes/rows/BattleTownConfig.h"

#include "engine/core/Fields.h"

FIELDS(BattleTownConfig) {
    FIELD(ID);
    FIELD(Rate);
    FIELD(Debris);
    FIELD(Gift);
}
