// Stage entry with its sweeps.
#pragma once

class WSweepManager {
public:
    /// Daily reset: sweeps left today.
    static void ClearData();
};
