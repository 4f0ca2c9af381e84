/*
 * Turns the stats of an attacker and a victim into the numbers of one hit, and applies the life
 * changes and buffs that come with it. Ratings go through Net() and then mostly through a curve,
 * rating / (rating + constant), so that further points add less and less. BaseDamage() joins
 * Reduction() and Penetration(); dodge and critical chances are returned as shares and not rolled
 * here. Nothing is stored in the namespace: what changes lies in the RoleBase, RoleInfo or
 * SkillData passed in.
 */
#include "battle/actors/HitRules.h"

#include "battle/skills/buffs/Buff.h"
#include "battle/stage/ResourcePool.h"
#include "heroes/rows/SkillData.h"
#include "shell/GameManager.h"

namespace HitRules {

/// What is left of a rating after its counterpart; at least 1.
static float Net(float rating, float against) { return std::max(1.0f, rating - std::max(0.0f, against)); }

// The flags isInvalidphysics and isInvalidmagic are not the ratings invalidPhysics and
// invalidMagic, which Reduction() reads. Other attack types find no immunity here.
bool IsImmune(const RoleInfo& victim, AttackType type) {
    return (type == AttackType::Phys && victim.isInvalidphysics) ||
           (type == AttackType::Magic && victim.isInvalidmagic);
}

// Level and star differences count only when the attacker is ahead. A net defence of 300 between
// equals gives 300 / 600 = 0.5, plus kLeast = 0.6. An attacker ten levels higher brings it to 300
// / 800 + 0.1 = 0.475.
float Reduction(const RoleInfo& attacker, const RoleInfo& victim, AttackType type) {
    constexpr float kHalving = 300, kPerLevel = 20, kPerStar = 200, kLeast = 0.1f, kMost = 0.99f;
    if (type != AttackType::Phys && type != AttackType::Magic) return 0;
    const float defence = type == AttackType::Magic
                              ? Net(static_cast<float>(victim.invalidMagic), attacker.AntiMd)
                              : Net(static_cast<float>(victim.invalidPhysics), attacker.AntiPd);
    const float levels =
        std::max(0.0f, static_cast<float>(attacker.level) - static_cast<float>(victim.level));
    const float stars = std::max(0.0f, static_cast<float>(attacker.Slv) - static_cast<float>(victim.Slv));
    const float share = defence / (defence + kHalving + kPerLevel * levels + kPerStar * stars);
    // kLeast is added after the clamp, so the outer min is needed to keep the sum at 0.99 or
    // below; at 1 the defended part of the damage would vanish.
    return std::min(kMost, Clamp(share, 0, kMost) + kLeast);
}

// `cap` limits the rating part alone, not the sum. With MissRadio 10 and a net rating of 1000 the
// result is 0.1 + 0.05 + 0.5 = 0.65.
float DodgeChance(const RoleInfo& attacker, const RoleInfo& victim, float cap) {
    constexpr float kAlways = 0.05f;
    const float rating = Net(victim.Miss, attacker.HitRate);
    return victim.MissRadio / 100 + kAlways + Clamp(rating / (rating + 1000), 0, cap);
}

// The rating part reaches its cap of 0.1 at a net rating of about 1667, since 1667 / 16667 = 0.1.
// Beyond that only Puncture, in percent, raises the result, up to kCap.
float Penetration(const RoleInfo& attacker, const RoleInfo& victim) {
    constexpr float kRatingCap = 0.1f, kCap = 0.5f;
    const float rating = Net(attacker.IgnoreDefense, victim.AntiIgoD);
    return std::min(kCap, attacker.Puncture / 100 + Clamp(rating / (rating + 15000), 0, kRatingCap));
}

// The rating gives between 0.05 and 0.7, and CritRate comes on top without a cap, so the sum can
// pass 1.
float CritChance(const RoleInfo& attacker, const RoleInfo& victim) {
    constexpr float kLeast = 0.05f, kMost = 0.7f;
    const float rating = Net(attacker.CritChance, victim.AntiCri);
    return attacker.CritRate / 100 + Clamp(rating / (rating + 1000), kLeast, kMost);
}

// A net rating of 600 adds 600 / 30 = 20 points, which makes 140 percent before CritDamage; from
// 5400 on it adds the full 180.
float CritPercent(const RoleInfo& attacker, const RoleInfo& victim) {
    constexpr float kBase = 120, kPointsPerPercent = 30, kRatingCap = 180;
    const float rating = Net(attacker.selfCritDamge, victim.AntiCriDmg);
    return attacker.CritDamage + kBase + Clamp(rating / kPointsPerPercent, 0, kRatingCap);
}

// Penetration splits the hit: that share skips the reduction, the rest goes through it. For 100
// damage, reduction 0.6 and penetration 0.2 this is 0.4 * 100 * 0.8 + 20 = 52.
float BaseDamage(const RoleInfo& attacker, const RoleInfo& victim, const AttackParam& hit) {
    const float reduction = Reduction(attacker, victim, hit.attackType);
    const float through = Penetration(attacker, victim);
    return std::max(1.0f, (1 - reduction) * hit.damage * (1 - through) + through * hit.damage);
}

float Boosted(float damage, const Buff& boost) {
    // The upper end of Range is exclusive, hence the + 1. A hurtRate of 30 draws 0..3 steps, that
    // is 100 to 130 percent.
    const int steps = Random::Range(0, ToInt(boost.hurtRate / 10) + 1);
    return damage * static_cast<float>(100 + 10 * steps) / 100;
}

void PayFlatLifeSteal(RoleBase& attacker) {
    RoleInfo& info = *attacker.roleInfo;
    if (info.suckBlood < 1) return;
    attacker.addHp(static_cast<float>(info.suckBlood));
    // Cleared after the payment, or the next hit would pay the same amount again.
    info.suckBlood = 0;
}

void PayLifeSteal(RoleBase& attacker, float damage) {
    if (const float percent = attacker.roleInfo->BloodSuck; percent > 0)
        attacker.addHp(damage * percent / 100);
}

// A buff counts while it has time left and a triggerRate above 0; the rate is tested, not rolled.
// Two such buffs and 50 damage cost the attacker 100 twice.
void Reflect(RoleBase& victim, RoleBase& attacker, float damage) {
    auto mirrors = std::ranges::count_if(victim.buffLists, [](const Shared<Buff>& buff) {
        return buff->status == BuffStatus::Reflect && buff->templift > 0 && buff->triggerRate > 0;
    });
    for (; mirrors > 0; mirrors--) attacker.addHp(-2 * damage);
}

Ref<Object> ShowHurtEffect(RoleBase& victim, const TemplateRef& effect) {
    constexpr float kSecondsApart = 0.15f;
    const GameManager& game = *GameManager::Instance;
    // With HightQulity the gap is 0, so just a second call at the same Time::Now() is refused. The
    // time is stored before the Low test, so it advances even when no effect is spawned.
    if (!effect || Time::Now() - victim.preHurtTime <= (game.HightQulity ? 0 : kSecondsApart)) return nullptr;
    victim.preHurtTime = Time::Now();
    if (game.Quilty == GameQuilty::Low) return nullptr;
    Ref<Object> shown =
        ResourcePool::Instance()->Spawn(effect.Get(), victim.roleInfo->bodyCenter->Position(), Quat{});
    if (shown) shown->SetParent(&victim.Owner());
    return shown;
}

// An id below 1 stands for no buff, so callers can pass a skill's id unchecked.
void GiveBuff(RoleBase& to, int buffId, float seconds, float strength) {
    if (buffId >= 1) to.addBuffToList(Buff::Plain(buffId, seconds, strength));
}

void GiveStack(RoleBase& to, int buffId, float seconds, float strength, int limit, bool isPassiveBuff) {
    if (buffId >= 1) to.addBuffToList(Buff::Stacking(buffId, seconds, strength, limit), true, isPassiveBuff);
}

void GiveBuff(RoleBase& to, const SkillData& passive, float strength) {
    GiveBuff(to, passive.BuffID, passive.BuffRound, strength);
}

// ConditionNum is the stack limit here, but a health percentage in FireLowHealthPassive() and a
// buff id in RestackOwnBuff().
void GiveStack(RoleBase& to, const SkillData& passive, float strength, bool isPassiveBuff) {
    GiveStack(to, passive.BuffID, passive.BuffRound, strength, passive.ConditionNum, isPassiveBuff);
}

// Draws anew on each call, so ask once per event and keep the answer.
bool Triggers(const SkillData& passive) {
    return RollPercent(static_cast<float>(passive.BuffRatio)) && passive.BuffID >= 1;
}

bool HasBadBuff(const RoleBase& actor) {
    return std::ranges::any_of(actor.buffLists, [](const Shared<Buff>& buff) { return buff->isBad; });
}

void FireLowHealthPassive(RoleBase& owner, SkillData& passive) {
    if (owner.roleInfo->HealthFraction() >= static_cast<float>(passive.ConditionNum) / 100) return;
    // Reached only below the health limit, so a call at higher health does not use up the one
    // shot. With MultiTrg at 1 or more, noTrg is taken here and has to be set again before the
    // passive can fire once more.
    if (passive.MultiTrg >= 1 && !std::exchange(passive.noTrg, false)) return;
    GiveBuff(owner, passive, 0);
}

void RestackOwnBuff(RoleBase& owner, const SkillData& passive) {
    if (!RollPercent(static_cast<float>(passive.BuffRatio))) return;
    if (Shared<Buff> buff = owner.FindBuff(passive.ConditionNum)) owner.addBuffToList(buff, true);
}

// Does not test whether the hit was critical; that is up to the caller. The strength is the
// attacker's attckNum even when the buff goes to the victim.
void GiveCriticalStack(RoleBase& attacker, RoleBase& victim, const Shared<ConditionData>& data) {
    if (!data || data->condition.ConditionID != SkillConditionID::CriticalStacksBuff) return;
    const BuffProperties& buff = data->buff;
    if (!RollPercent(buff.BuffRatio)) return;
    GiveStack(buff.BuffTarget == BuffReceiver::Self ? attacker : victim, buff.BuffID, buff.BuffRound,
              attacker.roleInfo->attckNum, data->condition.ConditionNum);
}

// Without an attacker the buff is still given, with strength 0.
void GiveHitBuff(RoleBase& victim, Ref<RoleBase> attacker, const Shared<ConditionData>& data) {
    if (!data || data->condition.ConditionID == SkillConditionID::CriticalStacksBuff) return;
    GiveBuff(victim, data->buff.BuffID, data->buff.BuffRound, attacker ? attacker->roleInfo->attckNum : 0);
}

}  // namespace HitRules
