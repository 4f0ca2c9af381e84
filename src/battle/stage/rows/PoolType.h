#pragma once

/// Where the pool looks for a template that it doesn't hold yet.
enum class PoolType {
    Normal = 0,    ///< "Prefab/NAME", or its lighter variant for the quality
    BuffIcon = 1,  ///< "BuffIcon/bufficon", whatever the name
    Buff = 2,      ///< "Buff/NAME"
    Enemy = 3,     ///< "Enemy/NAME"
};
