#pragma once
#include <string>

/// An extra attribute that a piece of equipment can gain. Its id is its place in the table, from 1.
struct EquipmentResetAttribute {
    int ID = 0;
    std::string Attribute;
    int Value = 0, Probability = 0;
    int Type = 0;   ///< body part
    int Color = 0;  ///< rarity 1..4
};
