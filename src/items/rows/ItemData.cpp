/*
 * Lists the stored fields of an item for the field macros; answers such as Stacks are worked out
 * from them and have no entry.
 */
#include "items/rows/ItemData.h"

#include "engine/core/Fields.h"

FIELDS(ItemData) {
    FIELD(ItemID);
    FIELD(ItemType);
    FIELD(ItemName);
    FIELD(ItemIcon);
    FIELD(Describe);
    FIELD(CanBeUsed);
    FIELD(PileAmount);
    FIELD(ForHero);
    FIELD(NeedQuality);
    FIELD(ToQuality);
    FIELD(SellPrice);
    FIELD(Value);
    FIELD(ForRoleID);
    FIELD(GiftID);
    FIELD(SceneID);
    FIELD(Quality);
    FIELD(Amount);
}
