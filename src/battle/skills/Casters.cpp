/*
 * Lets skills and projectiles treat heroes and enemies alike through RoleBase, with dynamic_cast
 * picking the side's own field or call where the two differ. Foes are gathered from the manager of
 * the opposing side into a new list, which the distance filter then thins out. Landing points for
 * dashes and blinks come from rays against the Obstacles layer. Nothing is remembered here between
 * calls; TakeMoment uses up a list that belongs to its caller.
 */
#include "battle/skills/Casters.h"

#include "battle/actors/Nonliving.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"
#include "engine/physics/Collider.h"
#include "shell/GameManager.h"

namespace Casters {

bool StateIs(GameState state) { return GameManager::Instance && GameManager::Instance->gamestate == state; }

bool BattleRuns() { return StateIs(GameState::GameRun); }

bool RunsOrLeaves(const Component& component) {
    if (StateIs(GameState::Loading)) component.Owner().SetOn(false);
    return BattleRuns();
}

bool IsHero(const RoleBase& role) { return dynamic_cast<const Player*>(&role) != nullptr; }

bool IsControlled(const Ref<RoleBase>& role) {
    return role && role == Ref<RoleBase>(PlayerManager::curPlayer);
}

Ref<RoleBase> TargetOf(const RoleBase& role) {
    if (auto* hero = dynamic_cast<const Player*>(&role)) return hero->Target;
    if (auto* enemy = dynamic_cast<const Enemy*>(&role)) return enemy->Target;
    return {};
}

// An enemy can only aim at a Player, so any other target, or none, clears its Target.
void SetTarget(RoleBase& role, Ref<RoleBase> target) {
    if (auto* hero = dynamic_cast<Player*>(&role)) hero->Target = target;
    if (auto* enemy = dynamic_cast<Enemy*>(&role)) enemy->Target = dynamic_cast<Player*>(target.Get());
}

void MakeIdle(RoleBase& role, bool unlessWon) {
    if (role.isDead) return;
    if (auto* enemy = dynamic_cast<Enemy*>(&role)) enemy->SetState(EnemyIdleState::Instance());
    // The win is asked about after the enemy branch, so `unlessWon` holds back heroes only.
    if (unlessWon && StateIs(GameState::Win)) return;
    if (auto* hero = dynamic_cast<Player*>(&role)) hero->StandBy();
}

bool TakeMoment(List<float>& moments, const RoleBase& caster) {
    // Only the front is looked at, so the list must ascend. With 0.3 and 0.5 in it and the clip at
    // 0.6, the first call takes 0.3 and the next takes 0.5.
    if (moments.empty() || caster.animaInfo.normalizedTime <= moments.front()) return false;
    moments.RemoveAt(0);
    return true;
}

List<Ref<RoleBase>> FoesOf(bool heroSide) {
    List<Ref<RoleBase>> foes;
    if (heroSide && LevelManger::Instance) {
        for (const Ref<Enemy>& enemy : LevelManger::Instance->LevelEnemys)
            if (enemy) foes.push_back(enemy);
    } else if (!heroSide && PlayerManager::Instance) {
        for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
            if (hero && hero->IsActive()) foes.push_back(hero);
    }
    return foes;
}

List<Ref<RoleBase>> FoesNear(bool heroSide, Vec3 point, float radius) {
    List<Ref<RoleBase>> foes = FoesOf(heroSide);
    std::erase_if(foes, [&](const Ref<RoleBase>& foe) { return Distance(foe->Position(), point) >= radius; });
    return foes;
}

float GroundDistance(RoleBase& caster, RoleBase& foe) {
    const bool heroCasts = IsHero(caster);
    auto* enemy = dynamic_cast<Enemy*>(heroCasts ? &foe : &caster);
    const Ref<Player> hero = dynamic_cast<Player*>(heroCasts ? &caster : &foe);
    // The pair must be one enemy and one hero, in either order; two of the same side get
    // kOutOfSight.
    return enemy && hero ? enemy->DistanceTo(hero) : Enemy::kOutOfSight;
}

// The list must not be empty, as there would be no index to draw.
Ref<RoleBase> AnyOf(const List<Ref<RoleBase>>& roles) { return roles[Random::Range(0, roles.Count())]; }

AttackParam SkillHit(const RoleBase& caster, Vec3 force) {
    const Skill& skill = caster.CurrentSkill();
    return {force, skill.hurtType, skill.damage, AttackType::Phys, false};
}

void Strike(RoleBase& victim, const AttackParam& hit, Ref<RoleBase> attacker, const TemplateRef& hurtEffect,
            const Condition& condition, Shared<ConditionData> data) {
    // Force, hurt type, effect and condition are dropped for a non-living target.
    if (auto* thing = dynamic_cast<Nonliving*>(&victim))
        thing->ReceiveAttack(hit.damage);
    else if (IsHero(victim) || dynamic_cast<Enemy*>(&victim))
        victim.ReceiveAttack(hit, attacker, hurtEffect, condition, std::move(data));
}

Ref<Object> Spawn(const TemplateRef& what, Vec3 position, Quat rotation) {
    return what ? ResourcePool::Instance()->Spawn(what.name, position, rotation) : nullptr;
}

void LookAlong(Object& object, Vec3 direction) {
    if (direction != Vec3{}) object.SetRotation(Quat::Look(direction));
}

bool HitsWall(Vec3 origin, Vec3 direction, float length) {
    return direction != Vec3{} && CastRay(origin, direction, length, LayerBit(BattleLayer::Obstacles));
}

Vec3 ShortOfWall(const RoleBase& role, Vec3 from, Vec3 to) {
    const float room = role.moveControl->radius;
    const Vec3 way = Normalized(to - from);
    RayHit wall;
    // The ray is longer than the way by the actor's radius, so a wall just past `to` counts too.
    // With radius 1, a wall 10 away and `to` at 9.5, the ray of 10.5 hits and the actor stops at
    // 9. A wall nearer than the radius leaves them at `from`.
    if (way == Vec3{} ||
        !CastRay(from, way, Distance(from, to) + room, LayerBit(BattleLayer::Obstacles), &wall))
        return to;
    return from + way * std::max(0.0f, wall.distance - room);
}

Vec3 PointBehind(const RoleBase& role, Vec3 target, float length) {
    const Vec3 own = role.Position();
    // With the actor at 0 and the target at 4, a hero with length 2 lands at 6, anybody else at 8.
    const Vec3 point = IsHero(role) ? target + Normalized(target - own) * length : target * 2 - own;
    // Looks from both ends: from the landing point back over half the way to the actor, and from
    // the target out to the landing point. For the hero landing at 6 the first ray reaches back to
    // 3.
    const bool blocked = HitsWall(point, own - target, Distance(point, own) / 2) ||
                         HitsWall(target, point - target, Distance(target, point));
    return blocked ? own : point;
}

void SetAllOn(const List<Ref<Object>>& objects, bool on) {
    for (const Ref<Object>& object : objects)
        if (object) object->SetOn(on);
}

}  // namespace Casters

void ShakingSkill::Shake() const {
    if (Ref<CameraManager> camera = CameraManager::getInstance())
        camera->Shark(duration, sharkVec, sharkcout, false);
}

void ShakingSkill::ShakeFor(const Ref<RoleBase>& caster) const {
    if (Casters::IsControlled(caster)) Shake();
}

FIELDS(ShakingSkill) {
    FIELD(duration);
    FIELD(sharkVec);
    FIELD(sharkcout);
}
