// Entrance, decision and all ways of getting about.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"
#include "shell/GameManager.h"

namespace {

constexpr float kTimeToReachCentre = 1000;  ///< seconds: it doesn't give up
constexpr float kArrivalRadius = 3;
// Half the side of the square in which PointAround draws.
constexpr int kFearRange = 8, kPatrolRange = 40;
constexpr float kFearSpeed = 30, kPatrolSpeed = 40;
constexpr float kSecondsPerHeading = 1;
constexpr int kChangeModelSlot = 4;

using Battle::Level;

/// A clip that is running goes on; that of the transformed form starts anew.
void PlayLoop(Enemy& enemy, const char* clip, const char* transformedClip) {
    if (enemy.roleInfo->isTrans)
        enemy.PlayAnimation(transformedClip);
    else if (!enemy.animaInfo.IsName(clip))
        enemy.PlayAnimation(clip);
}

// Replaces the height of the point with navY, the ground height taken in EnemyShow::Enter, so the
// agent's goals lie on one level.
void GoTo(Enemy& enemy, Vec3 point) { enemy.autoAgent->SetDestination({point.x, enemy.navY, point.z}); }

// Run on each update of walking and chasing, so it soon replaces the walkSpeed or runSpeed set on
// entering the state.
void KeepPace(Enemy& enemy) { enemy.autoAgent->speed = enemy.Pace() * enemy.roleInfo->angentSpeed; }

// Draws whole-number offsets in a square, not a circle, and keeps the centre's height. The upper
// end is left out: a range of 8 gives -8 to 7.
Vec3 PointAround(Vec3 centre, int range) {
    const float x = static_cast<float>(Random::Range(-range, range));
    const float z = static_cast<float>(Random::Range(-range, range));
    return centre + Vec3{x, 0, z};
}

// ---- the decision

void WakeIfSeen(Enemy& enemy) {
    // Looks at all heroes, not just the current one. One inside viewRadius is enough, and the
    // enemy starts to decide on its next update.
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
        if (hero && hero->IsActive() && enemy.DistanceTo(*hero) < enemy.roleInfo->viewRadius)
            enemy.roleInfo->isactive = true;
}

// Borrows the escape for the way to the centre: escaptime above 0 makes EnemyRunState choose
// Escape, and isReturnCenter tells that run what to do on arrival. Without a SceneCenter the old
// orignPt stays the goal.
void HeadForCentre(Enemy& boss) {
    boss.escaptime = kTimeToReachCentre;
    if (Level().SceneCenter) boss.orignPt = Level().SceneCenter->Position();
    boss.Enter<EnemyRunState>();
}

// Picks the gait by distance. With a walkRadius of 10 and a stopRadius of 3, an enemy runs at 12,
// walks at 5 and keeps its state at 2.
void Approach(Enemy& enemy, float distance) {
    if (distance > enemy.roleInfo->walkRadius)
        enemy.Enter<EnemyRunState>();
    else if (distance > enemy.roleInfo->stopRadius)
        enemy.Enter<EnemyWalkState>();
}

void StartCombo(Enemy& enemy) {
    enemy.CurAttack = 0;
    enemy.Enter<EnemyNormalAttck>();
}

// The idle enemy's choice, made anew on each update; the first rule that applies ends it. Sleep
// comes first, then the call to the centre, then the search for a target, a skill and last a
// normal attack.
void Decide(Enemy& enemy) {
    if (!enemy.roleInfo->isactive) return WakeIfSeen(enemy);
    if (enemy.ai->isReturnCenter) return HeadForCentre(enemy);
    if (enemy.curattackCD > 0 && PlayerManager::curPlayer) enemy.Face(PlayerManager::curPlayer->Position());
    if (!enemy.Target) enemy.FindNearstEnemy();
    if (!enemy.Target) return;

    const float distance = enemy.DistanceTo(enemy.Target);
    // choseNextSkill stands last in the test, so a skill is chosen only when the cool-down is over
    // and none is pending. willSkill then makes EnemyWalkState close in to skillRadius instead of
    // attackRadius.
    if (enemy.SkillCDjudge() && !enemy.willSkill && enemy.choseNextSkill()) {
        enemy.willSkill = true;
        return Approach(enemy, distance);
    }
    if (distance > enemy.attackRadius) return Approach(enemy, distance);
    // A target whose nochangeState is set isn't attacked; the enemy stays idle near it.
    if (enemy.Target->nochangeState) return;
    // A boss doesn't wait for its cool-down.
    if (enemy.IsBoss() || (enemy.AttacckCDjudge() && distance < enemy.attackRadius)) StartCombo(enemy);
}

// A tree doesn't move, so it only attacks what comes within attackRadius. It drops a dead or
// inactive target, and an update spent on searching starts no attack.
void DecideAsTree(Enemy& tree) {
    if (tree.Target && (tree.Target->isDead || !tree.Target->IsActive())) tree.Target = nullptr;
    if (!tree.Target) return tree.FindNearstEnemy();
    if (tree.AttacckCDjudge() && tree.DistanceTo(tree.Target) < tree.attackRadius) StartCombo(tree);
}

// ---- running

void Flee(Enemy& enemy) {
    // The agent was stopped in EnemyRunState::Enter; here DoMove carries the enemy at a fixed
    // speed, and the heading is dealt with once a second.
    if (enemy.fearChangeTime > 0) {
        enemy.fearChangeTime -= Time::Delta();
    } else {
        enemy.Face(enemy.areaTarget);
        enemy.areaTarget = PointAround(enemy.Position(), kFearRange);
        enemy.fearChangeTime = kSecondsPerHeading;
    }
    enemy.DoMove(kFearSpeed);
}

// Both flags are cleared, so that Decide doesn't send the boss back to the centre for the same
// step.
void ChangeModelAtCentre(Enemy& boss) {
    boss.CurSkill = kChangeModelSlot;
    boss.ai->isChangeModel = false;
    BossStandSkillState::TakeCentre(boss);
    boss.ai->isReturnCenter = false;
    boss.Enter<EnemySkill>();
    // Set after Enter, so that nothing done on entering the skill can overwrite it.
    boss.WillStand = true;
}

// Walks to orignPt until the boss is within 3 of it or escaptime runs out. For a plain escape that
// is 5 seconds at most; for the way to the centre the 1000 seconds hardly matter.
void Escape(Enemy& boss) {
    const bool canWalk = boss.autoAgent->IsEnabled();
    if (canWalk && Distance(boss.Position(), boss.orignPt) > kArrivalRadius) {
        KeepPace(boss);
        GoTo(boss, boss.orignPt);
        boss.escaptime -= Time::Delta();
        return;
    }
    // Ends the run's escape branch, so the next update chases the target. If the agent was off,
    // isReturnCenter stays set and Decide can send the boss again.
    boss.escaptime = -1;
    if (!canWalk || !boss.ai->isReturnCenter) return;
    if (boss.ai->isChangeModel)
        ChangeModelAtCentre(boss);
    else
        boss.Enter<BossStandSkillState>();
}

void Chase(Enemy& enemy) {
    enemy.animator->SetSpeed(enemy.Pace());
    KeepPace(enemy);
    if (enemy.DistanceTo(enemy.Target) < enemy.roleInfo->walkRadius)
        enemy.Enter<EnemyWalkState>();
    else if (enemy.autoAgent->IsEnabled())
        GoTo(enemy, enemy.Target->Position());
}

}  // namespace

