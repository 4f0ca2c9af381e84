/*
 * Drives projectiles with flight or firing rules of their own: homing and jumping between foes,
 * slowing to a stop and bursting, hurting one actor in steps, firing volleys, or chasing the
 * controlled hero. The homing and stepwise bullets look up their victim in the first frame rather
 * than when shown, because a spawner may fill in the bullet after the spawn, as LoopBullet does
 * with BulletInit. Hits go through Strike, and a bullet ends by switching its owner off, which for
 * the bomb also sets off the blast.
 */
#include "battle/skills/projectiles/BulletVariants.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/buffs/Buff.h"
#include "engine/physics/Collider.h"

using namespace Casters;

// ---- MissilSkill

void MissilSkill::OnShown() {
    if (!BattleRuns()) return;
    const float pitch = Random::Range(-randomangle, randomangle),
                yaw = Random::Range(-randomangle, randomangle);
    Owner().SetLocalAngles(Owner().LocalAngles() + Vec3{pitch, yaw, 0});
    // Makes the next frame choose afresh; a reused missile would otherwise go on chasing the
    // victim of its last use.
    isInit = false;
    enemys.clear();
}

void MissilSkill::OnFrame() {
    constexpr float kHitDistance = 6;
    if (!BattleRuns() || !archer) return Owner().SetOn(false);
    Fly(speed);
    if (!isInit) ChooseTarget();
    if (!Target) return Owner().SetOn(false);
    const Vec3 offset = Target->roleInfo->bodyCenter->Position() - Owner().Position();
    // Reach is tested before the delay, so a target within 6 units is hit even while the missile
    // still flies straight.
    if (Length(offset) <= kHitDistance)
        Arrive();
    else if (delay >= 0)
        delay -= Time::Delta();
    else
        TurnTowards(offset, RoteSpeed * Time::Delta());
}

// An enemy's missile gathers heroes around the shooter, a hero's missile gathers foes around the
// shooter's target. A hero without a target leaves the list empty and Target null, and OnFrame
// then ends the missile.
void MissilSkill::ChooseTarget() {
    constexpr int kLastDrawForCandidate = 70;
    const float damageR = archer->CurrentSkill().damageR;
    const Ref<RoleBase> own = TargetOf(*archer);
    if (!IsHero(*archer)) {
        for (const Ref<RoleBase>& hero : FoesOf(false))
            if (GroundDistance(*archer, *hero) < damageR) enemys.push_back(hero);
    } else if (own) {
        enemys = FoesNear(true, own->Position(), damageR);
    }
    // Draws of 71 to 99, 29 in 100, keep the shooter's own target even when there are candidates.
    // A candidate picked here stays in the list, so Arrive can draw it once more.
    Target = Random::Range(0, 100) > kLastDrawForCandidate || enemys.empty() ? own : AnyOf(enemys);
    delay = delaytime;
    isInit = true;
}

// Strikes, then moves on to a random candidate, which leaves the list so that the chain must end.
// With three candidates and isTrgBoom off, the missile strikes up to four times: its first target
// and three draws.
void MissilSkill::Arrive() {
    Strike(*Target, attackParams, archer, hurtEffect, IsHero(*archer) && data ? data->condition : Condition(),
           data);
    ShakeFor(archer);
    if (isTrgBoom || enemys.empty()) return Owner().SetOn(false);
    Target = AnyOf(enemys);
    enemys.Remove(Target);
    // Faces the next target at once instead of turning bit by bit, and doesn't restart the
    // straight flight.
    if (Target) LookAlong(Owner(), Target->roleInfo->bodyCenter->Position() - Owner().Position());
}

// ---- BombSkill

void BombSkill::OnShown() {
    if (RunsOrLeaves(*this)) curspeed = speed;
}

void BombSkill::OnFrame() {
    if (!RunsOrLeaves(*this)) return;
    if (!archer) return Owner().SetOn(false);
    // A bomb at rest waits here for a touch or for being switched off. With speed 30 and dump 20
    // it stops after 1.5 seconds.
    if (curspeed <= 0) return;
    Fly(curspeed);
    curspeed -= dump * Time::Delta();
}

// The touch and the blast are separate strikes: with isTrgBoom the touch also switches the bomb
// off, and a victim inside boomRadius can take both.
void BombSkill::OnTriggerEnter(Collider& other) {
    if (!archer || other.Owner().Tag() != (IsHero(*archer) ? BattleTag::Enemy : BattleTag::Player)) return;
    if (Ref<RoleBase> victim = other.Owner().Get<RoleBase>())
        Strike(*victim, attackParams, archer, hurtEffect);
    if (isTrgBoom) Owner().SetOn(false);
    ShakeFor(archer);
}

