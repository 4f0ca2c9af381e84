// A hit on a hero: the passives of both sides, dodge, critical hit, damage, and how the hero takes it.
#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/buffs/Buff.h"
#include "heroes/rows/SkillData.h"
#include "save/MPlayerPrefs.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

using namespace HitRules;

namespace {

constexpr float kFlashSeconds = 0.18f;
constexpr float kFlinchPercent = 25;
/// After a marked blow, in which nothing strikes the hero: a charge that runs him over hits once.
constexpr float kRespite = 1;
/// What a hero who fights by himself takes of a marked blow: Auto steps out of none.
constexpr float kAutomaticShare = 0.67f;

/// The owner of a passive and the other side of the hit.
struct Sides {
    RoleBase& owner;
    RoleBase& other;

    /// Whom the passive's buff goes to; none for a BuffTarget that the rule doesn't know.
    Maybe<RoleBase> Receiver(const SkillData& passive, bool ownSideCounts) const {
        // Receiver returns a pointer to one of the two sides, which is why Give can tell them
        // apart by address.
        if (passive.BuffTarget == BuffReceiver::OtherSide) return &other;
        const bool own = passive.BuffTarget == BuffReceiver::Self ||
                         (ownSideCounts && passive.BuffTarget == BuffReceiver::OwnSide);
        return own ? &owner : nullptr;
    }
    void Give(const SkillData& passive, bool ownSideCounts, float toOwner, float toOther) const {
        // The amount follows whoever receives the buff. Callers for which that makes no difference
        // pass the same number twice.
        if (Maybe<RoleBase> to = Receiver(passive, ownSideCounts))
            GiveBuff(*to, passive, to == &owner ? toOwner : toOther);
    }
    // Unlike Receiver this always has an answer: whatever is not OtherSide, even an unknown value,
    // means the owner.
    RoleBase& OtherIfNamed(const SkillData& passive) const {
        return passive.BuffTarget == BuffReceiver::OtherSide ? other : owner;
    }
};

/// One hit of an attacker, through the damage rule.
class Blow {
public:
    Blow(Player& hero, RoleBase& attacker, const AttackParam& hit, const Shared<ConditionData>& data)
        : hero_(hero),
          attacker_(attacker),
          hit_(hit),
          data_(data),
          own_(*hero.roleInfo),
          theirs_(*attacker.roleInfo) {}

    void FirePassivesBefore();
    /// False when it is dodged.
    bool Land();

private:
    void FireAttackersPassive(const SkillData& passive);
    void FireHerosPassive(SkillData& passive);
    void FireDodgePassives();
    void FireCriticalPassives();
    float Damage(bool critical) const;
    /// A skill's hit brings its own limit; a plain one has none.
    int StackLimit(const SkillData& passive) const {
        return data_ ? data_->condition.ConditionNum : passive.ConditionNum;
    }

