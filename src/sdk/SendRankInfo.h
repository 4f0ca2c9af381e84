// Submits values to the leaderboards and fetches their lists. Its source: net/SendRankInfo.cpp.
#pragma once
#include "shell/base/SingleMono.h"

struct HeroData;
struct ServerRankData;

enum class RANK_TYPE {
    diamond_sum = 1,
    diamond_weekly_consume,
    pvp_1v1,
    pvp_3v3,
    fighting_power,
    role_highest_fighting_power
};

class SendRankInfo : public SingleMono<SendRankInfo> {
public:
    /// `heroData` is for the board of the strongest heroes. With `isTest` it is posted in the name of `uid`.
    static void SendRankData(RANK_TYPE type, int value, Shared<HeroData> heroData = nullptr,
                             const std::string& uid = "", bool isTest = false);
    static void GetRankData(RANK_TYPE type, Callback<const std::string&> onGetOver,
                            const std::string& uid = "");
    /// None, with a pop-up, when the reply is no leaderboard.
    static Shared<ServerRankData> AnalyRankData(const std::string& jsonStr);

private:
    static Routine PostForTest(std::string uid, std::string type, std::string value);
};
