// Draws from two gift packs for a stone: one summon a day is free, and ten at once count as one.
#pragma once
#include "items/Deal.h"

struct DailySummons {
    AllItems stone;
    int onePack, tenPack;  ///< rows of the gift table
    DailyCount &freeCall, &remainNum;
    OUTPUTTYPE source = OUTPUTTYPE::NotSent;

    Deal One() const;
    Deal Ten() const;

private:
    Deal ForStones(int stones) const;
};
