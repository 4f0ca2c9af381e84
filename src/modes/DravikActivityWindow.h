// The offer of the hero Dravik.
#pragma once
#include "shell/base/Prelude.h"

class DravikActivityWindow {
public:
    /// `next`: another offer follows when it closes.
    static void OnShow(bool next);
};
