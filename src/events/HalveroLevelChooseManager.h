// Stages of a hero event.
#pragma once
#include "shell/base/Prelude.h"

class HalveroLevelChooseManager {
public:
    inline static int currentSelectedLevel = 0;  ///< 0 to 2

    /// Daily reset: entries left in each stage.
    static void ClearData();
    /// Today's entries that are left, by level.
    static List<int> GetRemainEnterCount();
    static void SetRemianEnterCount(int level, int remain);
};
