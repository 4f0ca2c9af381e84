/*
 * Lists the members of a buff row, in the order in which the struct declares them, so that generic
 * code can reach them by name; all of the struct's members are listed, and one that is added there
 * has to be added here too, or the field macros won't know of it.
 */
#include "battle/skills/rows/BuffData.h"

#include "engine/core/Fields.h"

FIELDS(BuffData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Describe);
    FIELD(Icon);
    FIELD(Status);
    FIELD(Type);
    FIELD(isBad);
    FIELD(TriggerRate);
    FIELD(AttackAdd);
    FIELD(HurtRate);
    FIELD(ReduceHurtRate);
    FIELD(MagicDefenseAdd);
    FIELD(PhysicsDefenseAdd);
    FIELD(Cooldown);
    FIELD(SpeedAdd);
    FIELD(HitAdd);
    FIELD(DodgeAdd);
    FIELD(CritRate);
    FIELD(ConsumeHpRate);
    FIELD(PerHurt);
    FIELD(PerResumeHp);
    FIELD(isRemove);
    FIELD(ImmuneRound);
    FIELD(Invalidphysics);
    FIELD(Invalidmagic);
    FIELD(ResumeAdd);
    FIELD(SuckBlood);
    FIELD(Influence);
    FIELD(TimeInf);
    FIELD(MaxTime);
    FIELD(AtkNum);
    FIELD(AntiPd);
    FIELD(AntiMd);
    FIELD(AntiCri);
    FIELD(HitRate);
    FIELD(AntiIgoD);
    FIELD(AntiCriD);
    FIELD(Dodgeup);
    FIELD(Critup);
    FIELD(IsSuperpose);
    FIELD(BuffPoint);
    FIELD(BuffEffectName);
    FIELD(DebuffAdd);
    FIELD(CD);
    FIELD(IgnoreDefense);
}