    // Everything here is held by reference, so a Blow must not outlive the call that delivers the
    // hit.
    Player& hero_;
    RoleBase& attacker_;
    const AttackParam& hit_;
    const Shared<ConditionData>& data_;
    RoleInfo& own_;
    RoleInfo& theirs_;
    Sides ofHero_{hero_, attacker_}, ofAttacker_{attacker_, hero_};
};

/// Nobody falls in the lesson: there a blow takes a quarter, at most, of what lies above a third of the
/// health.
void LoseHealth(RoleInfo& info, float damage) {
    // With 200 of 300 health left the limit is (200 - 100) / 4 = 25, so a blow of 60 takes 25 and
    // the next at most 18.75.
    if (Battle::Is(LevelType::Guide)) damage = std::min(damage, (info.CurHp - info.HP / 3) / 4);
    info.CurHp -= damage;
    // Adds up what was really taken, after the limit. FireAccumulatedPassives measures its shares
    // against this sum.
    info.curDamageSum += damage;
}

/// A blow that red on the ground has announced takes the stage's share of anybody's full health; less of a
/// hero who has outgrown the stage.
float MarkedDamage(const Player& hero) {
    const Shared<MapData> stage = MapDataManager::getMapData(UIGameManager::CurrentLevel);
    const float level = static_cast<float>(MyExtendScript::AStringToInt(stage->MapLevel));
    // The lower bound of 1 keeps a level of 0 from dividing by zero. The upper bound keeps a hero
    // below the stage's level from taking more than the full share.
    const float outgrown = std::min(1.0f, level / static_cast<float>(std::max(1, hero.roleInfo->level)));
    // With 1000 health, a MarkedBlow of 30, a stage of level 10 and a hero of level 20, the blow
    // takes 1000 * 0.3 * 0.5 = 150, or 100.5 from a hero who fights by himself.
    return hero.roleInfo->HP * static_cast<float>(stage->MarkedBlow) / 100 * outgrown *
           (hero.automatic ? kAutomaticShare : 1);
}

// Takes the damage as it is, without dodge, critical hit or passives. Marked blows and hits
// without an attacker come this way.
void TakePlain(Player& hero, float damage) {
    LoseHealth(*hero.roleInfo, damage);
    hero.ShowAmount(damage, NumberKind::Hit);
}

/// To whoever has stood in a mark for the first time.
void ExplainMarks() {
    constexpr const char* kExplained = "marksExplained";
    if (MPlayerPrefs::HasKey(kExplained)) return;
    MPlayerPrefs::SetInt(kExplained, 1);
    Tell("Step out of red marks");
}

void TakeMarked(Player& hero) {
    TakePlain(hero, MarkedDamage(hero));
    // Player::CountTimers runs this down, and until it is used up IgnoresHits turns away every
    // hit, marked or not.
    hero.invincible = kRespite;
    BattleOrder::Top.markedBlows++;
    // An automatic hero does not use up the one explanation, so it is still there for the first
    // mark that the player stands in himself.
    if (!hero.automatic) ExplainMarks();
}

// Runs before Land, so these passives fire even if the hit is then dodged, and also in TestMod,
// where no health is lost. The attacker's come before the hero's.
void Blow::FirePassivesBefore() {
    for (const Shared<SkillData>& passive : attacker_.PassiveSkills) FireAttackersPassive(*passive);
    for (const Shared<SkillData>& passive : hero_.PassiveSkills) FireHerosPassive(*passive);
}

void Blow::FireAttackersPassive(const SkillData& passive) {
    const float attack = theirs_.attckNum;
    switch (passive.ConditionID) {
        case SkillConditionID::EnemyHealthRatio:
            // A ConditionNum of 30 means below 0.3 of the hero's health. Triggers is asked only
            // once that holds.
            if (own_.HealthFraction() < static_cast<float>(passive.ConditionNum) / 100 && Triggers(passive))
                ofAttacker_.Give(passive, true, hit_.damage, hit_.damage);
            break;
        case SkillConditionID::AnyAbnormalStatus:
            if (HasBadBuff(hero_) && Triggers(passive)) ofAttacker_.Give(passive, true, attack, attack);
            break;
        case SkillConditionID::OnAttacking:
            // If the attacker gets the buff, it is measured by the hit's damage, and if the hero
            // gets it, by the attacker's attack. FireHerosPassive mirrors this for OnAttacked.
            if (Triggers(passive)) ofAttacker_.Give(passive, true, hit_.damage, attack);
            break;
        case SkillConditionID::AttackStacksBuff:
            if (Triggers(passive)) GiveStack(ofAttacker_.OtherIfNamed(passive), passive, attack);
            break;
    }
}

void Blow::FireHerosPassive(SkillData& passive) {
    switch (passive.ConditionID) {
        case SkillConditionID::OnAttacked:
            if (Triggers(passive)) ofHero_.Give(passive, true, hit_.damage, own_.attckNum);
            break;
        case SkillConditionID::StackableBuff:
            if (Maybe<RoleBase> to = Triggers(passive) ? ofHero_.Receiver(passive, true) : nullptr)
                GiveStack(*to, passive.BuffID, passive.BuffRound, own_.attckNum, StackLimit(passive));
            break;
        case SkillConditionID::OwnHealthRatio:
            FireLowHealthPassive(hero_, passive);
            break;
    }
}

// A dodge passes false for ownSideCounts, so here a passive aimed at OwnSide gives nothing, while
// the same target counts in the passives before the hit.
void Blow::FireDodgePassives() {
    for (const Shared<SkillData>& passive : hero_.PassiveSkills) {
        if (passive->ConditionID == SkillConditionID::DodgeMade && Triggers(*passive))
            ofHero_.Give(*passive, false, hit_.damage, hit_.damage);
        if (passive->ConditionID == SkillConditionID::DodgeStacksBuff && Triggers(*passive))
            if (Maybe<RoleBase> to = ofHero_.Receiver(*passive, false))
                GiveStack(*to, *passive, to->roleInfo->attckNum);
    }
    // These fire at each dodge, without asking Triggers.
    for (const Shared<SkillData>& passive : attacker_.PassiveSkills)
        if (passive->ConditionID == SkillConditionID::OnAttackDodged)
            ofAttacker_.Give(*passive, false, hit_.damage, hit_.damage);
}

void Blow::FireCriticalPassives() {
    // Being hit critically is enough here: Triggers is not asked, and the buff carries an amount
    // of 0.
    for (const Shared<SkillData>& passive : hero_.PassiveSkills)
        if (passive->ConditionID == SkillConditionID::OnCriticalTaken)
            GiveBuff(ofHero_.OtherIfNamed(*passive), *passive, 0);
    const float attack = theirs_.attckNum;
    for (const Shared<SkillData>& passive : attacker_.PassiveSkills) {
        if (passive->ConditionID == SkillConditionID::CriticalMade && Triggers(*passive))
            ofAttacker_.Give(*passive, false, attack, attack);
        if (passive->ConditionID == SkillConditionID::CriticalRestacksBuff)
            RestackOwnBuff(attacker_, *passive);
        // Here everything but Self goes to the hero, the opposite default to OtherIfNamed.
        if (passive->ConditionID == SkillConditionID::CriticalStacksBuff && Triggers(*passive))
            GiveStack(passive->BuffTarget == BuffReceiver::Self ? attacker_ : hero_, *passive, attack, true);
    }
}

float Blow::Damage(bool critical) const {
    float damage = BaseDamage(theirs_, own_, hit_);
    // CritPercent is the whole factor and not an addition: at 150, a damage of 200 becomes 300.
    if (critical) damage *= CritPercent(theirs_, own_) / 100;
    // The first RandomBoost in the list decides, and further ones do not add up.
    for (const Shared<Buff>& buff : attacker_.buffLists)
        if (buff->status == BuffStatus::RandomBoost) return Boosted(damage, *buff);
    return damage;
}

// The dodge is rolled first, and a dodged hit steals no life, reflects nothing and costs nothing.
// Flat life steal is paid before the damage is even known, the other kind from the damage once it
// is dealt.
bool Blow::Land() {
    if (RollChance(DodgeChance(theirs_, own_))) {
        FireDodgePassives();
        hero_.showTag(TagKind::Miss);
        return false;
    }
    PayFlatLifeSteal(attacker_);
    const bool critical = RollChance(CritChance(theirs_, own_));
    const float damage = Damage(critical);
    // Each hit is reflected exactly once, a plain one before the hero loses health and a critical
    // one after. Moving either call changes the health that the hero has at that moment.
    if (!critical) Reflect(hero_, attacker_, damage);
    GiveCriticalStack(attacker_, hero_, data_);
    LoseHealth(own_, damage);
    if (critical) Reflect(hero_, attacker_, damage);
    // LoseHealth limits its own copy, so the number shown and the life steal go by the full
    // damage, in the guide too.
    hero_.ShowAmount(damage, NumberKind::Hit);
    PayLifeSteal(attacker_, damage);
    if (critical) FireCriticalPassives();
    return true;
}

/// Passives that grow with each share of health that the hero has lost in all, ten times.
void FireAccumulatedPassives(Player& hero) {
    constexpr float kMostShares = 11;
    constexpr int kPercentPerShare = 10;
    RoleInfo& info = *hero.roleInfo;
    for (const Shared<SkillData>& passive : hero.PassiveSkills) {
        if (passive->ConditionID != SkillConditionID::AccumulatedDamage) continue;
        // With 1000 health and a ConditionNum of 10, a share is 100. At a sum of 230 after a mark
        // of 100, the 130 in between exceed a share, so the buff comes with 10 * 2 = 20 percent.
        // From a sum of 1100 on, nothing more fires.
        const float share = static_cast<float>(passive->ConditionNum) * info.HP / 100;
        if (info.curDamageSum - info.preDamageSum <= share || info.curDamageSum >= kMostShares * share)
            continue;
        MDebug::Log(NumberText(info.curDamageSum) + "  " + NumberText(info.preDamageSum));
        const int percent = kPercentPerShare * std::max(1, ToInt(info.curDamageSum / share));
        hero.addBuffToList(MakeShared<Buff>(passive->BuffID, passive->BuffRound, 0.0f, true, percent), true,
                           true, true);
        // All passives of this kind share the mark, so once one has fired, the next has to wait
        // for further damage.
        info.preDamageSum = info.curDamageSum;
    }
}

bool Flinches(const Player& hero, HurtType type) {
    if (type == HurtType::None || type == HurtType::OnlyEnemyHurt) return false;
    // AllHurt always makes the hero flinch. Other kinds do so in a quarter of the cases, and never
    // with damagNohurt.
    return (RollPercent(kFlinchPercent) && !hero.damagNohurt) || type == HurtType::AllHurt;
}

// A hit turned away here leaves no trace: no tag, no passive, no buff.
bool IgnoresHits(const Player& hero) {
    return !hero.IsSetUp() || !Battle::IsRunning() || hero.roleInfo->isClone || hero.isRandomRole ||
           hero.nochangeState || hero.isAssistant || hero.invincible > 0 || hero.isDead;
}

}  // namespace

