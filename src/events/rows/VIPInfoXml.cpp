/*
 * Names the members of VIPInfoXml for the engine's field table.
 */
#include "events/rows/VIPInfoXml.h"

#include "engine/core/Fields.h"

FIELDS(VIPInfoXml) {
    FIELD(ID);
    FIELD(Now);
    FIELD(Next);
}
