/*
 * Lists the fields of an upgrade row, on top of those of BuildAdvance.
 */
#include "hometown/rows/BuildLevel.h"

#include "engine/core/Fields.h"

FIELDS(BuildLevel, BuildAdvance) {
    FIELD(Id);
    FIELD(Level);
    FIELD(TagLv);
    FIELD(BreakLv);
    FIELD(QuestLv);
}
