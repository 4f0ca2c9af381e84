#pragma once
#include "shell/base/Prelude.h"

/// What a building does at one level.
struct BuildEffect {
    int Id = 0, Level = 0;
    List<float> Num;
};
