// The older board of the SDK's game-rank reply. Nothing asks for it.
#pragma once
#include "shell/base/Prelude.h"

struct LRankUser {
    std::string nickName = "--";
    std::string userId;
    std::string score = "0";
    int rank = 0;
    bool mySelf = false;
    void LogShow() const;
};

struct LRankData {
    std::string overTime, userCount, imageUrl;
    LRankUser mSelf;
    List<LRankUser> rankUsers;
};
