/*
 * Switches its own object on just while a place is given that IsOpen denies, and returns that
 * state.
 */
#include "items/ui/ClosedPlace.h"

#include "engine/ui/Label.h"
#include "save/OpenFeatures.h"

FIELDS(ClosedPlace, Component) { FIELD(Text); }

bool ClosedPlace::Show(std::optional<NewFunction> place) {
    const bool closed = place && !IsOpen(*place);
    Owner().SetOn(closed);
    if (closed) Text->SetText("Win stage " + StageOf(*place));
    return closed;
}
