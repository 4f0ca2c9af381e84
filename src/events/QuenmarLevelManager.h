// Stages of a hero event.
#pragma once

class QuenmarLevelManager {
public:
    /// Daily reset: entries of today.
    static void ClearData();
};
