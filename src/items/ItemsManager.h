// Currencies and the backpack.
#pragma once
#include "shell/Prelude.h"

class ItemsManager {
public:
    static ItemsManager& Instances();
    /// How many the player owns.
    int GetItems(int itemID);
};
