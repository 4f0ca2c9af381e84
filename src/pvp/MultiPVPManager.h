// What three against three keeps from battle to battle.
#pragma once
#include "shell/base/Prelude.h"

class MultiPVPManager {
public:
    inline static Dictionary<int, int> MutliPvPHp;  ///< health that each hero has left, by its base id
};
