// The combo and the skills: both walk the timelines of their move while its clip plays.
#include "battle/actors/Battle.h"
#include "battle/actors/Casting.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/enemies/states/EnemyStates.h"
#include "engine/anim/Animator.h"

namespace {

// Goes into curskillCD at each cast, apart from the cool-down of the single skill.
constexpr float kSecondsBetweenSkills = 2;

bool IsTree(const Enemy& enemy) { return enemy.roleInfo->roleType == EnumRoleType::TreeMonster; }

const List<Ref<Player>>& Heroes() { return PlayerManager::Instance->roleList; }

// Handles at most one push and one turn per call, so points that fall due together are spread over
// several frames.
void StepMovesAndTurns(Enemy& enemy, float t) {
    if (const auto point = Timeline::TakeDue(enemy.moveMents, t)) enemy.AddForce(point->force, false);
    if (Timeline::TakeDue(enemy.rotationPoints, t)) enemy.FaceTarget();
}

// The distance is passed in because a skill may measure it from its target. The arc is tested from
// the enemy in either case, and a hero exactly at damageR is out of reach.
bool Reaches(const Enemy& enemy, const MoveTimeline& move, const Player& hero, float distance) {
    return hero.IsActive() && distance < move.damageR && enemy.IsInArc(hero.Position(), move.damageAngle);
}

// ---- the combo

void Strike(Enemy& enemy, AnimaPoint point) {
    // The point comes by value, because a tree's blow changes it without touching the timeline.
    const Attack& step = enemy.CurrentAttack();
    if (IsTree(enemy)) point.forceToPt = false;
    AttackParam hit({}, step.hurtType, step.damage, step.attackType, point.forceToPt);
    hit.marked = step.marked;
    if (point.isAncher) {
        if (IsTree(enemy)) hit.attackType = AttackType::Phys;
        return Timeline::Shoot(enemy, point, hit, step.HurtEffect);
    }
    Timeline::Sweep(Heroes(), [&](Player& hero) {
        if (!Reaches(enemy, step, hero, enemy.DistanceTo(&hero))) return;
        // The same hit serves all heroes, so its force has to be set anew for each one before the
        // blow.
        hit.force = Timeline::KnockBack(enemy, point, hero.Position());
        hero.ReceiveAttack(hit, &enemy, step.HurtEffect, {}, nullptr);
    });
}

bool MustReturnToCentre(const Enemy& enemy) {
    return enemy.ai->isReturnCenter && (IsTree(enemy) || (Battle::Level().isSpeciaBoss && enemy.IsBoss()));
}

// The tests run from left to right. A skill is chosen only once the cool-down allows one, and
// skillRadius is read after that choice.
bool ChainsIntoSkill(Enemy& enemy) {
    return enemy.Target && (IsTree(enemy) || !enemy.Target->nochangeState) && enemy.SkillCDjudge() &&
           enemy.choseNextSkill() && enemy.DistanceTo(enemy.Target) < enemy.skillRadius;
}

// The reach is that of the next step, but the chance is the current step's NextAttackRate. The
// roll comes last, so it is made only when the next step exists and would reach the target.
bool GoesOnWithCombo(const Enemy& enemy) {
    const List<Shared<Attack>>& combo = enemy.roleInfo->attacks;
    const int next = enemy.CurAttack + 1;
    return enemy.Target && !enemy.Target->nochangeState && combo.HasIndex(next) &&
           enemy.DistanceTo(enemy.Target) < static_cast<float>(combo[next]->attackRadius) &&
           HitRules::RollPercent(static_cast<float>(enemy.CurrentAttack().NextAttackRate));
}

// ---- skills

Shared<ConditionData> CarryingBuff(const Skill& skill, const Condition& condition) {
    const auto data = MakeShared<ConditionData>();
    data->condition = condition;
    data->buff = skill.buffProperties;
    return data;
}

/// What the skill's kind, or else its condition, does at the cast.
void ApplyKind(Enemy& enemy, const Skill& skill) {
    // Only the first branch that fits acts, so the kinds ConditionSkill and BuffSkill keep the
    // condition from being looked at here. A held buff that fails its roll clears the record, and
    // the cast then carries no buff.
    const BuffProperties& buff = skill.buffProperties;
    if (skill.skillType == SkillType::ConditionSkill)
        Casting::FillBonus(enemy, enemy.Target);
    else if (skill.skillType == SkillType::BuffSkill)
        HitRules::GiveBuff(enemy, buff.BuffID, buff.BuffRound + skill.HurtRateAdd, skill.damage);
    else if (skill.condition.ConditionID == SkillConditionID::HoldsBuff)
        enemy.data = Casting::RollHeldBuff(enemy) ? CarryingBuff(skill, {}) : nullptr;
    else if (skill.condition.ConditionID == SkillConditionID::StacksSpentAsDamage &&
             Casting::SpendStacks(enemy))
        enemy.data = nullptr;
}

/// Hands the cast's buff out. Answers whether the cast's record still goes with its hits.
bool SpreadBuff(Enemy& enemy) {
    // Needs a record in enemy.data; StrikeWithSkill tests for it and drops it when the answer is
    // false. After that, later damage points of the same cast hand out nothing. While the answer
    // is true, each further point comes through here again.
    const Skill& skill = enemy.CurrentSkill();
    const BuffProperties buff = enemy.data->buff;
    const bool forCriticalHits = enemy.data->condition.ConditionID == SkillConditionID::CriticalStacksBuff;
    if (buff.BuffTarget == BuffReceiver::OwnSide) {
        // A failed roll ends the buff for this cast, unless it is tied to critical hits and still
        // has to travel with them.
        if (!Casting::RollBuff(enemy)) return forCriticalHits;
        Timeline::Sweep(Battle::Level().LevelEnemys, [&](Enemy& ally) {
            if (ally.IsActive()) HitRules::GiveBuff(ally, buff.BuffID, buff.BuffRound, skill.damage);
        });
        return false;
    }
    // For the receivers below, a buff tied to critical hits is not handed out at the cast but left
    // to the hits.
    if (forCriticalHits) return true;
    if (buff.BuffTarget == BuffReceiver::OtherSide) {
        if (!Casting::RollBuff(enemy)) return false;
        Timeline::Sweep(Heroes(), [&](Player& hero) {
            if (hero.IsActive()) HitRules::GiveBuff(hero, buff.BuffID, buff.BuffRound, 0);
        });
        return true;
    }
    // A receiver that is none of the three handled here gets the buff through the hit, so the
    // record stays.
    if (buff.BuffTarget != BuffReceiver::Self) return true;
    if (!Casting::RollBuff(enemy) || buff.BuffID < 1) return false;
    const Condition& condition = skill.condition;
    if (condition.ConditionID == SkillConditionID::CriticalStacksBuff) return true;
    if (condition.ConditionID == SkillConditionID::HitStacksBuff)
        HitRules::GiveStack(enemy, buff.BuffID, buff.BuffRound, skill.damage, condition.ConditionNum);
    else
        HitRules::GiveBuff(enemy, buff.BuffID, buff.BuffRound, skill.damage);
    return false;
}

void StrikeWithSkill(Enemy& enemy, const AnimaPoint& point) {
    const Skill& skill = enemy.CurrentSkill();
    Casting::RollLifeSteal(enemy);
    // Settled before any blow lands, so that the shot or every hero in the sweep gets the same
    // record.
    if (enemy.data && !SpreadBuff(enemy)) enemy.data = nullptr;
    if (point.isAncher)
        return Timeline::Shoot(enemy, point, Casting::MakeHit(enemy, point, {}), skill.HurtEffect,
                               skill.condition, enemy.data);
    Timeline::Sweep(Heroes(), [&](Player& hero) {
        // With a locked target the circle of damage lies around the target, and heroes near it can
        // be hit although they are far from the enemy.
        const bool aroundTarget = point.isLockTarget && enemy.Target;
        if (!Reaches(enemy, skill, hero,
                     aroundTarget ? hero.DistanceTo(*enemy.Target) : enemy.DistanceTo(&hero)))
            return;
        // Built anew for each hero, because ApplyCondition works on the hit itself and must not
        // carry one hero's changes over to the next.
        AttackParam hit = Casting::MakeHit(enemy, point, Timeline::KnockBack(enemy, point, hero.Position()));
        Casting::ApplyCondition(enemy, hero, hit);
        hero.ReceiveAttack(hit, &enemy, skill.HurtEffect, skill.condition, enemy.data);
    });
}

}  // namespace

