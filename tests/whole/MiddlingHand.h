// Plays a battle by stick and keys, but not well: it looks up every 0.4 s, steps out of every second red mark
// only, changes no hero and drinks nothing. It holds the attack, and presses what skill is ready.
#pragma once
#include <random>

#include "shell/base/Prelude.h"

class MiddlingHand {
public:
    /// One that never steps aside plays alike, but stays in every red mark.
    explicit MiddlingHand(int seed, bool stepsAside = true)
        : chance_(static_cast<unsigned>(seed)), stepsAside_(stepsAside) {}
    /// To be called before each frame of a battle that runs.
    void Play();

private:
    struct Mark {
        Ref<Object> by;
        double since = 0;
        bool heeded = false;
    };

    /// The way out of those that are heeded; none where the hero is safe.
    Vec3 LookAtMarks(Vec3 at);

    std::mt19937 chance_;  ///< of its own: what it does moves nothing that the battle draws
    bool stepsAside_;
    double nextLook_ = 0;
    List<Mark> marks_;    ///< in which the hero stands, or nearly
    bool waits_ = false;  ///< beside one of them, until it is over
};
