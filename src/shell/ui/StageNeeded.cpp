/*
 * At creation adds a space and the feature's stage to the label, which must be on this object.
 */
#include "shell/ui/StageNeeded.h"

#include "engine/ui/Label.h"

FIELDS(StageNeeded, Component) { FIELD(feature); }

void StageNeeded::OnCreated() {
    Ref<Label> label = Owner().Get<Label>();
    label->SetText(label->Text() + " " + StageOf(feature));
}
