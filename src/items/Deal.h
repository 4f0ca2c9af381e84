// A purchase as data: what it costs, what it brings, how often. Deals::Buy carries it out.
#pragma once
#include "items/DailyCount.h"
#include "items/GoodsInfo.h"
#include "sdk/log/LogData.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/KeptMoment.h"
#include "shell/base/Prelude.h"

/// How often something may still be bought, and who counts.
struct Limit {
    std::function<int()> left;  ///< none: as often as the player likes
    Callback<> count;
    /// Each day has its own. What is paid with money is asked for on one day and may be answered on another:
    /// it uses up the day on which it was asked for.
    bool isDaily = false;

    Limit() = default;
    Limit(std::function<int()> howOften, Callback<> book)
        : left(std::move(howOften)), count(std::move(book)) {}
    /// So many a day.
    Limit(DailyCount& bought, int aDay)
        : left([&bought, aDay] { return aDay - bought; }), count([&bought] { bought += 1; }), isDaily(true) {}

    /// The same for an order of that day, as `ServerClock::Day` counts.
    Limit OfOrder(int day) const {
        Limit order = *this;
        if (isDaily && day != 0)
            order.count = [day, count = count] {
                if (day == ServerClock::Day()) count();
            };
        return order;
    }
};

void ShowReceived(const List<GoodsInfo>& goods);

struct Deal {
    List<GoodsInfo> price;             ///< in the game's own goods, all or nothing;
    AllItems offer = AllItems::Other;  ///< or in money: what the pay configuration calls it,
    int offerCount = 1;                ///< and how many of that,
    int about = 0;                     ///< and for which hero, if it is for one

    List<GoodsInfo> goods;  ///< a hero's count is the level; what is owned comes as Deals::ForPlayer says
    std::function<List<GoodsInfo>()> draw;  ///< in their place: what chance gives, once it is paid
    Callback<> effect;  ///< what it brings besides, after them: a card's days, a mark in a record
    Limit limit;
    const char* soldOut = "Exceeded purchase limit";
    bool agreed = false;  ///< what sells it has asked already: no second question for many diamonds
    Callback<> unpaid;    ///< in place of the question where to get what is short
    /// Once all is saved. As a rule the window of received goods.
    Callback<const List<GoodsInfo>&> show = ShowReceived;

    // For the log
    OUTPUTTYPE source = OUTPUTTYPE::CurrencyExchange;
    LPayReason reason = LPayReason::BuyItem;
    AnyItem purpose = AllItems::Other;
    int level = 1;
};
