/*
 * Each Draw sets the lock and the grey face anew from IsOpen(feature), so both also come off.
 */
#include "hub/ui/town/StageLock.h"

#include "engine/ui/Image.h"
#include "save/OpenFeatures.h"

FIELDS(StageLock, Drawn) {
    FIELD(feature);
    FIELD(Face);
    FIELD(Lock);
}

void StageLock::Draw() {
    const bool closed = !IsOpen(feature);
    Lock->SetOn(closed);
    Face->effect = closed ? "grey" : "";
}
