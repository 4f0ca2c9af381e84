/*
 * Lists a skill's members for generic code such as copying.
 */
#include "heroes/rows/SkillData.h"

#include "engine/core/Fields.h"

FIELDS(SkillData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(NamePic);
    FIELD(Describe);
    FIELD(Icon);
    FIELD(SkillType);
    FIELD(CD);
    FIELD(TriggerRatio);
    FIELD(HurtNum);
    FIELD(HurtRate);
    FIELD(HurtRateAdd);
    FIELD(CdRateAdd);
    FIELD(HurtHpRate);
    FIELD(SuckBlood);
    FIELD(ConsumeHp);
    FIELD(Crit);
    FIELD(Clear);
    FIELD(AddHp);
    FIELD(ConditionID);
    FIELD(ConditionArgu);
    FIELD(ConditionAttri);
    FIELD(ConditionNum);
    FIELD(MultiTrg);
    FIELD(noTrg);
    FIELD(BuffID);
    FIELD(BuffTarget);
    FIELD(BuffRound);
    FIELD(BuffRatio);
    FIELD(PassiveAttri);
    FIELD(PassiveNum);
    FIELD(PassiveType);
    FIELD(AttackType);
    FIELD(NeedIcon);
    // Belongs to the list because a hero's copy has its own level, which picks the entry of the
    // per-level lists: at level 3 both HurtRateAdd and CdRateAdd read index 2.
    FIELD(Level);
    FIELD(MaxLevel);
}
