#pragma once
#include <string>

/// One bonus of a stat card, in percent.
struct CardAttribute {
    int ID = 0;  ///< which stat it raises
    std::string Attribute;
    float Value = 0;
    int Probability = 0;  ///< cumulative, 0..100
    float ValueMax = 0;
};
