// PVP of three against three.
#pragma once

class MultiPvpPanel {
public:
    /// Daily reset: awards of today.
    static void ClearData();
};
