#pragma once
#include <string>
#include <string_view>

#include "battle/stage/rows/EnemyWave.h"
#include "shell/base/Prelude.h"

/// One wave of a battle area.
struct AllWaves {
    List<EnemyWave> waves;

    /// The entries' texts and a closing "=".
    static std::string ToString(const AllWaves& wave);
    /// `data` without its closing "=".
    static AllWaves Parse(std::string_view data);
};
