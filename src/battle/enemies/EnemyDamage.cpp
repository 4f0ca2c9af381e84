// The damage rule for hits on enemies. Its arithmetic is that of the heroes' rule: see HitRules.h.
#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Player.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"

using namespace HitRules;

namespace {

namespace On = SkillConditionID;

constexpr float kHitSoundGap = 0.15f;
/// Seconds for which a hit keeps the health bar on show.
constexpr float kBarSeconds = 3, kSpecialBossBarSeconds = 100;
constexpr float kSpecialBossDodgeCap = 0.95f;
/// Percent of the hits after which a boss flinches: those that ask for no reaction, and the others.
constexpr float kBossFlinchAtLightHit = 25, kBossFlinch = 30;
constexpr int kHalfHealth = 50;

/// One hit on its way through the rule.
struct Hit {
    // Declared first because the initializer of `info` below reads it. The references make a Hit
    // valid only during the call of ReceiveAttack that builds it.
    Enemy& enemy;
    Ref<Player> hero;  ///< none when a projectile has outlived its shooter
    const AttackParam& param;
    const TemplateRef& hurtEffect;
    Shared<ConditionData> data;
    RoleInfo& info = *enemy.roleInfo;
    const bool specialLevel = LevelManger::Instance->isSpeciaBoss;

