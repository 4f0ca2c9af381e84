#pragma once
#include <string>

/// Range of an extra attribute of a power gem.
struct PowerGemAttributeXML {
    int ID = 0;
    std::string Attribute;
    float ValueMin = 0, ValueMax = 0;
};
