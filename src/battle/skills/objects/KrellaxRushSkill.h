#pragma once
#include "battle/skills/Casters.h"

/// Three dashes through the place where the target stood, each from 60 degrees further round, then a last
/// blow. The PlayerSkillTrgDamage on the same object hurts whom the dashes touch. A hero's state machine
/// rests meanwhile.
class KrellaxRushSkill : public ShakingSkill {
public:
    float endDistance = 7;  ///< from the centre to where the last blow is dealt
    float destroyTrailTime = 0.3f;
    List<Ref<Object>> trailPoint;
    TemplateRef trailPrefab;
    List<EffectPoint> rushEffect, endEffect;  ///< on the clip of a dash, and on that of the last blow
    float Length = 0;                         ///< of a dash
    float stopTostartLength = 0;              ///< from the centre to where the caster comes up after a dash
    float speed = 0;                          ///< seconds that a dash takes
    float damageR = 0;                        ///< reach of the last blow
    float lastAttackForce = 0;
    float waittime = 0;  ///< seconds between dashes

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void BeginDashAt(Vec3 point);
    void Dash();
    void EndDash();
    void GoToLastBlow();
    /// Stays on the centre's side of every wall, so that a rush cut short leaves nobody outside the arena.
    void MoveThen(Vec3 to, float seconds, Callback<> done);
    void PlayEffects(List<EffectPoint>& queue);
    void DealLastBlow();
    void Finish(float cameraDump, bool unlessWon);
    /// For a hero: whether the camera follows, and how fast when `dump` is above 0.
    void LetCameraFollow(bool follows, float dump = 0) const;

    Ref<RoleBase> role;  ///< none while no rush is under way
    Ref<Component> trg;
    Vec3 centerPoint;
    Vec3 orPoint;      ///< where this dash begins
    Vec3 targetPoint;  ///< and where it ends
    List<EffectPoint> temprush, tempend;
    int count = 0;
    float temptime = 0;
    bool ismove = false, isattack = false;
    Tween move_;
};
