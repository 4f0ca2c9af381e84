// A text that stands in for another while that one has nothing to say.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

/// Its children are shown while the label `of` is empty or hidden.
class Placeholder : public Component {
public:
    Ref<Label> of;

private:
    void OnLateFrame() override;
};
