#include "shell/ui/IdleLook.h"

#include "engine/ui/Controls.h"

FIELDS(IdleLook, Component) { FIELD(without); }

void IdleLook::Set(Ref<Object> button, bool idle) {
    Ref<Control> control = button->Get<Control>();
    Ref<Image> face = button->Get<Image>();
    face->effect = idle || !control->interactable ? "grey" : "";
    face->SetColor(idle && control->interactable ? control->blockedTint : Color::White);
}

void IdleLook::OnLateFrame() { Set(&Owner(), !without || !without->IsOn() || without->text.empty()); }
