#pragma once
#include "battle/skills/records/TimelinePoints.h"
#include "heroes/rows/SkillData.h"

/// One skill slot of an actor. The template gives its shape, the set-up writes the table's numbers into it.
struct Skill : MoveTimeline {
    // ---- skills of several stages
    Ref<Object> targetPosition;  ///< what a steered stage keeps facing
    List<int> skillIDs;          ///< the stages, in casting order
    bool isSeveralID = false;
    List<int> SeveralCDs;       ///< per stage: seconds in which the next one may be cast
    bool canSkillMove = false;  ///< the second stage is steered with the stick
    float skillMoveSpeed = 30;
    int curSeverlID = 0;     ///< the next stage; 0 once the window has closed
    float curIndexTime = 0;  ///< seconds left of the window, -1 when it is closed
    float IndexTime = 0;     ///< the whole window

    // ---- shape
    int skillId = 0;
    int skillRate = 0;  ///< percent chance that the automatic choice takes it when it is ready
    int skillRadius = 0;
    bool NeedTarget = false;
    bool notChangeState = false;  ///< the caster's nochangeState while it lasts
    bool damagNohurt = false;     ///< the caster doesn't flinch while it lasts
    bool canMove = false;         ///< by input, between the two following times
    float moveStartAnimapoint = 0, moveEndAnimapoint = 0;
    bool canRotate = false;
    float rotateAnimaPoint = 0;
    List<Ref<Object>> enterSkillObj;  ///< switched on when a hero starts it
    bool havaPre = false;             ///< a wind-up clip comes first
    bool haveSkilldir = false;
    List<Ref<Object>> skillPreObj;
    TemplateRef skillBullet;
    float gravityAnimatime = 0;  ///< the caster falls again after this time
    int SkillSpeed = 1;          ///< factor on the clip's speed; 1 at every cast

    // ---- from the table
    int curSkillLevel = 0;
    SkillType skillType = SkillType::HurtSkill;
    float skillCD = 0;     ///< seconds
    float reduceCD = 0;    ///< fraction
    float curCDtime = 0;   ///< seconds left
    int TriggerRatio = 0;  ///< percent chance of the life steal, at each damage point
    int SuckBlood = 0;     ///< percent of `damage`
    int ConsumeHp = 0;     ///< percent of full health
    float addHP = 0;
    Condition condition;
    BuffProperties buffProperties;
    float HurtRate = 0;     ///< percent of the actor's attack
    float HurtRateAdd = 0;  ///< flat damage

    /// What a hit of it deals for an actor with this attack.
    float DamageAt(float attack) const { return HurtRateAdd + attack * HurtRate / 100; }
    /// Seconds of cool-down that a cast starts: reductions leave at least the part `floor` of it.
    float CooldownWith(float floor) const { return std::max(1.0f, skillCD * std::max(floor, 1 - reduceCD)); }
};

/// The skills of one form of a character that has several.
struct ModelSkill {
    List<Shared<Skill>> skills;
};
