/*
 * Lists the members of a quality row, its costs, level cap, skill columns and stat ratios, for
 * generic code.
 */
#include "heroes/rows/RoleQuality.h"

#include "engine/core/Fields.h"

FIELDS(RoleQuality) {
    FIELD(Level);
    FIELD(Sell);
    FIELD(Need);
    FIELD(MaxLevel);
    FIELD(Skill1);
    FIELD(Skill2);
    FIELD(Skill3);
    FIELD(Skill4);
    FIELD(Skill5);
    FIELD(Skill6);
    FIELD(AttackRatio);
    FIELD(HPRatio);
    FIELD(MDRatio);
    FIELD(PDRatio);
}
