// Leaderboards and lists of rivals, as the services send them.
#pragma once
#include "net/replies/PvpData.h"
#include "save/base/PlayerData.h"

/// One player of a list.
struct UserData {
    std::string uid;
    PlayerData baseData;
    PvpData pvpData;  ///< a plain team of three when the reply has none
    int score = 0, rank = 0, level = 0, wins = 0, total = 0, still_win = 0;
    /// Throws strict::BadReply.
    static UserData Parse(const JsonValue& obj);
};

struct Role_Info {
    int roleId = 0, roleLevel = 0, roleQuality = 0;
};

struct ServerRankData {
    int status = 0;
    std::string msg;
    List<UserData> ranking_info;
    int type = 0;  ///< a RANK_TYPE
    MyInfo myRank;
    List<Role_Info> role_info;  ///< on the board of the strongest heroes: one for each player
    /// None when the reply can't be read.
    static Shared<ServerRankData> Parse(const std::string& jsonStr);
};

/// A PVP list.
struct ServerJsonArray {
    int status = 0;  ///< with 0 there is nothing but `msg`
    std::string msg;
    List<UserData> list;
    MyInfo myInfo;
    int count = 0;
    /// None when the reply can't be read.
    static Shared<ServerJsonArray> Parse(const std::string& jsonString);
};

/// What the guild service says to an action.
struct URLbackInfo {
    int status = 0;  ///< 1: done
    std::string msg;
    int data = 0;  ///< 1 when an object came with it
    static URLbackInfo Parse(const std::string& jsonString);
};
