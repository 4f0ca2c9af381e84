// Logging in with an account instead of the device.
#pragma once

class PlayerLoad {
public:
    /// An account login has succeeded in this run: records are read from its archive alone.
    inline static bool isUserLoad = false;
};
