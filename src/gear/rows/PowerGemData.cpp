/*
 * Lists the members of a gem kind's row for the field macros, each under its own name.
 */
#include "gear/rows/PowerGemData.h"

#include "engine/core/Fields.h"

FIELDS(PowerGemData) {
    FIELD(ID);
    FIELD(Level);
    FIELD(Name);
    FIELD(NameIcon);
    FIELD(Type);
    FIELD(Rarity);
    FIELD(Attribute);
    FIELD(AttributeProb);
    FIELD(ComposeTarget);
    FIELD(ComposeProb);
    FIELD(AddId);
    FIELD(Price);
}
