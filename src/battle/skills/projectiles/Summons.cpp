/*
 * Runs three summoned things: a wind that harms by pulses, touch, trail, pull and burst, the
 * bullets of its trail, and an orb that wakes near the controlled hero and fires a homing bullet.
 * All three freeze or end with the game state in their frame methods. Trail bullets report back to
 * their wind, which deals the damage itself, so that one pause covers the whole trail. The orb
 * copies its damage and buff into the AutoBullet that it spawns and then switches itself off.
 */
#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/summons/RoadFollower.h"
#include "battle/skills/Casters.h"
#include "battle/skills/projectiles/BulletVariants.h"
#include "battle/skills/projectiles/FollowBullet.h"
#include "battle/skills/projectiles/Wind.h"
#include "battle/skills/traps/Hazard.h"
#include "engine/anim/Spline.h"
#include "engine/physics/Collider.h"
#include "shell/GameManager.h"

FIELDS(Wind, SummonBase) {
    FIELD_OPTIONAL(centerPt);
    FIELD(force);
    FIELD(AdsorbForce);
    FIELD(DamageRadius);
    FIELD(BoomRadius);
    FIELD(isTrgDisapear);
    FIELD(cycleTime);
    FIELD(hurt);
    FIELD(isADsorb);
    FIELD(isBoomdisapear);
    FIELD(BoomEffect);
    FIELD(isOnlyBuff);
    FIELD(isTraiDamage);
    FIELD(trailBullet);
    FIELD(frame);
    FIELD(angle);
    FIELD(Trgdamage);
}
// The damage and the parent are missing here because Init hands them over when the wind lays the
// bullet.
FIELDS(WindBullet) {
    FIELD(radius);
    FIELD(isTrg);
}
FIELDS(FollowBullet, SummonBase) {
    FIELD(delay);
    FIELD(active_distance);
    FIELD(bullet);
    FIELD(effect);
}

using Battle::State;
using Casters::Spawn;

void Wind::OnFrame() {
    if (State() == GameState::Pause) return;
    if (State() != GameState::GameRun) return Owner().SetOn(false);
    // The spin also turns the sector that Faces tests, so a wind with a narrow angle sweeps around
    // like a beam.
    Owner().SetRotation(Owner().Rotation() * Quat::AxisAngle({0, 1, 0}, RoteSpeed * Time::Delta()));
    if (isTraiDamage) LayTrail();
    if (!Trgdamage) {
        // OnShown sets the timer to 0, so the first pulse falls in the first frame. Pulse then
        // sets it to -cycleTime; with 2 it climbs from -2 to 0 before the next one.
        if (curtime < 0)
            curtime += Time::Delta();
        else
            Pulse();
    }
    if (isADsorb) Pull();
}

// Lays bullets and also runs down the pause after a trail hit, so that pause passes only while
// isTraiDamage is on. The trail template must carry a WindBullet, as the result is used unchecked.
void Wind::LayTrail() {
    if (tempframe > frame) {
        tempframe = 0;
        if (const Ref<Object> bullet = Spawn(trailBullet, Owner().Position(), Owner().Rotation()))
            bullet->Get<WindBullet>()->Init(ToInt(damage), this);
    } else {
        tempframe += Time::Delta();
    }
    if (!TrailCd) return;
    if (TrailCdtime > 0) {
        TrailCdtime -= Time::Delta();
    } else {
        TrailCd = false;
        TrailCdtime = kTrailPause;
    }
}

bool Wind::Reaches(const Player& hero) const {
    return hero.IsActive() &&
           Distance(hero.Position(), (centerPt ? *centerPt : Owner()).Position()) < DamageRadius;
}

// The angle is measured to one side of the facing: 45 covers a sector of 90 degrees. No direction
// is more than 180 degrees off, so the default of 360 lets everyone through.
bool Wind::Faces(const RoleBase& actor) const {
    return Angle(Owner().Forward(), actor.Position() - Owner().Position()) < angle;
}

void Wind::Strike(Player& hero) {
    if (!isOnlyBuff) Hazard::Throw(hero, Owner().Position(), static_cast<float>(force), hurt, damage);
}

void Wind::GiveBuff(RoleBase& to) const {
    if (BuffID >= 1) HitRules::GiveBuff(to, BuffID, Bufflife, damage);
}

// Heroes in reach are struck only inside the sector, but get the buff and end an isTrgDisapear
// wind even outside it. For its own side, the buff goes to enemies in the sector, measured from
// the wind itself and not from centerPt. Self and OwnSide are treated alike.
void Wind::Pulse() {
    const int receiver = ToInt(BuffTarget);
    Timeline::Sweep(PlayerManager::Instance->roleList, [&](Player& hero) {
        if (!Reaches(hero)) return;
        if (Faces(hero)) Strike(hero);
        if (receiver == BuffReceiver::OtherSide) GiveBuff(hero);
        if (isTrgDisapear) Owner().SetOn(false);
    });
    if (receiver == BuffReceiver::Self || receiver == BuffReceiver::OwnSide)
        Timeline::Sweep(LevelManger::Instance->LevelEnemys, [&](Enemy& enemy) {
            if (Distance(enemy.Position(), Owner().Position()) < DamageRadius && Faces(enemy))
                GiveBuff(enemy);
        });
    curtime = -cycleTime;
}

