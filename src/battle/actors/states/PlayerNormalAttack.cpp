/*
 * Plays one step of a hero's normal combo and chooses what follows it. Enter starts the clip and
 * its timeline, Execute takes the points that have fallen due by the clip's normalized time, and
 * past animaEnd EndStep picks the next state: another step, a new enemy, a run, navigation or
 * rest. CurAttack on the hero names the step, so it must be set before the state is entered. A
 * damage point either launches a projectile or sweeps over enemies and things.
 */
#include "battle/actors/Battle.h"
#include "battle/actors/Box.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Nonliving.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/actors/states/Sweeps.h"
#include "battle/enemies/Enemy.h"
#include "engine/anim/Animator.h"

namespace {

/// At each step each reserve has a chance to step in for one skill.
void RollAssistant(Player& hero) {
    constexpr float kChance = 0.05f, kSecondsApart = 30;
    if (!hero.IsControlled() || Battle::Level().IsPvp() || Battle::Is(LevelType::Guide)) return;
    RoleInfo& info = *hero.roleInfo;
    PlayerManager& team = *PlayerManager::Instance;
    // haveSummon ends the loop after the first helper, and DismissAssistant clears it when that
    // helper's cast is over. summonRadioCD starts again from 0, so another summon waits until it
    // has passed 30.
    for (int i = 0; i < team.roleList.Count() && !info.haveSummon; i++) {
        Ref<Player> mate = team.roleList[i];
        if (!mate || mate == &hero || mate->isDead) continue;
        if (!HitRules::RollChance(kChance) || info.summonRadioCD <= kSecondsApart ||
            Battle::Is(LevelType::TestMod))
            continue;
        info.haveSummon = true;
        info.summonRadioCD = 0;
        team.summonAssistant(i);
    }
}

void Strike(Player& hero, const AnimaPoint& point) {
    const Attack& step = hero.CurrentAttack();
    if (point.isAncher)
        return Timeline::Shoot(
            hero, point, {{}, step.hurtType, step.damage, step.attackType, point.forceToPt}, step.HurtEffect);

    Timeline::Sweep(Battle::Level().LevelEnemys, [&](Enemy& enemy) {
        if (enemy.DistanceTo(&hero) >= step.damageR || !hero.IsInArc(enemy.Position(), step.damageAngle))
            return;
        const Vec3 force = Timeline::KnockBack(hero, point, enemy.Position());
        enemy.ReceiveAttack({force, step.hurtType, step.damage, step.attackType, false}, &hero,
                            step.HurtEffect, {}, nullptr);
    });
    // A targeted box takes the blow instead of the two sweeps below, though enemies in reach were
    // already hit above.
    if (Ref<Box> box = hero.Target ? hero.Target->Owner().Get<Box>() : nullptr)
        return box->ReceiveAttack(step.damage);
    SweepThings(hero, Battle::Level().Nonlivings, step);
    SweepThings(hero, Battle::Level().boxs, step);
}

// Wraps after the last step: with three attacks, 0, 1 and 2 lead to 1, 2 and 0. A result of 0
// therefore also tells ContinueCombo that the combo has run out.
int NextStep(const Player& hero) {
    return hero.roleInfo->attacks.HasIndex(hero.CurAttack + 1) ? hero.CurAttack + 1 : 0;
}

void TurnToNextEnemy(Player& hero) {
    hero.FindNearstEnemy(true);
    hero.CurAttack = NextStep(hero);
    // The reach must be that of the new step before attackRadius is compared below.
    hero.UseReachOf(hero.CurAttack);
    Ref<Enemy> enemy = hero.HasLivingTarget() ? hero.Target->Owner().Get<Enemy>() : nullptr;
    if (enemy && enemy->IsActive() && !enemy->nochangeState && enemy->DistanceTo(&hero) < hero.attackRadius)
        hero.Enter<PlayerNormalAttack>();
    else if (!hero.GoToEnemyBeside())
        PlayerNormalAttack::Instance().Exit(hero);
}

void ContinueCombo(Player& hero) {
    const int next = NextStep(hero);
    hero.UseReachOf(next);
    if (hero.willmove) return hero.Enter<PlayerRun>();
    if (hero.DistanceTo(*hero.Target) > hero.attackRadius) return hero.StartNavigation();
    // CurAttack still names the step just played, so the rate is that step's own. No roll is made
    // when the combo has run out.
    const bool chains =
        next != 0 && HitRules::RollPercent(static_cast<float>(hero.CurrentAttack().NextAttackRate));
    if (!chains && hero.moveToarea) return hero.Enter<PlayerRun>();
    hero.CurAttack = next;
    if (!chains) hero.UseReachOf(0);
    hero.Enter<PlayerNormalAttack>();
}

void EndStep(Player& hero) {
    hero.KeepShownEffects();
    hero.AtackEndTm = Time::Now();
    if (Battle::State() == GameState::Win || (hero.Target && hero.Target->nochangeState))
        return hero.StandBy();
    if (!hero.HasLivingTarget() || !hero.Target->IsActive()) {
        if (!hero.willmove) return TurnToNextEnemy(hero);
        MDebug::Log("no target");
        return hero.Enter<PlayerRun>();
    }
    if (hero.willDoSkill)
        hero.StartNavigation();
    else
        ContinueCombo(hero);
}

}  // namespace

