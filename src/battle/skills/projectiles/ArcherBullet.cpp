/*
 * Carries an attack from its shooter to whom it touches. Spawn takes the object from the pool,
 * BulletInit stores the attack and the side, OnFrame moves it, and OnTriggerEnter sorts each
 * contact by side and tag before Hit passes the stored values to Strike. Flags add a burst, a
 * carrier of lasting damage on the victim, and further bullets that OnHidden leaves at the end.
 * These and the carrier get their share of the damage through HandOver, not through BulletInit.
 */
#include "battle/skills/projectiles/ArcherBullet.h"

#include "battle/actors/Box.h"
#include "battle/actors/Nonliving.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/projectiles/BulletVariants.h"
#include "battle/stage/LevelManger.h"
#include "engine/physics/Collider.h"
#include "shell/base/MDebug.h"

using namespace Casters;

namespace {

/// A hit without damage: a flash, and now and then a flinch.
void Stagger(RoleBase& victim) {
    constexpr int kFlinchPercent = 20;
    if (Random::Range(0, 100) < kFlinchPercent && !victim.isDead) {
        if (auto* hero = dynamic_cast<Player*>(&victim)) hero->Enter<PlayerHurt>();
        if (auto* enemy = dynamic_cast<Enemy*>(&victim)) enemy->SetState(EnemyHurt::Instance());
    }
    victim.flash();
}

std::string NameOf(const Ref<RoleBase>& role) { return role ? role->Owner().Name() : "null"; }

}  // namespace

Ref<ArcherBullet> ArcherBullet::Spawn(const std::string& name, Ref<Object> firePoint) {
    Ref<Object> object = Casters::Spawn(name, firePoint->Position(), firePoint->Rotation());
    if (!object) return {};
    Ref<ArcherBullet> bullet = object->Get<ArcherBullet>();
    if (!bullet) {
        Log::Warning("\"" + name + "\" is no projectile");
        // The caller gets no reference to this object, so it has to be switched off here.
        object->SetOn(false);
    }
    return bullet;
}

void ArcherBullet::BulletInit(const AttackParam& attackparam, Ref<RoleBase> target,
                              const TemplateRef& _hurtEffect, const Condition& _condition,
                              Shared<ConditionData> _data, bool isNodamage) {
    Nodamge = isNodamage;
    isShark = true;
    attackParams = attackparam;
    archer = target;
    // Without a shooter the side stays as it was, and OnTriggerEnter goes by it.
    if (archer) {
        const EnumRoleType type = archer->roleInfo->roleType;
        const bool hostile = type == EnumRoleType::Enemy || type == EnumRoleType::Boss;
        bulletType = hostile ? BulletType::EnemyBullet : BulletType::PlayerBullet;
    }
    hurtEffect = _hurtEffect;
    condition = _condition;
    data = std::move(_data);
}

void ArcherBullet::Fly(float pace) {
    Owner().SetPosition(Owner().Position() + Owner().Forward() * (pace * Time::Delta()));
}

void ArcherBullet::TurnTowards(Vec3 direction, float part) {
    // A zero vector gives no direction to look along.
    if (direction != Vec3{})
        Owner().SetRotation(Slerp(Owner().Rotation(), Quat::Look(direction), Clamp01(part)));
}

void ArcherBullet::Hit(RoleBase& victim) {
    Strike(victim, attackParams, archer, hurtEffect, condition, data);
}

void ArcherBullet::OnFrame() {
    if (!RunsOrLeaves(*this)) return;
    if (speed != 0) Fly(speed);
    // Land and Burst read the archer, so a bullet without one doesn't burst on the ground.
    if (boomdamage && archer && Owner().Position().y < PlayerManager::Instance->GroundHeight()) Land();
}

void ArcherBullet::Land() {
    const Vec3 at = Owner().Position();
    Burst(at, false);
    if (IsHero(*archer)) {
        // Burst strikes only what FoesNear finds; these things are gone through separately, and
        // for a hero's bullet only. The loop runs over a copy, so it holds even if a hit changes
        // the list.
        for (const Ref<Nonliving>& thing : List<Ref<Nonliving>>(LevelManger::Instance->Nonlivings))
            if (thing && Distance(thing->Position(), at) < boomradius) Hit(*thing);
        Shake();
    }
    Owner().SetOn(false);
}

