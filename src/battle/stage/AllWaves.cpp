/*
 * Writes a wave as text and reads it back; parsing splits at ':' and skips empty pieces, so a
 * closing ':' adds no entry.
 */
#include "battle/stage/AllWaves.h"

#include "engine/core/Strings.h"

std::string AllWaves::ToString(const AllWaves& wave) {
    std::string text;
    for (const EnemyWave& entry : wave.waves) text += entry.ToString();
    return text + "=";
}

AllWaves AllWaves::Parse(std::string_view data) {
    AllWaves wave;
    for (const std::string& entry : engine::Split(data, ':'))
        if (!entry.empty()) wave.waves.push_back(EnemyWave::Parse(entry));
    return wave;
}