void PlayerNormalAttack::Enter(Player& hero) {
    const Attack& step = hero.CurrentAttack();
    hero.PhysicsMov = step.isPhysicsMove;
    hero.curattackTime = Time::Now();
    hero.stateType = PlayerStateType::Attack;
    // CurAttack 2 plays "Attack2", or "TransAttack2" when isTrans is set. Execute waits for the
    // same names.
    hero.PlayAnimation((hero.roleInfo->isTrans ? "TransAttack" : "Attack") + std::to_string(hero.CurAttack));
    RollAssistant(hero);
    Timeline::Start(hero, hero.PlayedAttack());
    if (step.AtkRot) hero.FaceTarget();
    hero.SetPush({});
    hero.stopMove = false;
}

void PlayerNormalAttack::Execute(Player& hero) {
    if (!Battle::IsRunning()) return hero.StandBy();
    const AnimaInfo& clip = hero.animaInfo;
    // Until the animator reports this step's clip, normalizedTime belongs to another one and would
    // release points at the wrong moment.
    if (!clip.IsName("Attack", hero.CurAttack) && !clip.IsName("TransAttack", hero.CurAttack)) return;
    const float t = clip.normalizedTime;
    const Attack& step = hero.CurrentAttack();

    Timeline::StopPushAfter(hero, t, step.stopXZmoveTime);
    if (hero.HasLivingTarget())
        hero.Lunge(*hero.Target);
    else
        hero.SetPush({});
    hero.animator->SetSpeed(Timeline::SpeedAt(hero.PlayedAttack().AnimationSpeedCure, t));

    if (auto point = Timeline::TakeDue(hero.moveMents, t)) hero.SetPush(point->force);
    if (Timeline::TakeDue(hero.rotationPoints, t)) hero.FaceTarget();
    if (auto point = Timeline::TakeDue(hero.damagePoints, t)) Strike(hero, *point);
    // A reflected hit may have killed it.
    if (hero.stateType != PlayerStateType::Attack) return;
    if (auto point = Timeline::TakeDue(hero.effectPoints, t)) {
        Timeline::SpawnEffects(*point);
        Timeline::Show(hero, point->effectShow);
    }
    if (auto point = Timeline::TakeDue(hero.cameraeffectPoints, t)) Timeline::FireCamera(*point, false);
    // Comes last, since EndStep may start another step and its timeline. With animaEnd at 0.9 the
    // step ends past nine tenths of the clip.
    if (t > step.animaEnd) EndStep(hero);
}

void PlayerNormalAttack::Exit(Player& hero) { hero.Enter<PlayerIdle>(); }
