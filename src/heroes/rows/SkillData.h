#pragma once
#include "shell/base/Prelude.h"

/// The numbers of SkillData::SkillType. The tables use 5 for passive skills and 7 for captain skills.
enum class SkillType {
    HurtSkill = 1,
    BuffSkill,
    TeamSkill,
    DeadSkill,
    AddHpSkill,
    PassiveSkill,
    ConditionSkill
};

/// A skill of the table, or a hero's own copy with its own level.
struct SkillData {
    static constexpr int kTopLevel = 6;
    static constexpr int kPassiveType = static_cast<int>(::SkillType::AddHpSkill);
    static constexpr int kCaptainType = static_cast<int>(::SkillType::ConditionSkill);

    int ID = 0;
    std::string Name, NamePic, Describe, Icon;
    int SkillType = 0;
    int CD = 0;  ///< seconds
    int TriggerRatio = 0, HurtNum = 0, HurtRate = 0;
    List<int> HurtRateAdd;  ///< per skill level
    List<int> CdRateAdd;    ///< seconds off CD, per skill level
    int HurtHpRate = 0, SuckBlood = 0, ConsumeHp = 0, Crit = 0, Clear = 0, AddHp = 0, ConditionID = 0;
    int ConditionArgu = 0, ConditionAttri = 0, ConditionNum = 0, MultiTrg = 0;
    bool noTrg = false;
    int BuffID = 0, BuffTarget = 0;
    float BuffRound = 0;  ///< seconds
    int BuffRatio = 0;    ///< percent
    int PassiveAttri = 0, PassiveNum = 0, PassiveType = 0;
    int AttackType = 0;  ///< what HurtRateAdd raises: 0 physical, 1 energy damage, 2 healing, 3 a form's
                         ///< time, 4 clones, 5 an effect's time
    std::string NeedIcon;
    int Level = 1;
    int MaxLevel = 0;

    int CurrentHurtRateAdd() const { return HurtRateAdd[std::max(0, Level - 1)]; }
    /// Levels 1 and 2 both read the second entry.
    int CurrentCdRateAdd() const {
        return CdRateAdd[std::min(CdRateAdd.Count() - 1, std::max(1, Level - 1))];
    }
};
