#pragma once

/// Price of one step of a hero's tie.
struct TiesCondition {
    int ID = 0;
    int Part = 0;       ///< 1..3
    int Condition = 0;  ///< stars that the partner needs
    int Level = 0;      ///< the level that is left
    int Price = 0;      ///< plasma
    int TiesStone = 0;
};
