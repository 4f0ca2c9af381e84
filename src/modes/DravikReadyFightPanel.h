// Before a fight of the capsule line.
#pragma once

class DravikReadyFightPanel {
public:
    /// Daily reset: award of today.
    static void ClearData();
    /// Today's award for the first win is earned.
    static void OnSuccess();
};
