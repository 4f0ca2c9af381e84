#pragma once

/// What a tie gives at one level.
struct TiesPlues {
    int Id = 0;  ///< part 1..3
    int Level = 0;
    int Plues1 = 0;  ///< percent of the partner's first attribute
    int Plues2 = 0;
};
