// What follows when there is too little of something: the same wherever it runs short.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

/// A place where more of an item is to be had.
struct ItemWay {
    /// In this order the ways are shown, and those of one kind by what one costs.
    enum Price { Free, ForGold, ForHonour, ForDiamonds, ForMoney };
    Price price = Free;
    std::string place, terms;  ///< "Guild shop", "5 for 1500 gold"
    std::string icon;
    Callback<> go;
    float forOne = 0;
};

/// Those that are open to this player now, the free ones first. wiring/ItemWays.cpp knows them.
List<ItemWay> WaysTo(AnyItem item);
/// The kind of experience chip that the player's fights bring by now.
AnyItem ChipOfNewestStage();

/// Says what is short, and offers the ways to more.
void OfferMore(AnyItem item, int needed);
/// The ways alone, and `last` what the page itself sells. One that is the only one is taken at once.
void ShowWaysTo(AnyItem item, const ItemWay& last = {});