    /// False when it is dodged.
    bool Land();
    void React();

private:
    /// Whom a passive of `owner` names: itself or the other one of this hit. `sideToo`: its side means
    /// itself.
    static RoleBase* Receiver(const SkillData& passive, RoleBase& owner, RoleBase& other, bool sideToo);
    void HeroPassivesBefore();
    void EnemyPassivesBefore();
    void DodgePassives();
    void CriticalPassives();
    float Boost(float damage) const;
    void LandPlain(float damage);
    void LandCritical(float damage);
    void AdvanceScript();
    void Keep(Ref<Object> effect);
    void AccumulatedDamagePassives(bool lightHit);
};

RoleBase* Hit::Receiver(const SkillData& passive, RoleBase& owner, RoleBase& other, bool sideToo) {
    if (passive.BuffTarget == BuffReceiver::OtherSide) return &other;
    if (passive.BuffTarget == BuffReceiver::Self) return &owner;
    return sideToo && passive.BuffTarget == BuffReceiver::OwnSide ? &owner : nullptr;
}

bool Rolls(const SkillData& passive) { return RollPercent(static_cast<float>(passive.BuffRatio)); }

// Runs before the dodge roll, so the buffs given here are in force when this hit's dodge, damage
// and critical chance are worked out, and they are given even if it is dodged.
void Hit::HeroPassivesBefore() {
    const float attack = hero->roleInfo->attckNum;
    for (const Shared<SkillData>& record : hero->PassiveSkills) {
        const SkillData& passive = *record;
        const int id = passive.ConditionID;
        if (id == On::AttackStacksBuff && Rolls(passive))
            GiveStack(passive.BuffTarget == BuffReceiver::Self ? static_cast<RoleBase&>(*hero) : enemy,
                      passive, attack, true);
        // The health limit is strict: with ConditionNum 30 an enemy at 29 percent qualifies, and
        // one at exactly 30 doesn't.
        const bool applies = id == On::OnAttacking || (id == On::AnyAbnormalStatus && HasBadBuff(enemy)) ||
                             (id == On::EnemyHealthRatio &&
                              info.HealthFraction() < static_cast<float>(passive.ConditionNum) / 100);
        if (!applies || !Triggers(passive)) continue;
        if (RoleBase* to = Receiver(passive, *hero, enemy, true)) GiveBuff(*to, passive, attack);
    }
}

void Hit::EnemyPassivesBefore() {
    for (const Shared<SkillData>& record : enemy.PassiveSkills) {
        SkillData& passive = *record;
        // Health is still what it was before this hit, so a blow that crosses the limit can't fire
        // the passive here until the next one.
        if (passive.ConditionID == On::OwnHealthRatio) {
            FireLowHealthPassive(enemy, passive);
        } else if (passive.ConditionID == On::OnAttacked && Triggers(passive)) {
            // A buff on itself is measured by the raw damage of the hit, one on the hero by the
            // enemy's attack.
            if (RoleBase* to = Receiver(passive, enemy, *hero, false))
                GiveBuff(*to, passive, to == &enemy ? param.damage : info.attckNum);
        } else if (passive.ConditionID == On::StackableBuff && Triggers(passive)) {
            if (RoleBase* to = Receiver(passive, enemy, *hero, true)) GiveStack(*to, passive, info.attckNum);
        }
    }
}

void Hit::DodgePassives() {
    for (const Shared<SkillData>& passive : enemy.PassiveSkills) {
        const int id = passive->ConditionID;
        if ((id != On::DodgeMade && id != On::DodgeStacksBuff) || !Triggers(*passive)) continue;
        RoleBase* to = Receiver(*passive, enemy, *hero, false);
        if (!to) continue;
        if (id == On::DodgeMade)
            GiveBuff(*to, *passive, param.damage);
        else
            GiveStack(*to, *passive, hero->roleInfo->attckNum);
    }
    for (const Shared<SkillData>& passive : hero->PassiveSkills) {
        if (passive->ConditionID != On::OnAttackDodged || passive->BuffID < 1) continue;
        if (RoleBase* to = Receiver(*passive, *hero, enemy, false)) GiveBuff(*to, *passive, param.damage);
    }
}

// Runs before LandCritical, so a RandomBoost buff that the hero gains here already counts in
// Boost. The base damage and the critical percentage are fixed by then.
void Hit::CriticalPassives() {
    for (const Shared<SkillData>& passive : hero->PassiveSkills) {
        if (passive->ConditionID == On::CriticalMade && Triggers(*passive)) {
            if (RoleBase* to = Receiver(*passive, *hero, enemy, false)) GiveBuff(*to, *passive, param.damage);
        } else if (passive->ConditionID == On::CriticalRestacksBuff) {
            RestackOwnBuff(*hero, *passive);
        } else if (passive->ConditionID == On::CriticalStacksBuff && Rolls(*passive)) {
            GiveStack(enemy, *passive, hero->roleInfo->attckNum);
        }
    }
    for (const Shared<SkillData>& passive : enemy.PassiveSkills)
        if (passive->ConditionID == On::OnCriticalTaken)
            GiveBuff(passive->BuffTarget == BuffReceiver::OtherSide ? static_cast<RoleBase&>(*hero) : enemy,
                     *passive, 0);
    GiveCriticalStack(*hero, enemy, data);
}

float Hit::Boost(float damage) const {
    // Several boosts compound in list order, each working on the result of the one before.
    for (const Shared<Buff>& buff : hero->buffLists)
        if (buff->status == BuffStatus::RandomBoost) damage = Boosted(damage, *buff);
    return damage;
}

// Must follow the loss of health, because both calls pick their step by the share that is left; a
// fraction of 0.25 is passed on as 25.
void Hit::AdvanceScript() {
    if (!specialLevel || !enemy.IsBoss()) return;
    enemy.SettingBossAI();
    if (SummonManager::Instance) SummonManager::Instance->getArgIndex(ToInt(info.HealthFraction() * 100));
}

void Hit::Keep(Ref<Object> effect) {
    if (effect && !enemy.saveHurtEffectList.Contains(effect)) enemy.saveHurtEffectList.push_back(effect);
}

void Hit::LandPlain(float damage) {
    if (hero) {
        damage = Boost(damage);
        Reflect(enemy, *hero, damage);
    }
    info.CurHp -= damage;
    info.curDamageSum += damage;
    enemy.ShowAmount(damage, NumberKind::Hit);
    AdvanceScript();
    if (hero) PayLifeSteal(*hero, damage);
    Keep(ShowHurtEffect(enemy, hurtEffect));
}

void Hit::LandCritical(float damage) {
    damage = Boost(damage);
    // For a boss in the first of its two models with HP 1000, a critical hit of 300 at 520 leaves
    // 220, which the limit below raises to 500 while the script's argNum is 50 or more.
    info.CurHp -= damage;
    // A boss with a second model to come can't be struck past its change.
    if (specialLevel && info.ModelCount == 2 && info.curModel == 0 && enemy.ai->argNum >= kHalfHealth)
        info.CurHp = std::max(info.CurHp, info.HP * 0.5f);
    // Counts the whole blow, even the part that the limit above gave back.
    info.curDamageSum += damage;
    AdvanceScript();
    enemy.ShowAmount(damage, NumberKind::Critical);
    PayLifeSteal(*hero, damage);
    Reflect(enemy, *hero, damage);
    const Vec3 body = info.bodyCenter ? info.bodyCenter->Position() : enemy.Position();
    const Ref<Object> burst = ResourcePool::Instance()->Spawn("BD_BaoJi", body, {});
    if (burst) burst->SetParent(&enemy.Owner());
    Keep(burst);
}

bool Hit::Land() {
    if (hero) {
        HeroPassivesBefore();
        EnemyPassivesBefore();
    }
    // Test levels show the effect and count as a hit, but take no health; the passives have run by
    // then.
    if (LevelManger::Instance->levelType == LevelType::TestMod) {
        Keep(ShowHurtEffect(enemy, hurtEffect));
        return true;
    }
    if (!hero) {
        LandPlain(param.damage);
        return true;
    }
    const RoleInfo& attacker = *hero->roleInfo;
    if (RollChance(DodgeChance(attacker, info, specialLevel ? kSpecialBossDodgeCap : kDodgeCap))) {
        DodgePassives();
        enemy.showTag(TagKind::Miss);
        // Makes ReceiveAttack stop before the hit buff, the flash, the death test and the
        // reaction.
        return false;
    }
    PayFlatLifeSteal(*hero);
    const float damage = BaseDamage(attacker, info, param);
    // Read before CriticalPassives can change it. A damage of 200 at 150 percent becomes 300.
    const float criticalPercent = CritPercent(attacker, info);
    if (RollChance(CritChance(attacker, info))) {
        CriticalPassives();
        LandCritical(damage * criticalPercent / 100);
    } else {
        LandPlain(damage);
    }
    return true;
}

/// A boss grows by ten percent of a buff for each share of its health that it has lost.
void Hit::AccumulatedDamagePassives(bool lightHit) {
    for (const Shared<SkillData>& passive : enemy.PassiveSkills) {
        if (passive->ConditionID != On::AccumulatedDamage) continue;
        // The damage that makes one step: ConditionNum 5 of HP 1000 is 50. A heavy hit that brings
        // the sum from 0 to 120 passes it, and 120 / 50 = 2.4 counts as 2 steps, or 20 percent.
        const float share = static_cast<float>(passive->ConditionNum) * info.HP / 100;
        if (share == 0) continue;
        const float since = info.curDamageSum - info.preDamageSum;
        // A light hit needs just over a tenth of a share since the last mark, but only while that
        // mark is below one share and the sum below 11. A sum of 20 with a share of 50 makes 0
        // steps, which the minimum turns into 10 percent.
        const bool fires =
            lightHit ? info.preDamageSum < share && since > share / 10 && info.curDamageSum < 11 * share
                     : since > share;
        if (!fires) continue;
        const int percent = ToInt(10.0 * ToInt(info.curDamageSum / share));
        const auto buff = MakeShared<Buff>(passive->BuffID, passive->BuffRound, 0.0f, true,
                                           lightHit ? std::max(10, percent) : percent);
        enemy.addBuffToList(buff, true, lightHit, lightHit);
        // The mark is common to the passives in this loop, so a second one of this kind finds no
        // new damage in the same hit.
        info.preDamageSum = info.curDamageSum;
    }
}

// The push is handed on whether or not the enemy flinches. With forceIsPt the force is an offset
// from the hero: for (0, 0, 2), a hero at the origin and an enemy at (0, 0, 5), the push is (0, 0,
// -2), towards that point and with the force's length.
void Hit::React() {
    enemy.CurHurtType = param.hurtType;
    if (!param.forceIsPt)
        enemy.AddForce(param.force, true);
    else if (hero)
        enemy.AddForce(Normalized(hero->Position() + param.force - enemy.Position()) * Length(param.force),
                       true);

    const bool lightHit = param.hurtType == HurtType::None;
    if (enemy.IsBoss()) {
        AccumulatedDamagePassives(lightHit);
        // The passives above have had their turn whatever this roll says. Ordinary monsters skip
        // the roll: they flinch at heavy hits and at no light one, apart from the exceptions
        // below.
        if (!RollPercent(lightHit ? kBossFlinchAtLightHit : kBossFlinch) || enemy.nochangeState) return;
        if (lightHit && (enemy.dizzytime || enemy.fearstime)) return;
    } else if (lightHit) {
        return;
    }
    if (enemy.IsFrozen() || enemy.damagNohurt || info.neverHurt || enemy.state == EnemyStateType::StandSkill)
        return;
    enemy.Enter<EnemyHurt>();
}

void PlayHitSound(Enemy& enemy) {
    // The gap runs down in cdupdate and must fall below zero, so hits in quick succession make at
    // most one sound in 0.15 seconds.
    if (!Device::IsPhone() || enemy.playhitsoundCd >= 0) return;
    enemy.playhitsoundCd = kHitSoundGap;
    const std::string& sound = enemy.roleInfo->hitsound;
    if (!sound.empty() && EffectAudioManager::Instance) EffectAudioManager::Instance->PlaySound(sound, 1);
}

bool CanBeHit(const Enemy& enemy) {
    return !enemy.nochangeState && !enemy.roleInfo->canNotbeAttacked && enemy.invincible <= 0 &&
           !enemy.isDead && enemy.state != EnemyStateType::Show && Battle::IsRunning();
}

}  // namespace

