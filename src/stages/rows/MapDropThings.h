#pragma once

#include "items/rows/ThingType.h"

/// One rolled drop of a stage.
struct MapDropThings {
    int ID = 0;
    int Num = 0;
    int Quality = 0;
    ThingType type = ThingType::Item;
};
