// Legend fights of the capsule line.
#pragma once

class DravikLegendFightPanel {
public:
    /// Daily reset: fights left.
    static void ClearData();
    /// Spends an attempt.
    static void OnSuccess();
};
