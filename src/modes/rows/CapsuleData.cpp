/*
 * Names the members of CapsuleData for the FIELDS table, spelled as declared.
 */
#include "modes/rows/CapsuleData.h"

#include "engine/core/Fields.h"

FIELDS(CapsuleData) {
    FIELD(ID);
    FIELD(HeroID);
    FIELD(CapsuleId);
    FIELD(Capsule1);
    FIELD(Capsule2);
}
