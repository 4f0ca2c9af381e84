// Plays a battle by stick and keys, but not well: it looks up every 0.4 s, steps out of every second red mark
// only, changes no hero and drinks nothing. It holds the attack, and presses what skill is ready.
#pragma once
#include <random>

#include "shell/base/Prelude.h"

class MiddlingHand {
public:
    explicit MiddlingHand(int seed) : chance_(static_cast<unsigned>(seed)) {}
    /// To be called before each frame of a battle that runs.
    void Play();

private:
    std::mt19937 chance_;  ///< of its own: what it does moves nothing that the battle draws
    double nextLook_ = 0, fleesFrom_ = 0, fleesUntil_ = 0;
    Vec3 away_;
    bool stoodInMark_ = false;
};
