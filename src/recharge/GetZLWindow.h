// The offer of the hero Zirel.
#pragma once
#include "shell/base/Prelude.h"

class GetZLWindow {
public:
    /// `next`: another offer follows when it closes.
    static void OnShow(bool next);
};
