#pragma once
#include <string>

/// One kind of power gem.
struct PowerGemData {
    int ID = 0, Level = 0;
    std::string Name, NameIcon;
    int Type = 0;
    int Rarity = 0;  ///< 1..4; one less extra attributes
    int Attribute = 0;
    std::string AttributeProb;  ///< lowest and highest value
    std::string ComposeTarget;  ///< what three of them can fuse into
    std::string ComposeProb;    ///< weights
    std::string AddId;          ///< extra attributes to draw from
    int Price = 0;
};
