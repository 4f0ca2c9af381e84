#pragma once
#include <string>

/// A hero that a chase order offers as opponent.
struct BattleHero {
    int ID = 0;
    std::string RoleName;
    int RoleID = 0, Level = 0, Quality = 0;
    float Attack = 0, HP = 0, MagicDefense = 0, PhysicsDefense = 0, Dodge = 0;
    int CritChance = 0, CritDamage = 0, ColdDown = 0, IgnoreDefense = 0, AntiPd = 0, AntiMd = 0, AntiCrit = 0;
    int HitRate = 0, AntiIgoD = 0, AntiCriDmg = 0;
};
