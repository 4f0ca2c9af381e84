// The door into a stage's next scene: the heroes take their forms and their health through it.
#pragma once
#include "shell/base/Prelude.h"

class TransTrg : public Component {
    void OnTriggerEnter(Collider& other) override;
};
