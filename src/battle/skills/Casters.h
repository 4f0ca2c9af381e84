// What projectiles and skill objects ask about the battle and about whoever uses them. They serve both sides.
#pragma once
#include "battle/actors/RoleBase.h"

enum class GameState;

namespace Casters {

/// False, too, where there is no game.
bool StateIs(GameState state);
bool BattleRuns();
/// Switches the component's object off during a scene change. Answers whether the battle runs.
bool RunsOrLeaves(const Component& component);

bool IsHero(const RoleBase& role);
bool IsControlled(const Ref<RoleBase>& role);
Ref<RoleBase> TargetOf(const RoleBase& role);
void SetTarget(RoleBase& role, Ref<RoleBase> target);
/// With `unlessWon` a hero is left as it is after a win.
void MakeIdle(RoleBase& role, bool unlessWon = false);

/// Takes the first of these normalised times off the list once the caster's clip is strictly past it.
bool TakeMoment(List<float>& moments, const RoleBase& caster);

/// A copy of the list of those whom a side fights: the level's enemies, or the heroes on the field.
List<Ref<RoleBase>> FoesOf(bool heroSide);
/// Those of them strictly within `radius` of a point.
List<Ref<RoleBase>> FoesNear(bool heroSide, Vec3 point, float radius);
/// As the enemy of the two measured it in this frame, along the ground.
float GroundDistance(RoleBase& caster, RoleBase& foe);
/// One of them, by chance.
Ref<RoleBase> AnyOf(const List<Ref<RoleBase>>& roles);

/// A physical hit with the damage and the hurt type of the skill that the caster uses now.
AttackParam SkillHit(const RoleBase& caster, Vec3 force = {});
/// A hit on an actor, or its bare damage on a non-living target. Boxes take none.
void Strike(RoleBase& victim, const AttackParam& hit, Ref<RoleBase> attacker,
            const TemplateRef& hurtEffect = {}, const Condition& condition = {},
            Shared<ConditionData> data = {});

/// From the pool; none for a field that names nothing.
Ref<Object> Spawn(const TemplateRef& what, Vec3 position, Quat rotation = {});
/// Turns to look along `direction`, up or down too; stays as it is for none.
void LookAlong(Object& object, Vec3 direction);
/// An obstacle lies within `length` along the ray.
bool HitsWall(Vec3 origin, Vec3 direction, float length);
/// `to`, or with a wall in the way the last point from `from` towards it where the actor has room.
Vec3 ShortOfWall(const RoleBase& role, Vec3 from, Vec3 to);
/// Where a blink strike lands: a hero `length` behind the target, anybody else as far behind it as they stand
/// before it. With a wall in the way it is their own place.
Vec3 PointBehind(const RoleBase& role, Vec3 target, float length);
void SetAllOn(const List<Ref<Object>>& objects, bool on);

}  // namespace Casters

/// A component that shakes the camera when it hits.
class ShakingSkill : public Component {
public:
    float duration = 0;  ///< seconds
    Vec3 sharkVec;
    int sharkcout = 0;

protected:
    void Shake() const;
    /// Only for the hero whom the player controls.
    void ShakeFor(const Ref<RoleBase>& caster) const;
};
