#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A skill of the table, or a hero's own copy with its own level.
struct SkillData {
    int ID = 0;
    std::string Name, NamePic, Describe, Icon;
    int SkillType = 0, CD = 0, TriggerRatio = 0, HurtNum = 0, HurtRate = 0;
    List<int> HurtRateAdd;  ///< per skill level
    List<int> CdRateAdd;    ///< per skill level
    int HurtHpRate = 0, SuckBlood = 0, ConsumeHp = 0, Crit = 0, Clear = 0, AddHp = 0, ConditionID = 0;
    int ConditionArgu = 0, ConditionAttri = 0, ConditionNum = 0, MultiTrg = 0;
    bool noTrg = false;
    int BuffID = 0, BuffTarget = 0;
    float BuffRound = 0;
    int BuffRatio = 0, PassiveAttri = 0, PassiveNum = 0, PassiveType = 0, AttackType = 0;
    std::string NeedIcon;
    int Level = 1;
    int MaxLevel = 0;
};
