/*
 * Compares the label's text with that of `before` late in each frame and recolours it.
 */
#include "shell/ui/GainMark.h"

#include "engine/ui/Label.h"

FIELDS(GainMark, Component) {
    FIELD(before);
    FIELD(gain);
}

void GainMark::OnLateFrame() {
    Ref<Label> after = Owner().Get<Label>();
    after->SetColor(after->text == before->text ? before->color : gain);
}
