#pragma once
#include <string>

/// A virtual opponent; texts hold three values, separated by commas.
struct PlayerDataXml {
    std::string uid;
    int PlayerLv = 0;
    std::string roleId, roleLv, roleStar;
    int score = 0, power = 0, vip = 0;
    std::string HP, Attack, PhysicsDefense, MagicDefense, Speed, Dodge, IgnoreDefense, CritChance, CritDamage;
    std::string AbnormalCondition, ColdDown;
};
