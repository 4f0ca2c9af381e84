/*
 * Makes a button look blocked without switching it off. Late in each frame the component decides
 * whether its own object is idle and passes that to the static Set(), which also serves callers
 * directly. SetKind() changes the picture beneath and keeps ButtonCandy in step with it.
 */
#include "shell/ui/IdleLook.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "shell/ui/MButton.h"

FIELDS(IdleLook, Component) {
    FIELD_OPTIONAL(without);
    FIELD_OPTIONAL(during);
}

void IdleLook::Set(Ref<Object> button, bool idle) {
    Ref<Control> control = button->Get<Control>();
    Ref<Image> face = button->Get<Image>();
    if (Ref<MainAction> action = button->Get<MainAction>()) {
        action->idle = idle;
        // One grey for all, whatever the button's own colour.
        face->overrideSprite = idle ? Assets::GetSprite("button-main") : nullptr;
    }
    face->effect = idle || !control->interactable ? "grey" : "";
    face->SetColor(idle && control->interactable ? control->blockedTint : Color::White);
    if (Ref<Object> lock = button->Find("Lock")) lock->SetOn(idle);
}

void IdleLook::Lead(Ref<Object> button, bool leads) { SetKind(button, leads ? "main" : "plain"); }

void IdleLook::SetKind(Ref<Object> button, const std::string& kind) {
    const Ref<Image> face = button->Get<Image>();
    button->Get<MainAction>()->kind = kind;
    face->sprite = Assets::GetSprite("button-" + kind);
    if (Ref<ButtonCandy> candy = button->Get<ButtonCandy>()) {
        // It lays its own picture over the face, another one while the button is off.
        if (face->overrideSprite == candy->abled) face->overrideSprite = face->sprite;
        // ButtonCandy::OnShown() lays `abled` over the face, so the old picture would return at
        // the next showing.
        candy->abled = face->sprite;
    }
}

void IdleLook::OnLateFrame() {
    // Counts only without `during`: once a note is set, the label is not asked.
    const bool none = !without || !without->IsOn() || without->text.empty() || without->text == "0";
    Set(&Owner(), during ? during->IsOn() : none);
}
