// PVP is fought against snapshots of other players' teams. This is the one place that talks to its service.
#pragma once
#include "battle/PVPEnemyData.h"
#include "save/base/SaveKey.h"
#include "shell/base/SingleMono.h"

class JsonValue;

class PVPDataManager : public SingleMono<PVPDataManager> {
public:
    using Answer = Callback<const std::string&>;
    static constexpr int kTeamSize = 3, kTopGrade = 4;
    static constexpr int kChallengesADay = 10, kChallengesAPurchase = 10;

    /// The opponent's team for the next fight.
    inline static Array<PVPEnemyData, kTeamSize>& EnemyData = Opponents;
    /// Diamonds for a week of 1v1: by grade, then for rank 1, 2 to 10, 11 to 50, and below.
    static constexpr Array<Array<int, 4>, kTopGrade + 1> PVPAward{{{{1000, 500, 250, 20}},
                                                                   {{1500, 750, 300, 50}},
                                                                   {{2000, 1000, 500, 80}},
                                                                   {{2500, 1250, 600, 120}},
                                                                   {{3500, 1750, 875, 150}}}};
    inline static int rankgrade = 0;  ///< the player's, as the server reported it last

    // ---- rules
    static int AwardOf(int grade, int rank);
    /// What a 1v1 result adds to the score: 5 to 46, or -5 to -26.
    static int CalculatePVPScore(bool isWin, int MyScore, int EnemyScore);
    static bool IsWeekend();
    /// The last hour of Sunday, in which no 1v1 starts.
    static bool IsSettling();

    // ---- the player's snapshot
    static JsonValue SetPlayerData();
    static JsonValue SetMultiPvpData();
    static void SendPlayerData(SAVE_KEY_ENUM type);
    /// For developers: logs what would be uploaded.
    static void SendVirtulPlayerData(SAVE_KEY_ENUM type);
    static void SendPlayerDataBack(bool, const std::string&) {}
    static int GetTotalPower(const Rows<HeroData>& list);

    // ---- the opponent
    /// Rebuilds EnemyData from the "data" of an opponent reply. False, with nothing changed, when that is no
    /// team which this game can put on the field.
    static bool ReadOpponent(const JsonValue& data, SAVE_KEY_ENUM type);
    static int GetPVPEnemyID(int roleID) { return OpponentSlot(roleID); }

    // ---- requests; the reply reaches the caller as it came
    static void GetPvpUserList(Answer callback);
    static void GetPvpUserData(const std::string& fuid, Answer callback);
    static void GetMultiPvpUserData(int group, Answer callback);
    static void AddPvpScore(bool isWin, int enemyScore, int maxCount, int myScore, Answer callback);
    static void AddMultiPvpScore(bool isWin, Answer callback);
    static void getPvpRank(int limit, Answer callback);
    static void getMultiPvpRank(int count, Answer callback);
    /// Reports a fight whose result never reached the server, as a loss.
    static void CheckNotUpload();

    // ---- what 1v1 keeps
    /// The price of the next draw of an opponent.
    static void SaveGold(int gold);
    static int ReadGold();
    /// "0": none was ever chosen, "-1": the chosen one was fought.
    static void SaveEnemyUID(const std::string& uid);
    static std::string ReadEnemyUID();
    static void SaveChallengeNum(int count);
    static int ReadChallengeNum();
    /// Changes the stored count, which a new day may have renewed since a panel read it. Answers the new one.
    static int AddChallenges(int count);
    /// "ENEMYSCORE_MYSCORE" from the start of a fight until its result is taken.
    static void SaveNotUpload(const std::string& scores);
    static std::string GetNotUpload();

private:
    inline static int unansweredScores_ = 0;
};
