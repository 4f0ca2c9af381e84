// Teams of the guard missions.
#pragma once

class WSetTeamManager {
public:
    /// Daily reset: missions done and left.
    static void ClearData();
    /// Waits for a higher VIP level from here on.
    static void OnVIPUp();
};
