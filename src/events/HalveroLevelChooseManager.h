// Stages of a hero event.
#pragma once

class HalveroLevelChooseManager {
public:
    /// Daily reset: entries left in each stage.
    static void ClearData();
};
