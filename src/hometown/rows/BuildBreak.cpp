/*
 * Lists the fields of a transformation row, on top of those of BuildAdvance.
 */
#include "hometown/rows/BuildBreak.h"

#include "engine/core/Fields.h"

FIELDS(BuildBreak, BuildAdvance) {
    FIELD(ID);
    FIELD(ChangeLv);
    FIELD(BName);
    FIELD(BuildInfo);
    FIELD(LvMax);
    FIELD(BreakMax);
    FIELD(VipLv);
    FIELD(ItemShow);
}
