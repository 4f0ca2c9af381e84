#pragma once
#include <string>

/// A rune: a table row, or an owned copy with its own level.
struct RunesData {
    int ID = 0;
    std::string Name, Icon, Describe;
    int Level = 0;
    int MaxLevel = 9;
    int Quality = 1;
    int Price = 0;
    int Exp = 0;  ///< what it gives when another rune consumes it
    int TotalExp = 0;
    bool isLocked = false;
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, Dodge = 0, CritChance = 0, CritDamage = 0;
    float IgnoreDefense = 0;
    float HPInc = 0;  ///< growth per level
    float AttackInc = 0, PhysicsDefenseInc = 0, MagicDefenseInc = 0, DodgeInc = 0, CritChanceInc = 0;
    float CritDamageInc = 0, IgnoreDefenseInc = 0;
};

using RuneData = RunesData;  ///< as the plain hero record RoleData holds it