void Enemy::ReceiveAttack(const AttackParam& attackParam, Ref<RoleBase> atcker, const TemplateRef& hurtEffect,
                          const Condition&, Shared<ConditionData> hitData) {
    if (!IsSetUp() || !IsActive() || roleInfo->isClone) return;
    PlayHitSound(*this);
    // Comes after the sound and before CanBeHit, so an immune enemy sounds and shows its mark even
    // when it couldn't be hit now.
    if (IsImmune(*roleInfo, attackParam.attackType)) return showTag(TagKind::Immune);
    if (!CanBeHit(*this)) return;

    // Stays empty for a projectile without a shooter or an attacker that isn't a Player; Land then
    // skips dodge and critical.
    const Ref<Player> hero = dynamic_cast<Player*>(atcker.Get());
    Hit hit{*this, hero, attackParam, hurtEffect, hitData};
    if (hero && hero->IsControlled()) hero->comboAdd();
    showbloodtimne = hit.specialLevel ? kSpecialBossBarSeconds : kBarSeconds;
    // Assistants, random heroes and clones don't draw the enemy away from its present target.
    if (hero && !hero->isAssistant && !hero->isRandomRole && !hero->roleInfo->isClone) Target = hero;

    if (!hit.Land()) return;
    GiveHitBuff(*this, hero, hitData);
    flash();
    // The last blow is felt.
    if (const auto camera = CameraManager::getInstance();
        camera && hero && hero->IsControlled() && roleInfo->CurHp < 0)
        camera->Shark(0.16f, {0.12f, 0.3f, 0}, 3, false);
    if (roleInfo->CurHp < 0)
        Die();
    else
        hit.React();
}
