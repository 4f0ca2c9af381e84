// The plasma spark tower.
#pragma once
#include "shell/base/Prelude.h"

struct ZectersData;

/// One tower.
struct PSTData {
    int AwardGold = 0, AwardHonorCoin = 0;
    int AwardBox = 0;  ///< a gift pack
};

class PSTDataManager {
public:
    inline static List<PSTData> TowerList;
    inline static int CurrentTower = 0;

    /// The bonus of a win with the heroes of the day.
    static List<Shared<ZectersData>> getDropZecter(int id);
    /// Daily reset of the tower.
    static void ClearData();
    /// Passes the current tower, opens the next and spends an entry.
    static void CompleteLevel();
};
