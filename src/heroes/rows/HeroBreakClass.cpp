#include "heroes/rows/HeroBreakClass.h"

#include "engine/core/Fields.h"

FIELDS(HeroBreakClass) {
    FIELD(ID);
    FIELD(Level);
    FIELD(NeedExp);
    FIELD(Plasma);
    FIELD(Debris);
    FIELD(Coin);
    FIELD(AddExp);
    FIELD(Pro);
}
