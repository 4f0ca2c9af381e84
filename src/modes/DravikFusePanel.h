// The fusion of Dravik's capsules.
#pragma once
#include "shell/base/Prelude.h"

class DravikFusePanel {
public:
    /// The base id of the hero to begin with.
    static void OnShow(int heroId);
};