void EnemyNormalAttck::Enter(Enemy& enemy) {
    const Attack& step = enemy.CurrentAttack();
    enemy.stopMove = false;
    enemy.PhysicsMov = step.isPhysicsMove;
    enemy.PlayAnimation((enemy.roleInfo->isTrans ? "TransAttack" : "Attack") +
                        std::to_string(enemy.CurAttack));
    enemy.state = EnemyStateType::NormalAttack;
    Timeline::Start(enemy, enemy.PlayedAttack());
    if (step.AtkRot && !IsTree(enemy)) enemy.FaceTarget();
}

void EnemyNormalAttck::Execute(Enemy& enemy) {
    // A tree is never mobile but still has to strike, so it passes here and skips only the
    // movement below.
    if (!enemy.IsMobile() && !IsTree(enemy)) return;
    const AnimaInfo& clip = enemy.animaInfo;
    // Another clip has taken over, so the timelines no longer fit; the combo ends with its
    // cool-down.
    if (!clip.IsName("Attack", enemy.CurAttack) && !clip.IsName("TransAttack", enemy.CurAttack))
        return Exit(enemy);
    const Attack& step = enemy.CurrentAttack();
    const float t = clip.normalizedTime;
    enemy.animator->SetSpeed(Timeline::SpeedAt(enemy.PlayedAttack().AnimationSpeedCure, t));
    if (enemy.IsMobile()) {
        Timeline::StopPushAfter(enemy, t, step.stopXZmoveTime);
        if (enemy.Target && !enemy.Target->isDead) enemy.Lunge(*enemy.Target);
        StepMovesAndTurns(enemy, t);
    }
    if (const auto point = Timeline::TakeDue(enemy.damagePoints, t)) Strike(enemy, *point);
    if (enemy.isDead) return;  // of its own blow, thrown back
    if (const auto point = Timeline::TakeDue(enemy.effectPoints, t)) {
        Timeline::SpawnEffects(*point);
        Timeline::Show(enemy, point->effectShow);
    }
    if (t <= step.animaEnd) return;

    enemy.KeepShownEffects();
    // The order sets the priority: the way back to the centre, then a skill, then the next step.
    // Going idle directly in the first case leaves the attack cool-down unset, unlike Exit.
    if (MustReturnToCentre(enemy)) {
        enemy.Enter<EnemyIdleState>();
    } else if (ChainsIntoSkill(enemy)) {
        enemy.Enter<EnemySkill>();
    } else if (GoesOnWithCombo(enemy)) {
        // Raised before the state is entered again, since Enter reads the current step to choose
        // clip and timelines.
        enemy.CurAttack++;
        enemy.Enter<EnemyNormalAttck>();
    } else {
        Exit(enemy);
    }
}

