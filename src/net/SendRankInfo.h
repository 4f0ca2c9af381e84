// Submits values to the leaderboards.
#pragma once
#include "shell/base/Prelude.h"

// Offers one static call that sends an integer to the board a RANK_TYPE names, with an optional
// hero.
struct HeroData;

// Only the first number is given, so the rest count on from it up to role_highest_fighting_power
// at 6.
enum class RANK_TYPE {
    diamond_sum = 1,
    diamond_weekly_consume,
    pvp_1v1,
    pvp_3v3,
    fighting_power,
    role_highest_fighting_power
};

class SendRankInfo {
public:
    static void SendRankData(RANK_TYPE type, int value, Shared<HeroData> heroData = nullptr);
};
