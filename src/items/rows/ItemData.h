#pragma once
#include <string>

#include "data/base/IntList.h"

/// An item of the table, or one entry of the backpack with its amount.
struct ItemData {
    int ItemID = 0;
    int ItemType = 0;  ///< 5: hero fragment; every other kind is a prop
    std::string ItemName, ItemIcon, Describe;
    int CanBeUsed = 0;
    int PileAmount = 0;  ///< below 2: does not stack
    int ForHero = 0, NeedQuality = 0, ToQuality = 0, SellPrice = 0;
    int Value = 0;  ///< experience, energy or minutes, by kind
    int ForRoleID = 0, GiftID = 0;
    IntList SceneID;  ///< where it is found: stage and mode ids, -1 the fragment month card, -2 a special way
    int Quality = 0, Amount = 0;
};
