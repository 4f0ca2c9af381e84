// What a dispatch mission brought. It is drawn and granted when the mission is claimed, before it is shown.
#pragma once
#include "hometown/AirportMissions.h"

struct HeroData;
struct ItemData;

/// Also the number of fragments that it brings.
enum class COMPLETE_STATE_ENUM {
    失败,
    普通通关,
    优秀通关,
    完美通关,
    Failed = 失败,
    Plain = 普通通关,
    Good = 优秀通关,
    Perfect = 完美通关
};

struct MissionOutcome {
    COMPLETE_STATE_ENUM completeState = COMPLETE_STATE_ENUM::Failed;
    Rows<ItemData> debrisData;
    Rows<HeroData> heroDataList;  ///< those who were sent
    Rows<HeroData> before;        ///< copies of them, without the mission's experience

    static MissionOutcome Settle(const AirportData& mission, const AirportMissionData& flown);

private:
    void InitData(const List<int>& heroes);
    void CalculateStateAndDebris(const AirportData& mission, int prob, int luckyNum, int successNum);
    void AddDebris() const;
    void AddHeroExp(int exp) const;
};
