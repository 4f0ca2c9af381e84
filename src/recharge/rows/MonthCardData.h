#pragma once
#include <string>

/// A good of the skin shop's month card.
struct MonthCardData {
    int ID = 0, ItemID = 0;
    std::string Name;
    int Num = 0, Type = 0, Quality = 0, HeroId = 0;
};
