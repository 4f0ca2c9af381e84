#pragma once
#include "engine/core/Event.h"

namespace engine {

struct AppFocus {
    /// The window has got or lost the keyboard. Not raised for the focus that it starts with.
    inline static Event<bool> changed;
};

}  // namespace engine
