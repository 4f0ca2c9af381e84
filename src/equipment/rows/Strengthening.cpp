/*
 * Lists the fields of Strengthening, both material lists included, for the engine.
 */
#include "equipment/rows/Strengthening.h"

#include "engine/core/Fields.h"

FIELDS(Strengthening) {
    FIELD(Strenglevel);
    FIELD(GoldCount);
    FIELD(TotalDiamond);
    FIELD(Material1);
    FIELD(Material2);
    FIELD(Prob);
}
