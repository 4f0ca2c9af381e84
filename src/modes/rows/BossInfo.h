/*
 * Plain values of one stage: numbers start at 0, lists and texts empty.
 */
#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A world-boss stage.
struct BossInfo {
    int MapId = 0, RoleId = 0;
    std::string Info;
    List<int> Drops, DropNum;
    std::string Describe;
    List<int> Level;
    std::string Model;
};
