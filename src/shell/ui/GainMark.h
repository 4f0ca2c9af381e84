// The right half of "120 -> 135": it has the colour of a gain only while it differs from the left half.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class GainMark : public Component {
public:
    Ref<Label> before;
    Color gain;

private:
    void OnLateFrame() override;
};
