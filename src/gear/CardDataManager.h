// The stat cards that the player owns.
#pragma once
#include "shell/SingleMono.h"

class CardDataManager : public SingleMono<CardDataManager> {
public:
    void DeleteAllCard();
};
