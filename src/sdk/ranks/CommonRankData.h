// A leaderboard as the SDK's rank service sends it.
#pragma once
#include "shell/base/Prelude.h"

struct CommonRankItem {
    std::string uid, nickname;
    int rankNum = -1;
    float score = -1;
    float scoreExt = -1;
    std::string ToString() const;
};

struct CommonRankData {
    Shared<CommonRankItem> myRank;  ///< none when the reply has no entry of the player
    List<CommonRankItem> ranks;
    std::string data;  ///< the whole reply
    static CommonRankData ParseCommonRankData(const std::string& data);
};
