#pragma once
#include "shell/base/Prelude.h"

/// What earlier rooms need of the title screen, which is a room of its own.
class TitleScreen {
public:
    /// Runs whenever a title screen starts.
    inline static Callback<> OnStart;
    static bool IsThere();
};
