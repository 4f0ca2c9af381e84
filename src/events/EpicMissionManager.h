// Epic missions.
#pragma once

class EpicMissionManager {
public:
    /// Developer's short cut to mission 11, 21 or 31 (step 0 to 2).
    static void AutoCompleteMission(int step);
};
