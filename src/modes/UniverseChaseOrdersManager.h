// Chase orders.
#pragma once

class UniverseChaseOrdersManager {
public:
    /// Daily reset: its data is read again.
    static void ClearData();
};
