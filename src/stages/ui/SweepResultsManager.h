// Counts out the rewards of a sweep.
#pragma once
#include "shell/ui/BasePanel.h"

class SweepResultsManager : public BasePanel<SweepResultsManager> {
public:
    inline static bool IsSweepIng = false;  ///< still counting
};
