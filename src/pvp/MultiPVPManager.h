// What three against three keeps from battle to battle.
#pragma once
#include "shell/base/Prelude.h"

class MultiPVPManager {
public:
    inline static Dictionary<int, int> MutliPvPHp;  ///< health that each hero has left, by its base id
    /// The saved team: hero ids, -1 for an empty slot. Empty when none was saved.
    static List<int> GetPlayRoleList();
};
