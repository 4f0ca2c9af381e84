// The backpack panel.
#pragma once

class BackpackManager {
public:
    /// Daily reset: epic boxes opened today.
    static void ClearData();
};
