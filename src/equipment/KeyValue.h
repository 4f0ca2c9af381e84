#pragma once
#include <string>

/// One line of a stat display.
struct KeyValue {
    std::string Key;
    float Value = 0;
};
