// The one way to buy: price, goods and count change memory and save in one call, and what is shown comes
// after. More of its source: recharge/PayManager.cpp.
#pragma once
#include "items/Deal.h"

namespace Deals {

/// How often it may be bought at present.
int Left(const Deal& deal);

/// Says so when it is sold out or can't be paid. Otherwise pays, grants and counts; runs `then`, with which a
/// window closes; and shows the goods. True when all that is done: money waits for the store's answer, and
/// many diamonds for the player's.
bool Buy(const Deal& deal, Callback<> then = {});

/// What is paid for already: grants and counts, and tells what the player got.
List<GoodsInfo> Deliver(const Deal& deal);

/// Several of it at once. What is counted and marked is so once.
Deal Times(Deal deal, int times);

/// The goods as this player would get them: fragments for a hero who is owned, diamonds for a skin.
List<GoodsInfo> ForPlayer(List<GoodsInfo> goods);

// ---- Goods without a price

/// From the columns of a table.
List<GoodsInfo> GoodsOf(const List<int>& ids, const List<int>& counts);

/// Tells what the player got.
List<GoodsInfo> Grant(const List<GoodsInfo>& goods, OUTPUTTYPE source);
/// The same with the window of received goods.
void Give(const List<GoodsInfo>& goods, OUTPUTTYPE source, Callback<> onClose = {});
/// What a developers' button brings; nothing in the players' game.
void GiveForTest(const List<GoodsInfo>& goods);

/// Asks the store for money. PayManager carries it out.
void Charge(const Deal& deal, Callback<> paid);

}  // namespace Deals
