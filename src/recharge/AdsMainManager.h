// The opening video.
#pragma once

class AdsMainManager {
public:
    /// Daily reset: not yet played today.
    static void ClearData();
};
