#pragma once
#include "pvp/PVPEnemyData.h"
#include "shell/base/SingleMono.h"

/// Holds the opponent's team for the next fight.
class PVPDataManager : public SingleMono<PVPDataManager> {
public:
    inline static Array<PVPEnemyData, 3> EnemyData;

    /// The slot of the first hero with this id; 0, with a line in the log, when there is none.
    static int GetPVPEnemyID(int roleID);
    static int GetTotalPower(const Rows<HeroData>& list);
};
