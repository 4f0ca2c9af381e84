// The trials that bring plasma for Zirel's forms. Each form opens one; each can be won three times a day, and
// once by each hero.
#pragma once
#include "shell/base/KeptMoment.h"

class TrialAttempts {
public:
    static constexpr int kLevels = 5, kWinsADay = 3;
    inline static List<int> remainNums = List<int>(kLevels, kWinsADay);
    inline static int selectId = 0;
    inline static ServerMoment currentDate;

    static void ReadData();
    static void SaveData();
    /// The next use reads the record again.
    static void ResetData() { yetRead = false; }
    static void OnSuccess();
    static void ReduceRemainNum(int id);
    /// The number of open levels.
    static int ChangeQualityToTimes();
    static int GetAllRemainTimes();
    static bool CanShowRedpoint();

private:
    inline static bool yetRead = false;
};

/// The heroes that have won each level today, by base id.
class TrialHeroes {
public:
    static constexpr int mapBeginId = 500;
    inline static int selectId = 0, mapId = mapBeginId;
    inline static List<List<int>> usedRoleId;
    inline static List<int> canntUseId;  ///< of the level that is entered
    inline static ServerMoment currentDate;

    static void OnShow(int id);
    static void ReadData();
    static void SaveData();
    /// The next use reads the record again.
    static void ResetData() { yetRead = false; }
    static void ReadCanntUseId();
    /// After a win.
    static void SaveCanntUseRoleId();

private:
    inline static bool yetRead = false;
};
