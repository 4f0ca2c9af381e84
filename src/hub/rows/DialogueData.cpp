/*
 * Registers the fields of a talk line under their names.
 */
#include "hub/rows/DialogueData.h"

#include "engine/core/Fields.h"

FIELDS(DialogueData) {
    FIELD(ID);
    FIELD(MapChapter);
    FIELD(Icon);
    FIELD(Describe);
    FIELD(Point);
    FIELD(Position);
    FIELD(Model);
}
