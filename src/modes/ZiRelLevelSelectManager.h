// The levels of the form fusion.
#pragma once

class ZiRelLevelSelectManager {
public:
    /// Spends an attempt of the chosen level.
    static void OnSuccess();
};
