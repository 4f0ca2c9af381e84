/*
 * Plain data without methods; both ids start at zero, texts and lists empty.
 */
#pragma once
#include <string>
#include <vector>

/// A world-boss stage.
struct BossInfo {
    int MapId = 0, RoleId = 0;
    std::string Info;
    std::vector<int> Drops, DropNum;
    std::string Describe;
    std::vector<int> Level;
    std::string Model;
};
