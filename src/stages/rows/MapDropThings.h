#pragma once

enum class ThingType { Item = 0, Card = 1, Rune = 2, Equipment = 3, Zecter = 4, Gift = 5 };

/// One rolled drop of a stage.
struct MapDropThings {
    int ID = 0;
    int Num = 0;
    int Quality = 0;
    ThingType type = ThingType::Item;
};
