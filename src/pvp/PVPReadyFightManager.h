// Before a PVP fight.
#pragma once

class PVPReadyFightManager {
public:
    /// Daily reset: fights of today.
    static void ClearTodayPVPTimes();
};
