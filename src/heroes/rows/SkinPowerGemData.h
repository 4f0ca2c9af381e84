#pragma once
#include "save/base/AttributeSaveData.h"
#include "shell/base/Prelude.h"

/// An owned power gem.
struct SkinPowerGemData {
    int ID = 0, Level = 0, type = 0, Rarity = 0;
    List<AttributeSaveData> Attribute;  ///< [0] the main one

    std::string ToString() const;
    /// An empty text gives an empty gem, a damaged one throws FormatError.
    static SkinPowerGemData Parse(std::string_view str);
};
