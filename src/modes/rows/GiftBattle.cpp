/*
 * Names the members of GiftBattle for the FIELDS table, group by group, spelled as declared.
 */
#include "modes/rows/GiftBattle.h"

#include "engine/core/Fields.h"

FIELDS(GiftBattle) {
    FIELD(GiftId);
    FIELD(Goods1);
    FIELD(Num1);
    FIELD(Goods2);
    FIELD(Num2);
    FIELD(Prob2);
    FIELD(Goods3);
    FIELD(Num3);
    FIELD(Prob3);
}