void Wind::Pull() {
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList) {
        // Heroes whose state can't change or who don't flinch resist the pull.
        if (!hero || !Reaches(*hero) || hero->nochangeState || hero->damagNohurt) continue;
        Vec3 way = Owner().Position() - hero->Position();
        way.y = 0;
        // The pull grows with the square of the flat distance: with AdsorbForce 10 and
        // DamageRadius 5 it is 32 at 4 units and 2 at 1 unit. A radius of 0 can't cause a division
        // by zero, because Reaches then lets nobody through.
        hero->AddForce(Normalized(way) * static_cast<float>(AdsorbForce) * Dot(way, way) / DamageRadius,
                       false);
        hero->DoForceMove(false);
    }
}

// Touch works beside the pulses and also when Trgdamage turns them off; neither the sector nor the
// cycle matters here.
void Wind::OnTriggerEnter(Collider& other) {
    const Ref<Player> hero = other.Owner().Get<Player>();
    if (!hero) return;
    Strike(*hero);
    if (ToInt(BuffTarget) == BuffReceiver::OtherSide) GiveBuff(*hero);
}

void Wind::OnHidden() {
    // A wind that goes away with the battle must not burst, and the player manager may already be
    // gone by then.
    if (isBoomdisapear && Casters::BattleRuns() && PlayerManager::Instance) Boom();
}

// The buff goes to the heroes in range whatever BuffTarget says, even when isOnlyBuff holds back
// the damage.
void Wind::Boom() {
    Spawn(BoomEffect, Owner().Position(), Owner().Rotation());
    Timeline::Sweep(PlayerManager::Instance->roleList, [&](Player& hero) {
        if (!Hazard::IsNear(hero, Owner(), BoomRadius)) return;
        Strike(hero);
        GiveBuff(hero);
    });
}

// Several bullets may touch the hero at once; the first one hurts and the others are ignored until
// LayTrail has counted down the pause of 0.2 seconds.
void Wind::TrailAttack() {
    if (TrailCd) return;
    TrailCd = true;
    if (PlayerManager::curPlayer) Hazard::Hurt(*PlayerManager::curPlayer, HurtType::None, damage);
}

void WindBullet::Init(int _damage, Ref<Wind> _parent) {
    damage = _damage;
    parent = _parent;
}

void WindBullet::OnFrame() {
    // A trail doesn't outlive its wind: its bullets go as soon as the wind is switched off.
    if (State() != GameState::GameRun || !parent || !parent->Owner().IsOn()) return Owner().SetOn(false);
    const Ref<Player> hero = PlayerManager::curPlayer;
    if (!isTrg && hero && Hazard::IsNear(*hero, Owner(), static_cast<float>(radius))) Strike();
}

void WindBullet::OnTriggerEnter(Collider& other) {
    if (other.Owner().Tag() == BattleTag::Player) Strike();
}

// The bullet is used up even when the wind is still in its pause and deals no damage.
void WindBullet::Strike() {
    if (parent) parent->TrailAttack();
    Owner().SetOn(false);
}

void FollowBullet::OnCreated() { sp = Owner().Get<RoadFollower>(); }

void FollowBullet::OnShown() {
    temp = delay;
    isAct = false;
}

void FollowBullet::OnFrame() {
    if (State() == GameState::Pause) return;
    if (State() != GameState::GameRun) return Owner().SetOn(false);
    // Once awake, the orb stays awake: the hero may walk off again and it still fires when the
    // delay has run out.
    if (isAct) {
        if (temp > 0)
            temp -= Time::Delta();
        else
            Fire();
    } else if (const Ref<Player> hero = PlayerManager::curPlayer) {
        DistoRole = Distance(hero->Position(), Owner().Position());
        isAct = DistoRole < active_distance;
        // Without a spline the orb stops on its road; one that has no RoadFollower simply stands
        // where it is.
        if (isAct && sp) sp->spline = nullptr;
    }
}

// The shot gets its numbers before the orb goes, and the orb goes even if no shot could be
// spawned.
void FollowBullet::Fire() {
    Spawn(effect, Owner().Position());
    if (const Ref<Object> shot = Spawn(bullet, Owner().Position()))
        shot->Get<AutoBullet>()->Init(damage, BuffID, Bufflife, BuffReceiver::OtherSide, 0);
    Owner().SetOn(false);
}
