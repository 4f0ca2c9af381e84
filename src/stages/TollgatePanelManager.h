// The story map.
#pragma once

class TollgatePanelManager {
public:
    /// Daily reset: today's gift offer.
    static void ClearData();
};