void BombSkill::OnHidden() {
    constexpr Vec3 kEffectOffset{0, 5, 0};
    // A bomb that is cleared away after the battle must not explode, and the strikes need a
    // shooter.
    if (!BattleRuns() || !archer) return;
    for (const Ref<RoleBase>& foe : FoesNear(IsHero(*archer), Owner().Position(), boomRadius))
        Strike(*foe, attackParams, archer, hurtEffect);
    Casters::Spawn(destroyEffect, Owner().Position() + kEffectOffset, Owner().Rotation());
}

// ---- KeepDamageBullet

void KeepDamageBullet::OnShown() {
    temp = 0;
    curCount = 0;
    isInit = false;
}

// Needs at least one point. The first call is guarded for that; the later one follows a hit, which
// an empty list can't reach.
void KeepDamageBullet::DrawWait() {
    randomTime = damagePoints[Random::Range(0, damagePoints.Count())].animaPoint;
}

void KeepDamageBullet::OnFrame() {
    if (!isInit) {
        role = targetRole ? targetRole->Get<RoleBase>() : nullptr;
        if (!damagePoints.empty()) DrawWait();
        isInit = true;
    }
    // An actor that has left the field may come back from the pool as another one.
    if (curCount >= damagePoints.Count() || !role || !role->IsActive()) return Owner().SetOn(false);
    // With points at 0.2 and 0.5 seconds, both waits may come out as 0.5, since the draw ignores
    // which points were used.
    if (temp < randomTime) {
        temp += Time::Delta();
        return;
    }
    // Set before the strike so that a hero flinches at each step, whatever reaction the bullet was
    // given.
    attackParams.hurtType = HurtType::AllHurt;
    Strike(*role, attackParams, archer);
    for (const Effect& effect : damagePoints[curCount].effectIns)
        Casters::Spawn(effect.effect, effect.pos->Position(), effect.pos->Rotation());
    temp = 0;
    curCount++;
    DrawWait();
}

// ---- LoopBullet

void LoopBullet::OnFrame() {
    // The wait comes before the volley, and the excess over Looptime is dropped. With 0.5 seconds
    // and frames of 0.25, the third frame fires.
    if (temp < Looptime) {
        temp += Time::Delta();
        return;
    }
    temp = 0;
    for (const Ref<Object>& point : firePoints)
        if (Ref<ArcherBullet> bullet = Spawn(BulletName, point))
            bullet->BulletInit(attackParams, archer, hurtEffect, condition, data, false);
}

// ---- AutoBullet

void AutoBullet::Init(float _damage, int _BuffID, float _bufflife, int target, float) {
    damage = _damage;
    BuffID = _BuffID;
    Bufflife = _bufflife;
    BuffTarget = target;
}

void AutoBullet::OnFrame() {
    constexpr float kTurnRate = 30;
    const Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero) return;
    Object& self = Owner();
    Vec3 way = hero->Position() - self.Position();
    // Steering ignores height, and a hero straight above or below leaves no direction to look in,
    // so the turn is skipped then.
    way.y = 0;
    if (way != Vec3{})
        self.SetRotation(Slerp(self.Rotation(), Quat::Look(way), Clamp01(kTurnRate * Time::Delta())));
    self.SetPosition(self.Position() + self.Forward() * (speed * Time::Delta()));
    // Unlike the steering, this distance includes height.
    if (Distance(self.Position(), hero->Position()) >= distance) return;
    Strike(*hero, {{}, HurtType::None, damage, AttackType::Phys, false}, nullptr);
    if (BuffID >= 1) hero->addBuffToList(Buff::Plain(BuffID, Bufflife, damage));
    self.SetOn(false);
}

FIELDS(MissilSkill, ArcherBullet) {
    FIELD(delaytime);
    FIELD(RoteSpeed);
    FIELD(randomangle);
}
FIELDS(BombSkill, ArcherBullet) {
    FIELD(dump);
    FIELD(boomRadius);
    FIELD(destroyEffect);
}
FIELDS(KeepDamageBullet, ArcherBullet) {
    FIELD(damagePoints);
    FIELD_OPTIONAL(Points);
}
FIELDS(LoopBullet, ArcherBullet) {
    FIELD(Looptime);
    FIELD(firePoints);
    FIELD(BulletName);
}
// Init overwrites the damage and buff values for each shot, while speed and distance keep what is
// set here.
FIELDS(AutoBullet) {
    FIELD(speed);
    FIELD(distance);
    FIELD(BuffID);
    FIELD(BuffTarget);
    FIELD(damage);
    FIELD(Bufflife);
}
FIELDS(OutbodyBullet) {}
