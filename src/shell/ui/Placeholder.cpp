/*
 * Every late frame the children are switched on exactly when `of` is unset, off or blank.
 */
#include "shell/ui/Placeholder.h"

#include "engine/ui/Label.h"

FIELDS(Placeholder, Component) { FIELD(of); }

void Placeholder::OnLateFrame() {
    const bool silent = !of || !of->IsOn() || of->text.empty();
    for (int i = 0; i < Owner().ChildCount(); i++) Owner().Child(i)->SetOn(silent);
}
