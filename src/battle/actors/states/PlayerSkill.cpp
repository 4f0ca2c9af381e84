/*
 * Runs one cast of the skill in slot CurSkill, from its costs to the choice of what follows. Enter
 * settles the chain step, passives, health cost, bonus and cool-down before it plays the clip;
 * Execute then releases pushes, hits, effects and camera points by the clip's time. The bonus that
 * travels with hits lies in hero.data, which is filled at the start and may be dropped by a roll
 * at a damage point. EndCast either repeats a steered chain or frees the slot and moves on to a
 * queued skill, a run, a chase, rest or the normal combo.
 */
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Box.h"
#include "battle/actors/Casting.h"
#include "battle/actors/HeroSkill.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Nonliving.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/actors/states/Sweeps.h"
#include "battle/enemies/Enemy.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"

namespace {

constexpr float kSecondsBetweenAutoSkills = 2;
constexpr int kFixedTimeBuff = 174;  ///< its time does not grow with the skill's level
constexpr int kSteeredStep = 2;      ///< of a steered chain, counted from 1

// ---- the start of a cast

void BeginChainStep(Player& hero) {
    const int step = Casting::BeginStep(hero);
    const List<int>& ids = hero.CurrentSkill().skillIDs;
    // The icon announces the step after this one and wraps: with three ids, step 2 shows ids[0],
    // as (2 + 1) % 3 is 0. The test for an empty list also keeps the remainder from dividing by
    // zero.
    if (hero.FeedsHud() && !ids.empty()) Hud().ChangeSkillIcon(hero.CurSkill, ids[(step + 1) % ids.Count()]);
}

/// What travels with the cast's hits, and what its kind and its condition make of that.
void PrepareBonus(Player& hero) {
    const Skill& skill = hero.CurrentSkill();
    const BuffProperties& buff = skill.buffProperties;
    // A new record for each cast, so nothing left from the cast before can reach this one's hits.
    hero.data = MakeShared<ConditionData>();
    hero.data->buff = buff;
    // The skill's kind goes before its condition: a ConditionSkill or BuffSkill never gets to the
    // condition tests below.
    if (skill.skillType == SkillType::ConditionSkill) {
        Casting::FillBonus(hero, hero.Target);
    } else if (skill.skillType == SkillType::BuffSkill) {
        // With BuffRound 5 and HurtRateAdd 2 the buff gets 7, but buff 174 stays at 5.
        const float seconds = buff.BuffRound + (buff.BuffID == kFixedTimeBuff ? 0 : skill.HurtRateAdd);
        HitRules::GiveBuff(hero, buff.BuffID, seconds, skill.damage);
    } else if (skill.condition.ConditionID == SkillConditionID::HoldsBuff) {
        // A failed roll drops the whole record, buff included, and both buff rolls at the damage
        // points then return at once.
        if (Casting::RollHeldBuff(hero))
            hero.data->condition = skill.condition;
        else
            hero.data = nullptr;
    } else if (skill.condition.ConditionID == SkillConditionID::StacksSpentAsDamage) {
        Casting::SpendStacks(hero);
        hero.data = nullptr;
    }
}

void StartCooldown(Player& hero) {
    Skill& skill = hero.CurrentSkill();
    skill.curCDtime = HeroCooldown(skill);
    if (!hero.FeedsHud() || Battle::Is(LevelType::TestMod)) return;
    // Within a chain only the blue mark opens. With three ids, counts 1 and 2 stop here, while 3
    // goes on to the mask and sets the counter back to 0.
    if (skill.isSeveralID && skill.curSeverlID < skill.skillIDs.Count())
        return Hud().OpenCDBlue(hero.CurSkill);
    Hud().OpenCDMask(HudId(skill), skill.curCDtime);
    if (!skill.isSeveralID) return;
    Hud().CloseCDBlue(hero.CurSkill);
    skill.curSeverlID = 0;
    skill.curIndexTime = -1;
}

// ---- damage points

void GiveOwnBuff(Player& hero, const BuffProperties& buff) {
    const Skill& skill = hero.CurrentSkill();
    if (skill.condition.ConditionID == SkillConditionID::HitStacksBuff)
        HitRules::GiveStack(hero, buff.BuffID, buff.BuffRound, skill.damage, skill.condition.ConditionNum);
    else
        HitRules::GiveBuff(hero, buff.BuffID, buff.BuffRound, skill.damage);
}

// Team mates get the buff with 0 as the last argument, where the caster's own carries the skill's
// damage.
void GiveTeamBuff(const BuffProperties& buff) {
    const PlayerManager& team = *PlayerManager::Instance;
    if (team.curRadomRole) HitRules::GiveBuff(*team.curRadomRole, buff.BuffID, buff.BuffRound, 0);
    for (const Ref<Player>& mate : team.roleList)
        if (mate && mate->IsActive() && !mate->IsControlled())
            HitRules::GiveBuff(*mate, buff.BuffID, buff.BuffRound, 0);
}

/// A buff for the enemy flies with every projectile, without a draw.
void RollRangedBuff(Player& hero) {
    if (!hero.data || hero.data->buff.BuffTarget == BuffReceiver::OtherSide) return;
    if (Casting::RollBuff(hero)) {
        const bool stacks = hero.CurrentSkill().condition.ConditionID == SkillConditionID::HitStacksBuff;
        // Returns with the record still in place, so the projectile carries it although the hero
        // gets no buff.
        if (!stacks && hero.data->buff.BuffID < 1) return;
        GiveOwnBuff(hero, hero.data->buff);
    }
    // Once the hero's own buff has been drawn for, the record goes, whatever the result. Later
    // projectiles of this cast then neither carry it nor draw again.
    hero.data = nullptr;
}

void RollMeleeBuff(Player& hero) {
    if (!hero.data) return;
    // Taken by value, because hero.data is released below while the buff is still needed.
    const BuffProperties buff = hero.data->buff;
    const bool comesUp = Casting::RollBuff(hero);
    // Keeps the record for the sweep to hand to the enemies it hits. The next damage point draws
    // again, and one failed draw ends the buff for the rest of the cast.
    if (comesUp && buff.BuffTarget == BuffReceiver::OtherSide) return;
    hero.data = nullptr;
    if (!comesUp) return;
    const int condition = hero.CurrentSkill().condition.ConditionID;
    if (condition != SkillConditionID::DamageByStacks && condition != SkillConditionID::CriticalStacksBuff)
        GiveOwnBuff(hero, buff);
    if (buff.BuffTarget == BuffReceiver::OwnSide) GiveTeamBuff(buff);
}

void Launch(Player& hero, const AnimaPoint& point) {
    RollRangedBuff(hero);
    const Skill& skill = hero.CurrentSkill();
    // Only height and forward push count; the point's x is dropped. Facing along z, a force of {1,
    // 2, 3} becomes {0, 2, 3}.
    const Vec3 force = hero.Forward() * point.force.z + Vec3{0, point.force.y, 0};
    Timeline::Shoot(hero, point, Casting::MakeHit(hero, point, force), skill.HurtEffect, skill.condition,
                    hero.data);
}

void StrikeBySkill(Player& hero, const AnimaPoint& point) {
    // One draw serves the whole sweep, and it must come first because it decides whether hero.data
    // is still there for the enemies.
    RollMeleeBuff(hero);
    const Skill& skill = hero.CurrentSkill();
    Timeline::Sweep(Battle::Level().LevelEnemys, [&](Enemy& enemy) {
        const bool aroundTarget = point.isLockTarget && hero.Target;
        // A locked point measures reach from the target, but the arc still from the hero. With
        // damageR 3, an enemy 2 from the target is in reach even if the hero stands 10 away.
        const float distance = aroundTarget ? hero.Target->DistanceTo(enemy) : enemy.DistanceTo(&hero);
        if (distance >= skill.damageR || !hero.IsInArc(enemy.Position(), skill.damageAngle)) return;
        // Built anew for each enemy, since the knock-back depends on its position and the
        // condition is applied to this hit alone.
        AttackParam hit = Casting::MakeHit(hero, point, Timeline::KnockBack(hero, point, enemy.Position()));
        Casting::ApplyCondition(hero, enemy, hit);
        enemy.ReceiveAttack(hit, &hero, skill.HurtEffect, skill.condition, hero.data);
    });
    SweepThings(hero, Battle::Level().boxs, skill);
    SweepThings(hero, Battle::Level().Nonlivings, skill);
}

// ---- the rest of the timeline

void ShowEffects(Player& hero, const EffectPoint& point) {
    Timeline::SpawnEffects(point, hero.Target);
    Timeline::Show(hero, point.effectShow);
    if (hero.IsControlled()) Timeline::Show(hero, point.OnlyPlayer);
}

void Steer(Player& hero) {
    const Skill& skill = hero.CurrentSkill();
    if (!skill.canSkillMove || skill.curSeverlID != kSteeredStep) return;
    hero.moveControl->Move(Normalized({hero._dir.x, 0, hero._dir.y}) *
                           (skill.skillMoveSpeed * Time::Delta()));
    if (skill.targetPosition) hero.Face(skill.targetPosition->Position());
}

// ---- its end

void DismissAssistant(Player& hero) {
    hero.isAssistant = false;
    // The flag sits on the hero who called for help, so the whole list is cleared; until then
    // RollAssistant calls nobody else for that hero.
    for (const Ref<Player>& mate : PlayerManager::Instance->roleList)
        if (mate) mate->roleInfo->haveSummon = false;
    hero.StopNavigation();
    hero.Enter<PlayerIdle>();
    hero.Owner().SetOn(false);
}

bool CastQueuedSkill(Player& hero) {
    if (!hero.Target || hero.skillList.empty() || PlayerManager::Instance->IsChangeAskedFor()) return false;
    const int slot = hero.skillList[0];
    // A skill out of reach stays queued. ChaseOrRest leaves it in the list, but a hero close
    // enough for a normal attack clears it in EndCast.
    if (hero.DistanceTo(*hero.Target) >= static_cast<float>(hero.roleInfo->skills[slot]->skillRadius))
        return false;
    // The slot must be set before the state is entered, as Enter reads the current skill at once.
    hero.CurSkill = slot;
    hero.skillList.clear();
    hero.Enter<PlayerSkill>();
    return true;
}

void ChaseOrRest(Player& hero) {
    if (!hero.HasLivingTarget()) {
        hero.Target = nullptr;
        hero.FindNearstEnemy(false);
    }
    // Switched off before autoAgent goes on, so the two are not both switched on here.
    if (hero.obstacle) hero.obstacle->SetEnabled(false);
    if (hero.Target) {
        hero.autoAgent->SetEnabled(true);
        return hero.StartNavigation();
    }
    hero.StopNavigation();
    hero.StandBy();
}

void EndCast(Player& hero) {
    hero.KeepShownEffects();
    // A steered chain runs through its steps by itself. The step counter is 0 again after the last.
    const Skill& skill = hero.CurrentSkill();
    // With three ids the chain enters itself again after steps 1 and 2; with two ids only after
    // step 1. CurSkill has to keep its slot for that, so this comes before the reset below.
    if (skill.canSkillMove && skill.curSeverlID >= 1 && skill.curSeverlID <= kSteeredStep &&
        skill.curSeverlID < skill.skillIDs.Count())
        return hero.Enter<PlayerSkill>();

    // Compares with the slot just cast, so it must run before CurSkill becomes 0.
    if (hero.skillList.Contains(hero.CurSkill)) hero.skillList.clear();
    hero.CurSkill = 0;
    // Enter took gravity away, and a clip may end before gravityAnimatime gives it back.
    hero.isGravity = true;
    if (hero.isAssistant) return DismissAssistant(hero);
    if (Battle::State() == GameState::Win) return hero.Enter<PlayerIdle>();
    if (CastQueuedSkill(hero)) return;
    if (hero.willmove) return hero.Enter<PlayerRun>();
    if (!hero.HasLivingTarget() || hero.DistanceTo(*hero.Target) >= hero.attackRadius)
        return ChaseOrRest(hero);
    hero.skillList.clear();
    hero.Enter<PlayerNormalAttack>();
}

}  // namespace

