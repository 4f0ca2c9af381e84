#pragma once
#include "shell/base/Prelude.h"

/// The two capsules that a capsule hero costs.
struct CapsuleData {
    int ID = 0, HeroID = 0;
    List<int> CapsuleId;
    List<int> Capsule1;  ///< counts: [0] to fuse it, then per quality
    List<int> Capsule2;
};
