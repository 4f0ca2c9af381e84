#pragma once
#include <vector>

/// What a building does at one level.
struct BuildEffect {
    int Id = 0, Level = 0;
    std::vector<float> Num;
};