void PlayerSkill::Enter(Player& hero) {
    hero.SkillHurtAddBase = 100;
    // Comes before the reference below is taken, so the rest of Enter reads the skill as the chain
    // step left it.
    if (hero.CurrentSkill().isSeveralID) BeginChainStep(hero);
    Casting::FireCastPassives(hero, hero.Target);

    Skill& skill = hero.CurrentSkill();
    hero.PhysicsMov = skill.isPhysicsMove;
    hero.nochangeState = skill.notChangeState;
    hero.damagNohurt = skill.damagNohurt;
    hero.willDoSkill = false;
    // A cast breaks the combo: the next normal attack starts from step 0.
    hero.CurAttack = 0;
    hero.curskillCD = kSecondsBetweenAutoSkills;
    hero.UseReachOf(0);
    Casting::PayHealth(hero);
    PrepareBonus(hero);
    StartCooldown(hero);

    hero.stateType = PlayerStateType::Skill;
    hero.SetPush({});
    if (skill.NeedTarget) hero.FaceTarget();
    Timeline::Show(hero, skill.enterSkillObj);
    hero.CurrentSkill().SkillSpeed = 1;
    hero.isGravity = false;
    Casting::Play(hero);
    hero.stopMove = false;
    Casting::ConvertBuff(hero);
    Casting::StackCastPassives(hero);
    // Remembered apart from hero.Target, so that Steer goes on facing the same object if the
    // hero's target changes during the cast.
    if (skill.canSkillMove) skill.targetPosition = hero.Target ? &hero.Target->Owner() : nullptr;
}

