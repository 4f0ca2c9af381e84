/*
 * Names the members of BattleTown for the FIELDS table, spelled as declared.
 */
#include "modes/rows/BattleTown.h"

#include "engine/core/Fields.h"

FIELDS(BattleTown) {
    FIELD(ID);
    FIELD(Type);
    FIELD(Price);
    FIELD(Rate);
    FIELD(Prob1);
    FIELD(Prob2);
    FIELD(FirstGift);
}
