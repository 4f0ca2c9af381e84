/*
 * Lists ID and Value as the fields of a saved attribute.
 */
#include "save/AttributeSaveData.h"

#include "engine/core/Fields.h"

FIELDS(AttributeSaveData) {
    FIELD(ID); FIELD(Value);
}
