// The skin mall.
#pragma once

class SkinMailManager {
public:
    inline static bool IsFromOtnerPanel = false;
};
