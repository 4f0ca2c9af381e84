/*
 * Describes the purchase of one horn for 100 diamonds. The number bought is kept in Preferences
 * under one key, which payment raises by one.
 */
#include "chat/ChatOffers.h"

#include "engine/storage/Preferences.h"
#include "shell/base/Say.h"

static constexpr const char* kHornsKey = "WorldMsgCount";

Deal ChatOffers::Horn() {
    constexpr int kDiamonds = 100;
    Deal deal;
    deal.price = {{AllItems::Diamond, kDiamonds, 0}};
    deal.effect = [] { Preferences::SetInt(kHornsKey, Horns() + 1); };
    deal.unpaid = [] { Tell("钻石不够"); };
    return deal;
}

int ChatOffers::Horns() { return Preferences::GetInt(kHornsKey); }
