#pragma once
#include <string>

/// A breakable box of a battle scene.
struct SceneBox {
    int ID = 0, MapID = 0;
    std::string Scene;
    int Money = 0;
    int BoxID = 0;     ///< its number in the scene
    int Items = 0;     ///< what it drops
    int Droprate = 0;  ///< percent
};
