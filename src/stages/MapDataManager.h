// Keeps stage progress and how often each stage may still drop.
#pragma once

class MapDataManager {
public:
    /// Daily reset: drop counters.
    static void ClearData();
};
