/*
 * Lists the fields of a gift pack for the field macros, group by group; only the first group comes
 * with a chance.
 */
#include "items/rows/GiftData.h"

#include "engine/core/Fields.h"

FIELDS(GiftData) {
    FIELD(ID);
    FIELD(Icon);
    FIELD(Name);
    FIELD(Describe);
    FIELD(Type);
    FIELD(Tag);
    FIELD(GoodID_1);
    FIELD(GoodNum_1);
    FIELD(GoodLv_1);
    FIELD(GoodChance);
    FIELD(GoodID_2);
    FIELD(GoodNum_2);
    FIELD(GoodLv_2);
    FIELD(GoodID_3);
    FIELD(GoodNum_3);
    FIELD(GoodLv_3);
    FIELD(Jinpo);
}
