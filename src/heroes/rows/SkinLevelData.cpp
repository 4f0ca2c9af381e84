/*
 * Lists the members of a skin cost row for the engine's field system.
 */
#include "heroes/rows/SkinLevelData.h"

#include "engine/core/Fields.h"

FIELDS(SkinLevelData) {
    FIELD(ID);
    FIELD(LV);
    FIELD(Rarity);
    FIELD(SkinDebris);
    FIELD(Material);
    FIELD(MaterialNum);
    FIELD(CoreRarity);
    FIELD(CoreNum);
    FIELD(Gold);
    FIELD(Value);
}
