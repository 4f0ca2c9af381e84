#pragma once

/// What it costs to bring a skin of one rarity to one level, and what that gives.
struct SkinLevelData {
    int ID = 0, LV = 0, Rarity = 0, SkinDebris = 0, Material = 0, MaterialNum = 0;
    int CoreRarity = 0;  ///< item id of a core
    int CoreNum = 0, Gold = 0;
    int Value = 0;  ///< bonus on all stats in 1/10000
};
