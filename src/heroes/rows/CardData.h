#pragma once
#include <string>

#include "shell/base/Prelude.h"

struct CardAttribute;
struct SkillData;

/// A stat card: a table row, or an owned copy whose stats follow from its attributes.
struct CardData {
    // What a bag is sorted by and saved comes first: of thousands only that is read then.
    int id = 0;
    int Quality = 1;
    List<Shared<CardAttribute>> Attribute;
    std::string name, icon;
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, Dodge = 0, CritChance = 0, CritDamage = 0;
    float ColdDown = 0, IgnoreDefense = 0, AntiPd = 0, AntiMd = 0, AntiCri = 0, HitRate = 0, AntiIgoD = 0;
    float AntiCriDmg = 0;
    int Skill = 0;  ///< works at quality 6 only
    Shared<SkillData> cardSkill;
};
