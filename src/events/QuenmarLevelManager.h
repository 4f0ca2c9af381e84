// Stages of a hero event.
#pragma once
#include "shell/base/Prelude.h"

class QuenmarLevelManager {
public:
    inline static int currentLevel = 0;  ///< 0 to 2

    /// Daily reset: entries of today.
    static void ClearData();
    /// Today's entries that are left, by level.
    static List<int> GetRemainEnterCount();
    static void SetRemianEnterCount(int level, int remain);
};
