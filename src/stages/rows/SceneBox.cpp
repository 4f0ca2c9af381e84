/*
 * Lists the members of a box row for the Fields machinery.
 */
#include "stages/rows/SceneBox.h"

#include "engine/core/Fields.h"

FIELDS(SceneBox) {
    FIELD(ID);
    FIELD(MapID);
    FIELD(Scene);
    FIELD(Money);
    FIELD(BoxID);
    FIELD(Items);
    FIELD(Droprate);
}
