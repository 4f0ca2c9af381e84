#pragma once
#include <string>
#include <string_view>

enum class PointEnum { GroundPoint = 0, BossPoint = 1, SpecialPoint = 2 };

/// One spawn entry of a wave.
struct EnemyWave {
    std::string enemy;  ///< template
    int count = 0;
    int level = 1;
    int money = 0, Slv = 0, ID = 0;
    bool isBoss = false;
    float deley = 0;  ///< seconds
    PointEnum birthPoint = PointEnum::GroundPoint;
    int PointName = 0;  ///< spawn group

    /// The fields in their order, joined by ";" and closed by ":".
    std::string ToString() const;
    /// Takes the text without its ":". Throws std::runtime_error when it is no entry.
    static EnemyWave Parse(std::string_view text);
};
