#pragma once
#include <string>

/// What one kind of buff does while it lives.
struct BuffData {
    int ID = 0;
    std::string Name, Describe, Icon;
    int Status = 0;
    int Type = 0;  ///< 3: stays in the actor's list without effect
    int isBad = 0, TriggerRate = 0, AttackAdd = 0;
    int HurtRate = 0;  ///< percent of the actor's attack
    int ReduceHurtRate = 0, MagicDefenseAdd = 0, PhysicsDefenseAdd = 0;
    int Cooldown = 0;  ///< percent points
    int SpeedAdd = 0;  ///< percent
    int HitAdd = 0, DodgeAdd = 0, CritRate = 0, ConsumeHpRate = 0;
    int PerHurt = 0;      ///< percent each second
    int PerResumeHp = 0;  ///< percent each second
    int isRemove = 0, ImmuneRound = 0, Invalidphysics = 0, Invalidmagic = 0;
    float ResumeAdd = 0;
    float SuckBlood = 0;  ///< percent
    std::string
        Influence;  ///< 21 numbers, one per influenced value; 1 or more: scaled by the buff's percentage
    int TimeInf = 0;
    int MaxTime = 0;  ///< seconds to full strength when TimeInf is 1
    float AtkNum = 0, AntiPd = 0, AntiMd = 0, AntiCri = 0, HitRate = 0, AntiIgoD = 0, AntiCriD = 0,
          Dodgeup = 0;
    float Critup = 0;
    int IsSuperpose = 0;
    int BuffPoint = 0;  ///< the actor's anchor for the effect, negative for none
    std::string BuffEffectName;
    int DebuffAdd = 0;
    float CD = 0;  ///< seconds before the same buff may be given again
    float IgnoreDefense = 0;
};
