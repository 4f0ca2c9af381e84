#pragma once
#include "shell/base/Prelude.h"

/// Three against three goes on with what the last fight left.
struct HealthLeft {
    inline static Dictionary<int, int> MutliPvPHp;  ///< by base id; a hero who has not fought has no entry
};