void EnemyShow::Enter(Enemy& enemy) {
    LevelManger& level = Level();
    // A clone has no entrance. It leaves the level's list and returns before the boss count below,
    // so it never counts towards the stage.
    if (enemy.roleInfo->isClone) {
        level.RemoveEnemy(&enemy);
        return enemy.Enter<EnemyIdleState>();
    }
    enemy.state = EnemyStateType::Show;
    enemy.PlayAnimation("Show");
    // Execute takes points out of effectPoints as they fall due.
    enemy.effectPoints = enemy.roleInfo->showEffects;
    enemy.navY = PlayerManager::Instance->GroundHeight();
    using enum LevelType;
    if (enemy.IsBoss() &&
        (level.levelType == KillBoss || level.levelType == Guide || level.levelType == LimitTime)) {
        level.curboss = &enemy;
        // EnemyDead::Enter compares this count to tell whether the last boss has died.
        level.bossCout++;
    }
}

// Plays the entrance and hands over to patrol or idle when the clip has ended. Until then each
// update takes at most one effect point that has come due.
void EnemyShow::Execute(Enemy& enemy) {
    RoleInfo& info = *enemy.roleInfo;
    if (enemy.animaInfo.HasPlayed("Show")) {
        if (enemy.IsBoss() && !info.isClone && !Level().IsPvp()) Hud().OpenBossBlood(info.RoleID);
        enemy.KeepShownEffects();
        if (info.ispatrol)
            enemy.Enter<EnemyPatrol>();
        else
            enemy.Enter<EnemyIdleState>();
    } else if (enemy.animaInfo.IsName("Show")) {
        if (const auto point = Timeline::TakeDue(enemy.effectPoints, enemy.animaInfo.normalizedTime)) {
            // Low quality leaves out the spawned effects only; effectShow is still shown.
            if (GameManager::Instance->Quilty != GameQuilty::Low)
                for (const Effect& effect : point->effectIns) {
                    // An effect without a place of its own appears at the enemy.
                    const Object& place = effect.pos ? *effect.pos : enemy.Owner();
                    const std::string& name = effect.effect ? effect.effect.name : effect.effectName;
                    ResourcePool::Instance()->Spawn(name, place.Position(), place.Rotation());
                }
            Timeline::Show(enemy, point->effectShow);
        }
    }
    // Also runs on the update that leaves this state, so an enemy begins asleep and waits for
    // WakeIfSeen.
    info.isactive = false;
}

