/*
 * Runs the traps of a scene by timers that stand still while no battle runs. The field goes
 * through its cycle on one clock and throws back the heroes who are near at each discharge. The
 * turret follows its animator: a warning in "Idle" leads to "Up", the end of "Up" to "Shoot" and
 * the end of "Shoot" to "Down". Nothing here plays "Idle", so the animator has to return to it
 * before the turret can rise again. The blade has no clock and acts on contact.
 */
#include "battle/skills/traps/Traps.h"

#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/skills/Casters.h"
#include "battle/skills/traps/Hazard.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"

FIELDS(Dianci) {
    FIELD(effect);
    FIELD(showEffect);
    FIELD(startShoot);
    FIELD(endShoot);
    FIELD(shootTime);
    FIELD(warningtime);
    FIELD(Radius);
    FIELD(force);
    FIELD(damage);
}
FIELDS(Gun) {
    FIELD(isdamage);
    FIELD(Damage);
    FIELD(Radius);
    FIELD(showEffect);
    FIELD(showTime);
    FIELD(attackCd);
    FIELD(shootTime);
    FIELD(shootEffect);
}
FIELDS(Gear) { FIELD(damage); }

namespace {

constexpr float kLongAgo = 100;  ///< seconds

using Casters::BattleRuns;

}  // namespace

// With a warning at 2, a start at 3, an end at 5 and 0.5 between discharges, it is quiet until 2,
// warns until 3 and discharges until 5; then the clock returns to 0.
void Dianci::OnFrame() {
    if (!BattleRuns()) return;
    if (tempT < startShoot) {
        if (tempT > warningtime && !warded) {
            warded = true;
            showEffect->SetOn(true);
        }
        tempT += Time::Delta();
        return;
    }
    // The first frame after a warning makes the last discharge seem long past, so one follows at
    // once instead of after `shootTime`.
    if (std::exchange(warded, false)) tempShoot = kLongAgo;
    // Asked for in each frame of this phase, because the effect switches itself off.
    effect->SetOn(true);
    tempT += Time::Delta();
    isdamage = tempT <= endShoot;
    if (!isdamage) {
        tempShoot = tempT = 0;
        return;
    }
    if (MDebug::AllowLog) MDebug::Log(NumberText(tempShoot) + " " + NumberText(shootTime));
    if (tempShoot > shootTime)
        Discharge();
    else
        tempShoot += Time::Delta();
}

void Dianci::Discharge() {
    tempShoot = 0;
    Timeline::Sweep(PlayerManager::Instance->roleList, [this](Player& hero) {
        if (Hazard::IsNear(hero, Owner(), Radius))
            Hazard::Throw(hero, Owner().Position(), force, HurtType::AllHurt, damage, true);
    });
}

void Gun::OnCreated() { anima = Owner().GetBelow<Animator>(true); }

void Gun::OnFrame() {
    if (!BattleRuns()) return;
    // Without a controlled hero the last distance stays in force.
    if (const Ref<Player> hero = PlayerManager::curPlayer)
        distance = Distance(hero->Position(), Owner().Position());
    // Read once, before anything is played, so a clip started in this frame is judged from the
    // next frame on.
    animaInfo = {anima->State(), anima->NormalizedTime()};
    cd += Time::Delta();
    WarnAndRise();
    if (animaInfo.HasPlayed("Up")) {
        anima->Play("Shoot");
        isShoot = true;
    } else if (animaInfo.HasPlayed("Shoot")) {
        anima->Play("Down");
        isShoot = false;
        showEffect->SetOn(false);
    }
    if (isShoot) Shoot();
}

void Gun::WarnAndRise() {
    // `cd` starts at 0, so the first warning also has to wait for `attackCd`. Once given, the
    // warning leads to a rise even if the hero walks away.
    if (distance < Radius && cd > attackCd && !isshow) {
        showEffect->SetOn(true);
        tempshow = showTime;
        isshow = true;
    }
    if (!isshow || !animaInfo.IsName("Idle")) return;
    if (tempshow < 0) {
        anima->Play("Up");
        cd = 0;
        isshow = false;
    } else {
        tempshow -= Time::Delta();
    }
}

void Gun::Shoot() {
    // The time since the last shot isn't reset between bursts: with 0.5 between shots and 0.2
    // counted when a burst ends, the next one opens after about 0.3. The very first shot comes at
    // once, thanks to the high starting value.
    if (tempTime <= shootTime) {
        tempTime += Time::Delta();
        return;
    }
    tempTime = 0;
    for (const Ref<Object>& flash : shootEffect) flash->SetOn(true);
    if (isdamage && distance < Radius && PlayerManager::curPlayer)
        Hazard::Hurt(*PlayerManager::curPlayer, HurtType::None, Damage, {}, true);
}

void Gear::OnTriggerEnter(Collider& other) {
    const Ref<Player> hero = other.Owner().Get<Player>();
    // A touch hurts once, on entering; the hero has to leave and come back to be hurt again.
    if (hero && other.Owner().Tag() == BattleTag::Player)
        Hazard::Hurt(*hero, HurtType::NormalHurt, static_cast<float>(damage));
}
