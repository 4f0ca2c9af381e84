#pragma once
#include "battle/skills/Casters.h"

/// Deals its caster's running skill at listed times of the clip, to victims or around points picked by
/// chance.
class RandomTargetSkill : public ShakingSkill {
public:
    Ref<RoleBase> role;
    List<Ref<RoleBase>> targets;        ///< not hit yet
    List<Ref<RoleBase>> removetargets;  ///< hit already
    TemplateRef prefab;                 ///< shown at each hit
    AttackParam attackparam;
    List<float> damagePoint;  ///< normalised times, rising
    List<Ref<Object>> randomPoints;
    bool isRandoomPt = false;  ///< hits all within `RandomRadius` of one of the points instead of one victim
    float RandomRadius = 0;

private:
    void OnShown() override;
    void OnFrame() override;
    void Collect();
    void HitArea();
    void HitAnEnemy();
    void HitAHero();
    void HitWithEffect(const Ref<RoleBase>& victim);
    void Hit(RoleBase& victim);
    List<float> tempdamage;
};
