#pragma once
#include "engine/ui/Label.h"
#include "items/Consent.h"

/// A button that sells what is picked: it names the sum, and asks before something rare goes. The part
/// `sell-button` carries it.
class SaleButton : public Component {
public:
    Ref<Label> sum;
    Event<> onSell;

    /// Grey while nothing is picked.
    void Show(Sale picked);
    void Press();

private:
    Sale picked_;
};
