/*
 * Lists the members of a breakthrough step for generic code and prints the step as text.
 */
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

// Each number starts a new line; the possible gains and their weights are left out.
std::string HeroBreakClass::ToString() const {
    return "\nID" + NumberText(ID) + "\nlevel" + NumberText(Level) + "\nneedExp" + NumberText(NeedExp) +
           "\nplasma" + NumberText(Plasma) + "\ndebris" + NumberText(Debris) + "\ncoin" + NumberText(Coin);
}