void EnemyIdleState::Enter(Enemy& enemy) {
    PlayLoop(enemy, "Idle", "TransIdle");
    enemy.SetWalking(false);
    enemy.state = EnemyStateType::Idle;
    enemy.CurAttack = 0;
}

// Trees are handled before the tests for mobility and EnemyAct, so neither holds them back.
void EnemyIdleState::Execute(Enemy& enemy) {
    if (!enemy.isGround) return;
    if (enemy.roleInfo->roleType == EnumRoleType::TreeMonster)
        DecideAsTree(enemy);
    else if (enemy.IsMobile() && Level().EnemyAct)
        Decide(enemy);
}

void EnemyWalkState::Enter(Enemy& enemy) {
    PlayLoop(enemy, "Walk", "TransRun");
    enemy.state = EnemyStateType::Walk;
    enemy.SetWalking(true);
    enemy.autoAgent->speed = enemy.roleInfo->walkSpeed;
}

void EnemyWalkState::Execute(Enemy& enemy) {
    if (!enemy.IsMobile()) return;
    if (!Level().EnemyAct) return enemy.Enter<EnemyIdleState>();
    if (!enemy.Target) return;
    enemy.animator->SetSpeed(enemy.Pace());
    KeepPace(enemy);
    const float distance = enemy.DistanceTo(enemy.Target);
    // With a skillRadius of 6, an enemy at 8 walks on and one at 5 casts. If it is silenced at 5
    // it stops and waits, for a pending skill rules out normal attacks here.
    if (enemy.willSkill) {
        if (distance < enemy.skillRadius && !enemy.silenttime)
            enemy.Enter<EnemySkill>();
        else if (distance > enemy.skillRadius)
            GoTo(enemy, enemy.Target->Position());
        else
            enemy.autoAgent->Stop();
    } else if (enemy.AttacckCDjudge() && distance < enemy.attackRadius) {
        enemy.SetWalking(false);
        enemy.Enter<EnemyNormalAttck>();
    } else if (distance > enemy.roleInfo->stopRadius && distance > enemy.attackRadius) {
        enemy.SetWalking(true);
        GoTo(enemy, enemy.Target->Position());
    } else {
        enemy.Enter<EnemyIdleState>();
    }
}

void EnemyRunState::Enter(Enemy& enemy) {
    PlayLoop(enemy, "Run", "TransRun");
    enemy.state = EnemyStateType::Run;
    enemy.SetWalking(true);
    // Assigned on each entry, so any run other than a special boss's way to the centre clears a
    // value left by an earlier state.
    enemy.nochangeState =
        Level().isSpeciaBoss && enemy.IsBoss() && enemy.escaptime > 0 && enemy.ai->isReturnCenter;
    enemy.autoAgent->speed = enemy.roleInfo->runSpeed;
    // A frightened enemy doesn't use the agent's path. It gets a random heading at once and keeps
    // it for the first second.
    if (!enemy.fearstime) return;
    enemy.autoAgent->Stop();
    enemy.fearChangeTime = kSecondsPerHeading;
    enemy.areaTarget = PointAround(enemy.Position(), kFearRange);
    enemy.Face(enemy.areaTarget);
}

// Fear goes before an escape, and an escape before the chase.
void EnemyRunState::Execute(Enemy& enemy) {
    if (!enemy.IsMobile()) return;
    if (!Level().EnemyAct)
        enemy.Enter<EnemyIdleState>();
    else if (enemy.fearstime)
        Flee(enemy);
    else if (enemy.IsBoss() && enemy.escaptime > 0)
        Escape(enemy);
    else if (enemy.Target)
        Chase(enemy);
}

void EnemyPatrol::Enter(Enemy& enemy) {
    enemy.PlayAnimation("UnderGroundRun");
    enemy.SetWalking(true);
    enemy.autoAgent->speed = kPatrolSpeed;
    enemy.nochangeState = true;
    enemy.areaTarget = PointAround(enemy.Position(), kPatrolRange);
    enemy.state = EnemyStateType::Patrol;
    if (enemy.roleInfo->patrolEffect) enemy.roleInfo->patrolEffect->SetOn(true);
}

