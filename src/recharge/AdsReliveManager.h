// Revival for a video.
#pragma once

class AdsReliveManager {
public:
    inline static bool IsPlayRelive = false;  ///< the video is still owed after the battle
};
