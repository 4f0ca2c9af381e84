// Light figures that a skill calls up. They take no hits, and what they fire counts as their owner's.
#pragma once
#include "battle/skills/Casters.h"

/// Finds a target, shoots once in each "Attack" clip, rests, and goes on so.
class BodyClone : public Component {
public:
    Ref<RoleBase> parent;
    Ref<Animator> animator;
    TemplateRef bulletPrefab;
    float attackRadius = 0;
    float idleTime = 0;     ///< seconds of rest after each shot
    float attackPoint = 0;  ///< normalised time of the shot
    Ref<Object> firePoint;
    List<EffectPoint> effectPointList;
    List<AnimaPoint> damagePoints;
    AttackParam attackparams;
    TemplateRef hurteffect;
    Ref<RoleBase> target;

    /// Its damage is the owner's running skill's, times that skill's `HurtRateAdd` percent.
    void Init(Ref<RoleBase> _parent);

protected:
    void OnShown() override;
    /// False outside of the running battle; switches it off with its owner's death.
    bool Acts();
    /// The next effect point, when it is due.
    void PlayEffects(bool byPoolName);
    List<EffectPoint> effectPoints;
    List<AnimaPoint> damagePts;

private:
    void OnFrame() override;
    void Shoot();
    float tempidle = 0;
    bool isattack = false;
};

/// Goes through its own clip's timelines once.
class DrvkCloneer : public BodyClone {
    void OnFrame() override;
};

/// Only keeps facing its owner's target.
class KrelLaxBodyClone : public BodyClone {
    void OnShown() override {}
    void OnFrame() override;
};

/// Calls up a clone at each of its points, in place of those of its last cast.
class DivideBodySkill : public Component {
public:
    List<Ref<Object>> cloners;
    List<Ref<Object>> point;
    TemplateRef BodyClon;

private:
    void OnShown() override;
};

/// Holds its caster's clip while clones appear one by one on a ring around it.
class DrvkCloneCreat : public Component {
public:
    TemplateRef ClonePrefab;
    List<Ref<Object>> disapear;  ///< parts of the caster that are hidden meanwhile
    List<Ref<Object>> cloners;
    Ref<Object> Point;  ///< where the first clone stands
    int CloneCount = 0;
    bool isSameTime = false;
    float CreatRate = 0.2f;     ///< seconds after each clone
    float actAnimatortime = 1;  ///< seconds more after the last
    float animShowtime = 0;     ///< normalised time from which the clip goes on

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void ResumeClip();
    Ref<RoleBase> parent;
    Vec3 dir;             ///< from the caster to the first clone
    Shared<Skill> held_;  ///< the skill whose clip stands still
    int called_ = 0;
    float wait_ = 0;  ///< seconds until the next clone, or until the clip goes on
};