void EnemyNormalAttck::Exit(Enemy& enemy) {
    enemy.PlayAnimation("Idle");
    enemy.curattackCD = enemy.roleInfo->attackCD;
    enemy.Enter<EnemyIdleState>();
}

void EnemySkill::Enter(Enemy& enemy) {
    // The chain is moved on before the reference below is taken, because this can change which
    // skill is current.
    if (enemy.CurrentSkill().isSeveralID) {
        const int step = Casting::BeginStep(enemy);
        MDebug::Log("CurSkillIndex:" + std::to_string(step));
        MDebug::Log(" cur" + std::to_string(step + 1));
    }
    Skill& skill = enemy.CurrentSkill();
    Casting::FireCastPassives(enemy, enemy.Target);
    enemy.willSkill = enemy.isGravity = enemy.stopMove = false;
    enemy.nochangeState = skill.notChangeState;
    enemy.damagNohurt = skill.damagNohurt;
    enemy.PhysicsMov = skill.isPhysicsMove;
    skill.SkillSpeed = 1;
    // The plain record is made first; ApplyKind may then replace or drop it according to the
    // skill's kind.
    enemy.data = CarryingBuff(skill, skill.condition);
    ApplyKind(enemy, skill);

    enemy.SetWalking(false);
    enemy.curskillCD = kSecondsBetweenSkills;
    // Past its last step a chain starts over: with three ids, a curSeverlID of 3 goes back to 0.
    if (skill.curSeverlID >= skill.skillIDs.Count()) {
        skill.curSeverlID = 0;
        skill.curIndexTime = -1;
    }
    // The cool-down runs from the start of the cast, so an interrupted skill has to wait as well.
    skill.curCDtime = skill.CooldownWith(Enemy::kCooldownFloor);
    enemy.state = EnemyStateType::Skill;
    enemy.AddForce({}, false);
    Casting::PayHealth(enemy);
    Casting::Play(enemy);
    enemy.FaceTarget();
    Casting::ConvertBuff(enemy);
    Casting::StackCastPassives(enemy);
}

void EnemySkill::Execute(Enemy& enemy) {
    // Until the main clip plays, no timeline advances and no damage is dealt.
    if (!Casting::IsInMainClip(enemy)) return;
    const Skill& skill = enemy.CurrentSkill();
    const float t = enemy.animaInfo.normalizedTime;
    enemy.animator->SetSpeed(Casting::ClipSpeed(enemy));
    if (!enemy.closeForce) enemy.DoForceMove(true);
    // Enter has switched gravity off; it returns at this point of the clip.
    if (t > skill.gravityAnimatime) enemy.isGravity = true;
    Timeline::StopPushAfter(enemy, t, skill.stopXZmoveTime);
    StepMovesAndTurns(enemy, t);
    if (const auto point = Timeline::TakeDue(enemy.damagePoints, t)) StrikeWithSkill(enemy, *point);
    if (enemy.isDead) return;  // of its own blow, thrown back
    if (const auto point = Timeline::TakeDue(enemy.effectPoints, t)) {
        Timeline::SpawnEffects(*point, enemy.Target);
        Timeline::Show(enemy, point->effectShow);
    }
    if (t <= skill.animaEnd) return;
    enemy.KeepShownEffects();
    // Reads and clears the wish in one go, so the boss stands once and the next skill ends in the
    // idle state.
    if (std::exchange(enemy.WillStand, false))
        enemy.Enter<BossStandSkillState>();
    else
        enemy.Enter<EnemyIdleState>();
}
