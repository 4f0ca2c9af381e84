// Further PVP challenges for diamonds.
#pragma once

class PVPBuyChallengeNum {
public:
    /// Daily reset: challenges bought today.
    static void ClearData();
};