// Works in two phases. While patroltime lasts, the enemy roams, with a new point around the target
// about once a second; after that it makes straight for the target and casts as soon as it is
// within the current skill's radius. Without a target it keeps to its last point.
void EnemyPatrol::Execute(Enemy& enemy) {
    RoleInfo& info = *enemy.roleInfo;
    GoTo(enemy, enemy.areaTarget);
    if (info.patroltime > 0) {
        info.patroltime -= Time::Delta();
        if (info.patrolCd > 0) {
            info.patrolCd -= Time::Delta();
        } else if (enemy.Target) {
            enemy.areaTarget = PointAround(enemy.Target->Position(), kPatrolRange);
            info.patrolCd = kSecondsPerHeading;
        }
    } else if (enemy.Target) {
        enemy.areaTarget = enemy.Target->Position();
        if (enemy.DistanceTo(*enemy.Target) < static_cast<float>(enemy.CurrentSkill().skillRadius))
            enemy.Enter<EnemySkill>();
    }
}

// Switches off the effect that Enter switched on.
void EnemyPatrol::StateExitSth(Enemy& enemy) {
    if (enemy.roleInfo->patrolEffect) enemy.roleInfo->patrolEffect->SetOn(false);
}

// ---- the stand of a special boss

void BossStandSkillState::TakeCentre(Enemy& boss) {
    // What happens at the centre whether the boss stands or changes its model: the current group
    // of summons is released, the boss takes the centre's rotation and the step's buff is given
    // out. ChangeModelAtCentre calls this too, without entering this state.
    if (SummonManager::Instance) SummonManager::Instance->ReleaseCurrentGroup();
    boss.SetWalking(false);
    if (Level().SceneCenter) boss.Owner().SetRotation(Level().SceneCenter->Rotation());

    const AiData& step = *boss.ai;
    // Buff numbers start at 1; below that the step gives none.
    if (step.BuffID < 1) return;
    const auto give = [&](RoleBase& to) {
        to.addBuffToList(
            Buff::Plain(step.BuffID, static_cast<float>(step.BuffLife), boss.roleInfo->attckNum));
    };
    if (step.BuffTarget == BuffReceiver::Self) give(boss);
    if (step.BuffTarget == BuffReceiver::OwnSide) Timeline::Sweep(Level().LevelEnemys, give);
    // The other side means the current hero alone, while the own side means the whole list of
    // enemies.
    if (step.BuffTarget == BuffReceiver::OtherSide && PlayerManager::curPlayer)
        give(*PlayerManager::curPlayer);
}

void BossStandSkillState::Enter(Enemy& boss) {
    boss.effectPoints.clear();
    boss.state = EnemyStateType::StandSkill;
    TakeCentre(boss);
    boss.PhysicsMov = false;
    boss.damagNohurt = true;
    // The level ends the pause when the cut-in has played; without one there is nothing to wait for.
    if (const Ref<Object> camera = Level().bossCamera) {
        // The camera is placed before it is switched on, so the cut-in starts from the boss.
        camera->SetPosition(boss.Position());
        camera->SetRotation(boss.Owner().Rotation());
        camera->SetOn(true);
        camera->GetBelow<Animator>()->Play(BossChange);
        Battle::SetState(GameState::Pause);  // and the time goes on, in which it plays
        Hud().ShowControls(false);
    }

    MDebug::Log("转向");
    const EffectPoint& look = boss.roleInfo->StandSkillEffects;
    Timeline::Show(boss, look.effectShow);
    for (const Effect& effect : look.effectIns)
        boss.curEffectPointShow.push_back(
            ResourcePool::Instance()->Spawn(effect.effectName, boss.Position(), boss.Owner().Rotation()));
    boss.PlayAnimation(BossStand);
}

// Three things hold the boss here in turn: its mobility, the rest of SlientTime and a cut-in
// camera that is still on. Meanwhile the opening clip passes into the standing one.
void BossStandSkillState::Execute(Enemy& boss) {
    if (!boss.IsMobile()) return;
    if (boss.animaInfo.HasPlayed(BossStand)) boss.PlayAnimation(Stand);
    if (boss.ai->SlientTime > 0) {
        boss.ai->SlientTime -= Time::Delta();
        return;
    }
    if (Level().bossCamera && Level().bossCamera->IsOn()) return;
    // A step that has come due meanwhile and changes the model still needs its own way to the centre.
    if (!boss.ai->isChangeModel) boss.ai->isReturnCenter = false;
    // If isReturnCenter is still set, Decide turns this idle into a new walk to the centre, where
    // Escape then changes the model.
    boss.Enter<EnemyIdleState>();
}