// A hit is taken in one of three ways: as a marked blow, through the damage rule if there is an
// attacker, or plainly. A dodge ends it there. All else goes on to the effect, the buff, the check
// for death and perhaps a flinch.
void Player::ReceiveAttack(const AttackParam& attackParam, Ref<RoleBase> atcker,
                           const TemplateRef& hurtEffect, const Condition&, Shared<ConditionData> hitData) {
    if (IgnoresHits(*this)) return;
    if (IsImmune(*roleInfo, attackParam.attackType)) return showTag(TagKind::Immune);
    if (stateType == PlayerStateType::Dead || stateType == PlayerStateType::Qte) return;

    const bool costsHealth = !Battle::Is(LevelType::TestMod);
    if (attackParam.marked) {
        if (costsHealth) TakeMarked(*this);
    } else if (atcker) {
        Blow blow(*this, *atcker, attackParam, hitData);
        blow.FirePassivesBefore();
        if (costsHealth && !blow.Land()) return;
    } else if (costsHealth) {
        TakePlain(*this, attackParam.damage);
    }

    ShowHurtEffect(*this, hurtEffect);
    GiveHitBuff(*this, atcker, hitData);
    // Written at each hit that comes this far, before the check for death, so that at death it
    // names the last attacker, or 0 if there was none.
    felledBy = atcker ? atcker->roleInfo->RoleID : 0;
    // Written as a negation so that a health that is not a number counts as dead as well.
    if (!(roleInfo->CurHp > 0)) return Die();
    FireAccumulatedPassives(*this);
    flash();
    if (!Flinches(*this, attackParam.hurtType)) return;
    // Only a hero who flinches is pushed, and the push is set before the state that follows is
    // entered.
    SetPush(attackParam.force);
    Enter<PlayerHurt>();
}

void Player::Die() {
    // The flag goes up first, so whatever runs on entering PlayerDead already finds the hero dead.
    isDead = true;
    Enter<PlayerDead>();
}

Routine Player::hitflash() { return FlashFor(kFlashSeconds); }

void Player::flash() { StartRoutine(hitflash()); }
