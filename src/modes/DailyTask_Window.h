// The day's challenges.
#pragma once
#include "shell/base/Prelude.h"

class DailyTask_Window {
public:
    static bool CanShowRedpoint();
};
