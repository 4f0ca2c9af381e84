// Summons of the capsule line.
#pragma once

class DravikCallManager {
public:
    /// Daily reset: the free call and the calls left.
    static void ClearData();
};
