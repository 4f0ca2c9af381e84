#pragma once
#include <vector>

#include "save/AttributeSaveData.h"

/// An owned power gem.
struct SkinPowerGemData {
    int ID = 0, Level = 0, type = 0, Rarity = 0;
    std::vector<AttributeSaveData> Attribute;  ///< [0] the main one
};
