#pragma once
#include <vector>

/// The two capsules that a capsule hero costs.
struct CapsuleData {
    int ID = 0, HeroID = 0;
    std::vector<int> CapsuleId;
    std::vector<int> Capsule1;  ///< counts: [0] to fuse it, then per quality
    std::vector<int> Capsule2;
};
