// Offer to try a skin for a video.
#pragma once

class AdsSkinManager {
public:
    /// Daily reset: trials of today.
    static void ClearData();
    inline static bool IsTryRole_Ads = false;
};
