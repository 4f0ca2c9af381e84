// Ways into the corners of the game that a random hand would hardly ever find: they want a long row of the
// right presses, a certain day, or hours of waiting.
#pragma once
#include "trials/Hand.h"

struct Entrance {
    static constexpr int kOwnsEverything = -1;

    std::string panel;  ///< which is shown after the steps
    Steps steps;        ///< from the main screen
    int stagesWon = kOwnsEverything;
};

/// For a day on which the hero event runs.
const List<Entrance>& Entrances();
