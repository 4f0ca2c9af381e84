/*
 * Keeps the picked sale and shows its gold; Press hands it to Consent, whose callback raises
 * onSell.
 */
#include "items/ui/SaleButton.h"

#include "shell/ui/IdleLook.h"

FIELDS(SaleButton, Component) {
    FIELD(sum);
    FIELD(onSell);
    OPERATION(Press);
}

void SaleButton::Show(Sale picked) {
    picked_ = std::move(picked);
    sum->SetText(NumberText(picked_.gold));
    IdleLook::Set(&Owner(), picked_.count == 0);
}

void SaleButton::Press() {
    Consent::ToSell(picked_, Weak(this, [this] { onSell(); }));
}