void ArcherBullet::Burst(Vec3 at, bool mayStagger) {
    Casters::Spawn(boomEffect, at);
    for (const Ref<RoleBase>& foe : FoesNear(IsHero(*archer), at, boomradius)) {
        // Only the burst of a hero's bullet on touching an enemy may stagger. On the ground, or
        // from an enemy's bullet, the burst strikes in full even with Nodamge set.
        if (mayStagger && Nodamge)
            Stagger(*foe);
        else
            Hit(*foe);
    }
}

void ArcherBullet::OnTriggerEnter(Collider& other) {
    // Any contact counts, even outside a running battle or with something that takes no hit;
    // OnHidden asks for it.
    isRun = true;
    if (!BattleRuns()) return;
    if (archer ? IsHero(*archer) : bulletType == BulletType::PlayerBullet)
        TouchForHeroes(other.Owner());
    else if (other.Owner().Tag() == BattleTag::Player)
        TouchForEnemies(other.Owner());
}

void ArcherBullet::TouchForHeroes(Object& other) {
    if (other.Tag() == BattleTag::Enemy) {
        Ref<Enemy> enemy = other.Get<Enemy>();
        if (enemy) Hit(*enemy);
        if (archer && boomdamage) Burst(other.Position(), true);
        if (isShark) ShakeFor(archer);
        EndIfSpent();
        if (archer && enemy) LeaveKeepDamage(*enemy);
    } else if (other.Tag() == BattleTag::Nonliving) {
        // Such a thing neither sets off the burst nor ends the bullet, while a box ends it when
        // isTrgBoom is set.
        if (Ref<Nonliving> thing = other.Get<Nonliving>()) Hit(*thing);
    } else if (other.Tag() == BattleTag::Box) {
        if (Ref<Box> box = other.Get<Box>()) box->ReceiveAttack(1);
        EndIfSpent();
    }
}

void ArcherBullet::TouchForEnemies(Object& other) {
    Ref<Player> hero = other.Get<Player>();
    if (hero && archer && Nodamge)
        Stagger(*hero);
    else if (hero)
        Hit(*hero);
    EndIfSpent();
    if (archer && boomdamage) Burst(other.Position(), false);
    if (archer && hero) LeaveKeepDamage(*hero);
}

void ArcherBullet::EndIfSpent() {
    if (isTrgBoom) Owner().SetOn(false);
}

void ArcherBullet::HandOver(ArcherBullet& next) const {
    // A fresh AttackParam leaves all but the damage at its defaults. With 200 damage and a
    // damageBase of 0.5 the next bullet gets 100, and whatever that one leaves gets its own
    // damageBase times 100.
    next.attackParams = AttackParam();
    next.attackParams.damage = damageBase * attackParams.damage;
    next.archer = archer;
}

void ArcherBullet::LeaveKeepDamage(RoleBase& victim) {
    if (!isKeepDamage) return;
    Ref<Object> object =
        Casters::Spawn(keepbullet, victim.roleInfo->bodyCenter->Position(), victim.Owner().Rotation());
    if (!object) return;
    Ref<KeepDamageBullet> carrier = object->Get<KeepDamageBullet>();
    HandOver(*carrier);
    carrier->targetRole = &victim.Owner();
    MDebug::Log(object->Name());
}

void ArcherBullet::OnHidden() {
    // A bullet that has never touched anything leaves no end bullets.
    if (!isRun || !isEndBullet || !BattleRuns()) return;
    for (const Ref<Object>& point : endPoints) {
        MDebug::Log("no:" + NameOf(archer));
        Ref<ArcherBullet> next = Spawn(endBullet.name, point);
        // All points use the same template, so when it is no projectile for one, the others
        // needn't be tried.
        if (!next) return;
        HandOver(*next);
        MDebug::Log(next->Owner().Name());
        MDebug::Log(next->Owner().Name() + ":" + NameOf(next->archer));
    }
}

ENUM(BulletType, PlayerBullet, EnemyBullet);
FIELDS(ArcherBullet, ShakingSkill) {
    FIELD(isEndBullet);
    FIELD(isKeepDamage);
    FIELD(keepbullet);
    FIELD(endBullet);
    FIELD_OPTIONAL(endPoints);
    FIELD(damageBase);
    FIELD(isShark);
    FIELD(isTrgBoom);
    FIELD(bulletType);
    FIELD(speed);
    FIELD(boomdamage);
    FIELD(boomradius);
    FIELD(boomEffect);
    FIELD(Nodamge);
    FIELD(hurtEffect);
}
