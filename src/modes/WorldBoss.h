// The world boss: one for each weekday, at three difficulties. Only a win spends an attempt or a hero.
#pragma once
#include "shell/base/KeptMoment.h"

struct HeroData;
struct SkillData;

/// The attempts and the first-pass awards. A slot is one boss at one difficulty.
class WorldBoss {
public:
    static constexpr int kAttempts = 5, kDifficulties = 3, kSlots = 7 * kDifficulties;
    static constexpr int kMondayStage = 1201;

    inline static int remainNum = 0;
    inline static int todayFightNum = 0;  ///< 1 once a fight was won today
    inline static ServerMoment currentDate;
    inline static List<int> gotAward = List<int>(kSlots, 0), firstPass = List<int>(kSlots, 0);
    // What is being looked at.
    inline static int todayIndex = 0;  ///< Monday is 0
    inline static int currentPos = 0;  ///< the difficulty

    static int Weekday();
    /// The stages stand by difficulty, and then by day.
    static int DayOf(int stage) { return (stage - kMondayStage) % 7; }
    static int SlotOf(int stage) { return DayOf(stage) * kDifficulties + (stage - kMondayStage) / 7; }
    static int Slot() { return todayIndex * kDifficulties + currentPos; }
    static int GetTodayWorldBoss() { return todayFightNum; }

    static void ReadData();
    static void SaveData(bool send = true);
    /// The daily reset.
    static void ClearData();
    static void ReadOldData();
    static void SaveGotAward();
    static void SaveFirstPass(int slot = Slot());
    static void OnSuccess();

private:
    // From the keys of the earlier format.
    static void ReadGotAward();
    static void ReadFirstPass();
};

/// Who fights and who lends a skill. The lists hold base ids, and last until the next choice begins.
class WorldBossTeam {
public:
    static constexpr int kFighters = 3, kHelpers = 5;
    static constexpr Array difficult{40, 50, 60};  ///< the lowest hero level, by difficulty
    static constexpr const char* SAVE_YET_USE_HERO = "worldB";

    inline static List<int> yetUseRoleId;  ///< have won today
    inline static List<int> useRoleId, helpRoleId;
    inline static Rows<HeroData> helpHero;

    static void ReadData();
    static void SaveData();
    /// The daily reset.
    static void ClearData();
    static void ReadOldData();
    static void OnSuccess();

    /// The id of the skill that a hero lends at that level.
    static int LentSkill(const Shared<HeroData>& hero, int level);
    /// Fresh copies, in the order of the helpers.
    static Rows<SkillData> GetHelpSkillData();
};
