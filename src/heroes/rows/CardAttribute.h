#pragma once
#include <string>

/// One bonus of a stat card, in percent.
struct CardAttribute {
    int ID = 0;       ///< which stat it raises
    float Value = 0;  ///< beside the id: a save reads these two of thousands
    std::string Attribute;
    int Probability = 0;  ///< cumulative, 0..100
    float ValueMax = 0;
};
