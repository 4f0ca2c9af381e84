// Choice of the PVP kind.
#pragma once

class PvpSelectPanelManager {
public:
    /// Daily reset: offers shown today.
    static void ClearData();
};
