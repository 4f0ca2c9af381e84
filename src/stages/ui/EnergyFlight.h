// Before a battle the energy that was paid flies to the fight button. Meanwhile nothing can be pressed.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Button;
}

class EnergyFlight {
public:
    /// The flight is a member of `panel`. `begin` runs also when that was hidden on the way: it is paid for.
    void Start(Component& panel, Ref<Button> button, Vec3 goal, float seconds, Callback<> begin);
    bool IsUnderWay() const { return underWay_; }

private:
    void Set(Button& button, bool underWay);
    bool underWay_ = false;
};
