// The chase orders: a lent hero fights for a stake, and a win pays a multiple of it, at times below one. Each
// level plays a scripted run of multipliers, drawn from a pool.
#pragma once
#include "shell/base/KeptMoment.h"
#include "stages/rows/MapDropThings.h"

struct BattleHero;
struct BattleOrder;
struct BattleTown;
struct BattleTownConfig;
struct BattleTownRoll;
struct GiftBattle;
struct HeroData;

class ChaseOrders {
public:
    static constexpr int kLevels = 5, kFirstStage = 801;
    static constexpr int kRunLength = 34;  ///< multipliers of a pool
    static constexpr int kNoPool = -1;

    // ---- The level that is looked at, and how its last win was paid
    inline static int currentSelectLevel = 0;
    inline static int currentLevelCost = 0;
    inline static int currentCostType = 0;  ///< the currency's id
    inline static float multi = 1;          ///< of the last win
    inline static bool isFirstWin = false;  ///< of today
    inline static int currentRatePool = 0;

    // ---- The record: by level, for good, for the day
    inline static List<int> currentRateProgress = List<int>(kLevels, 0);
    inline static List<int> currentPool = List<int>(kLevels, kNoPool);
    inline static int firstTime = 0;  ///< 1 once any reward was rolled
    inline static ServerMoment currentDate;
    inline static int todayWinNum = 0, todayRemainCount = 0;
    inline static List<int> usedId;

    static void ReadData();
    static void SaveData();
    /// The daily reset.
    static void ClearData();
    /// The next use reads the record again.
    static void ResetData() { yetRead = false; }

    static int GetTodayWin();
    static int GetTodayRemainCount();
    static const List<int>& GetUsedRoleId();
    /// A day's fights at the present VIP level.
    static int GetAllNums();
    static bool CanShowRedpoint();
    static void SetTodayRemainCount(int num);
    static void SetUsedId(int roleId);
    static void OnSuccess();
    static void OnFail();

    // ---- The tables
    static const Rows<BattleTown>& btList();         ///< stakes and pools, by level
    static const Rows<BattleTownConfig>& btcList();  ///< multipliers and what comes with them, by level
    static const Rows<BattleTownRoll>& btrList();    ///< runs, by pool - 1
    static const Rows<GiftBattle>& gbList();         ///< by gift - 1

    static void SelectLevel(int level);
    /// A hero outside of the roster, with the row's stats.
    static Shared<HeroData> LendHero(const BattleHero& row);
    /// The chosen level's fight with that hero, who is used up for today.
    static BattleOrder Order(const BattleHero& row);
    /// Rolls what a win gives; the first row is the currency.
    static List<MapDropThings> GetCTDropThings(int level);
    /// A currency's name.
    static std::string TypeChange(int type);

private:
    // All of the record is written each time.
    static void SaveFirstTime() { SaveData(); }
    static void SavePool() { SaveData(); }
    static void SaveProgress() { SaveData(); }
    static int GetRatePool(int level, const List<float>& props);
    static void GetRateMulti(int level);

    inline static bool yetRead = false;
    inline static int allowance = 0;  ///< the day's fights that todayRemainCount is counted from
};
