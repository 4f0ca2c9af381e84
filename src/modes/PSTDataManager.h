// The plasma spark tower.
#pragma once

class PSTDataManager {
public:
    /// Daily reset of the tower.
    static void ClearData();
};
