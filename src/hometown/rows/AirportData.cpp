/*
 * Lists the members of a dispatch mission row for the engine's field macros.
 */
#include "hometown/rows/AirportData.h"

#include "engine/core/Fields.h"

FIELDS(AirportData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Describe);
    FIELD(NeedLevel);
    FIELD(AwardExp);
    FIELD(Time);
    FIELD(Common);
    FIELD(Excellent);
    FIELD(Perfect);
}
