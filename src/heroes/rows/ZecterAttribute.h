#pragma once
#include <string>

/// One bonus of a zecter, in percent; in the skill row Value is a skill id.
struct ZecterAttribute {
    int ID = 0;
    std::string Attribute;
    float Value = 0;
    int Probability = 0;
};
