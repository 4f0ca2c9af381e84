// What the guild service tells of a player. A reply that can't be read has status 0.
#pragma once
#include "shell/base/Prelude.h"

struct ChatInfo {
    std::string allianceName, uid, name, icon;
    int vipLevel = 0, fight = 0;
    List<int> tids, lvs, sts;  ///< the team's heroes, their levels and their stars
    int rank = 0;              ///< the arena's grade
    int likeNum = 0, status = 0;
    std::string msg;

    static ChatInfo Parse(const std::string& jsonString);
};

struct LikeInfo {
    int num = 0, status = 0;
    std::string msg;

    static LikeInfo Parse(const std::string& jsonString);
};
