// What a fight against another player's team brings, 1v1 or 3v3.
#pragma once
#include "net/replies/PvpData.h"

class DuelResult {
public:
    inline static int isWin = 0;  ///< 1 or 0
    /// What the 1v1 adds to the score; of that, the bonus of a streak. From the reply, once it is there.
    inline static int score = 0, winStreakScoreAdd = 0;

    /// Reports the fight and counts it, once, as soon as it is decided.
    static void Book(bool won);
    static bool Is3v3();
    /// A reply may come before the panel is shown, and after it is gone.
    static void AddScoreCallBack(const std::string& backValue);
    static void AddMultiScoreCallBack(const std::string& backValue);

protected:
    inline static int scoreBefore_ = 0;

private:
    static void Book1v1();
    static void Book3v3();
};

/// What a 1v1 is about, as its ready panel names it.
struct DuelTerms {
    inline static ::MyInfo myRankInfo;
    inline static int WinScoreValue = 0, LoseScoreValue = 0;  ///< against the opponent who is shown
    inline static int enemyScore = 0;                         ///< of the opponent who is fought
};
