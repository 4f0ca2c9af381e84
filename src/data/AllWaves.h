#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "battle/stage/EnemyWave.h"

/// One wave of a battle area.
struct AllWaves {
    std::vector<EnemyWave> waves;

    /// The entries' texts and a closing "=".
    static std::string ToString(const AllWaves& wave);
    /// `data` without its closing "=".
    static AllWaves Parse(std::string_view data);
};
