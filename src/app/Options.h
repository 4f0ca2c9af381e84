// What the command line asks for.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/platform/Device.h"

struct Options {
    int width = 1280, height = 720;
    std::string data;  ///< the player's folder
    bool dataGiven = false;
    bool sizeGiven = false, fullScreen = false;
    bool desktop = false;  ///< a window, too, says why the game can't start
    float speed = 1;
    std::optional<uint64_t> seed;
    std::string panel;  ///< opened in place of the first scene
    std::string shot;   ///< one picture, then the end
    std::string tour;   ///< folder for the tour's pictures; "" when none is asked for
    engine::DeviceKind device = engine::DeviceKind::Phone;
    bool help = false;

    /// "" when all is well, else one line that says what is not.
    std::string Read(const std::vector<std::string>& arguments);
    static const char* Help();
};
