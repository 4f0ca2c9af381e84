/*
 * Lists the members of a core box row for the field macros.
 */
#include "hometown/rows/BuildCore.h"

#include "engine/core/Fields.h"

FIELDS(BuildCore) {
    FIELD(Id);
    FIELD(PicName);
    FIELD(Power);
    FIELD(Time);
    FIELD(ItemId);
    FIELD(ItemNum);
    FIELD(Prob);
    FIELD(Lv);
}
