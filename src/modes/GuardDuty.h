// The guard missions: whom a weekday admits, the attempts, the team, and what a battle pays.
#pragma once
#include "heroes/RoleDataManager.h"
#include "items/GoodsInfo.h"

/// Whom a weekday admits.
struct GuardArea {
    const char* text;
    AttributeEnum attribute;
    int attributeId;  ///< 0: every hero

    /// Sunday is 0; none for a number that is no day.
    static std::optional<GuardArea> Of(int day);
    static int Today();
    /// The player's own, in the order of the roster.
    static Rows<HeroData> Heroes(AttributeEnum attribute, int attributeId);
};

class GuardDuty {
public:
    static constexpr int kStage = 400;
    static constexpr int kExtraAttemptVip = 4;
    static constexpr const char* SAVE_POLICE_DATA = "police";
    inline static int remainTimes = 1;
    inline static int todayPolice = 0;  ///< 1 once a battle was settled today
    /// Three slots. It lasts for the run and is not saved.
    inline static Rows<HeroData> policeHeroDataList = Rows<HeroData>(RoleDataManager::kTeamSize);

    static int Allowance();
    static int GetRemainTimes();
    static int GetTodayPoliceData() { return todayPolice; }
    static bool CanShowRedpoint();

    static void ReadData();
    static void SaveData(bool send);
    /// The daily reset.
    static void ClearData();
    static void ReduceTimes();
    static void SaveTodayPolice();
    /// One attempt more for a high VIP, up to two.
    static void ResetEnterTimes();
    /// At the start: from here on the rise to the VIP level with the extra attempt brings it at once.
    static void OnVIPUp();

    inline static int paidGold = 0;  ///< by the last battle
    /// Pays a battle, won or lost, and spends its attempt.
    static void Settle(const List<GoodsInfo>& pickups, int bossGold);
};
