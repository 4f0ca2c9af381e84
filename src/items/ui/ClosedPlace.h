// Lies over a button whose way leads to a place that the story has not opened yet, and names the stage that
// does. The button takes the press all the same, which says more.
#pragma once
#include "shell/NewFunction.h"
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class ClosedPlace : public Component {
public:
    Ref<Label> Text;
    /// Whether it is closed. None is a place that needs no stage.
    bool Show(std::optional<NewFunction> place);
};
