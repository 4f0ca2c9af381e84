#pragma once

/// What one hero quality costs and gives.
struct RoleQuality {
    int Level = 0;  ///< the quality, 1..6
    int Sell = 0;
    int Need = 0;  ///< fragments for a hero of this quality, and to advance to it
    int MaxLevel = 0, Skill1 = 0, Skill2 = 0, Skill3 = 0, Skill4 = 0, Skill5 = 0, Skill6 = 0;
    float AttackRatio = 0, HPRatio = 0, MDRatio = 0, PDRatio = 0;
};