void PlayerSkill::Execute(Player& hero) {
    hero.animator->SetSpeed(Casting::ClipSpeed(hero));
    if (!Casting::IsInMainClip(hero)) return;
    const float t = hero.animaInfo.normalizedTime;
    if (!hero.closeForce) hero.DoForceMove(true);
    if (t > hero.CurrentSkill().gravityAnimatime) hero.isGravity = true;
    if (hero.IsInMoveWindow()) hero.RunMove();
    Timeline::StopPushAfter(hero, t, hero.PlayedSkill().stopXZmoveTime);

    if (auto point = Timeline::TakeDue(hero.moveMents, t)) hero.SetPush(point->force);
    if (Timeline::TakeDue(hero.rotationPoints, t)) hero.FaceTarget();
    if (auto point = Timeline::TakeDue(hero.damagePoints, t)) {
        Casting::RollLifeSteal(hero);
        if (point->isAncher)
            Launch(hero, *point);
        else
            StrikeBySkill(hero, *point);
    }
    // A reflected hit may have killed it, and a skill object may end the cast.
    if (hero.stateType != PlayerStateType::Skill) return;
    if (auto point = Timeline::TakeDue(hero.effectPoints, t)) ShowEffects(hero, *point);
    // Checked a second time because showing effects can also end the cast; without it Steer and
    // EndCast would act on a hero already in another state.
    if (hero.stateType != PlayerStateType::Skill) return;
    if (auto point = Timeline::TakeDue(hero.cameraeffectPoints, t)) Timeline::FireCamera(*point, true);
    Steer(hero);
    if (t > hero.CurrentSkill().animaEnd) EndCast(hero);
}
