// Where an enemy's numbers come from: the enemy table, a hero record, or the team of a PVP opponent.
#include "battle/PVPEnemyData.h"
#include "battle/actors/Casting.h"
#include "battle/actors/HeroStats.h"
#include "battle/enemies/BossAI.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/EnemyBars.h"
#include "battle/enemies/rows/EnemyData.h"
#include "battle/enemies/summons/SummonManager.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/rows/BuffData.h"
#include "battle/stage/LevelManger.h"
#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "shell/UIGameManager.h"

using Casting::CopyNumbers;

using namespace HeroStats;

namespace {

// Caps what a table row may give: a Dodge of 85 becomes a Miss of 70. Only SetUpMonster uses it,
// so enemies built from a hero's numbers do not pass through this cap.
constexpr float kMostMonsterDodge = 70;
/// Fierce and elder monsters share the template of their plain kin, and are told by their size.
constexpr float kGrowthPerTier = 0.2f;
// A percentage. ColdDown / 100 becomes a slot's reduceCD, so an opponent's own attribute gives at
// most 0.5; passives of the cool-down kind are added on top in ApplyPassives.
constexpr float kMostPvpColdDown = 50;
constexpr float kHeroRunRadius = 30, kHeroWalkRadius = 20;
/// The hero of six forms changes with its first skill; all others with their last.
constexpr int kSixForms = 6, kChangeSlot = kSkillSlots - 1;

bool InPvp() { return LevelManger::Instance && LevelManger::Instance->IsPvp(); }
bool InSpecialBossLevel() { return LevelManger::Instance && LevelManger::Instance->isSpeciaBoss; }

// The object that carries the Animator, which is scaled in place of the enemy's own object. The
// result of the search is used at once, so an enemy needs an Animator on or below it.
Object& FigureOf(const Enemy& enemy) { return enemy.Owner().GetBelow<Animator>(true)->Owner(); }

Shared<SkillData> NewSkill(int id) { return SkillDataManager::Instance()->CreateSkill(id); }

// Null when no slot holds the skill: getSkillIndex then answers -1, which is no index of the list.
// The index is applied to the plain skills, so it fits only while isTrans is false; StartAfresh
// sees to that before the set-up.
Shared<Skill> SlotOf(const Enemy& enemy, int skillId) {
    const int slot = enemy.getSkillIndex(skillId);
    return enemy.roleInfo->skills.HasIndex(slot) ? enemy.roleInfo->skills[slot] : nullptr;
}

void CopyKind(Skill& slot, const SkillData& record) {
    slot.addHP = static_cast<float>(record.AddHp);
    slot.attackType = static_cast<AttackType>(record.AttackType);
}

// Each step of the combo strikes with the whole attack value. The value is copied, so this has to
// run after attckNum is set, and a later change of attckNum does not reach the steps by itself.
void ArmAttacks(RoleInfo& info) {
    for (const Shared<Attack>& attack : info.attacks) attack->damage = info.attckNum;
}

// Takes null, so callers can hand over the result of a lookup unchecked. The mark is set on the
// passed record itself, and the list keeps a pointer to that same record.
void AddPassive(Enemy& enemy, const Shared<SkillData>& passive) {
    if (!passive) return;
    passive->noTrg = true;
    enemy.PassiveSkills.push_back(passive);
}

// Only a passive without a trigger condition and with a real buff id, 1 or more, gives a buff
// here. The others stay in PassiveSkills without one.
void GiveLastingBuff(Enemy& enemy, const SkillData& passive, float damage, bool isPassiveBuff) {
    if (passive.ConditionID != SkillConditionID::Always || passive.BuffID < 1) return;
    enemy.addBuffToList(MakeShared<Buff>(passive.BuffID, passive.BuffRound, damage, true, 100), false,
                        isPassiveBuff);
}

/// A stage's boss takes a cool-down passive in place of what it had; everyone else on top of it.
void ApplyPassives(Enemy& enemy, float buffDamage, bool isStageBoss) {
    // Works through PassiveSkills in order, so the list has to be complete before the call. A
    // second call without a fresh set-up would raise the stats again.
    RoleInfo& info = *enemy.roleInfo;
    for (const Shared<SkillData>& passive : enemy.PassiveSkills) {
        GiveLastingBuff(enemy, *passive, buffDamage, isStageBoss);
        RaiseStat(info, *passive, info.HP);
        if (passive->PassiveAttri != kColdDown) continue;
        // Both sets of slots are changed, so the reduction also holds after a transformation. With
        // a reduceCD of 0.1 and a PassiveNum of 20 the result is 0.3, but 0.2 for a stage's boss.
        // For that boss a second such passive also replaces the first, and the last one in the
        // list counts.
        for (const auto* slots : {&info.skills, &info.transSkills})
            for (const Shared<Skill>& skill : *slots)
                skill->reduceCD =
                    (isStageBoss ? 0 : skill->reduceCD) + static_cast<float>(passive->PassiveNum) / 100;
    }
}

// Runs last in the set-up of opponents and bosses, because it reads the levels of the finished
// slots and the final attckNum.
void ArmChainedSkills(RoleInfo& info) {
    for (const Shared<Skill>& step : info.SeveralSkill) {
        const Shared<SkillData> record = NewSkill(step->skillId);
        if (!record) continue;
        // Level 1 stands when no slot's skill is among the ids of the step. If several slots
        // match, the last of them sets the level.
        record->Level = 1;
        for (const Shared<Skill>& slot : info.skills)
            if (step->skillIDs.Contains(slot->skillId)) record->Level = slot->curSkillLevel;
        CopyNumbers(*step, *record, info.attckNum);
        step->attackType = static_cast<AttackType>(record->AttackType);
        // Set outright, not added to: a ColdDown of 35 gives 0.35, whatever the step held before.
        step->reduceCD = static_cast<float>(info.ColdDown) / 100;
    }
}

/// From a hero's record or its fight attributes, which call these values the same.
template <class Stats>
void TakeHeroStats(RoleInfo& info, const Stats& stats) {
    // Starts at full health. Callers that change HP afterwards have to bring CurHp along, as
    // InitData does at its end.
    info.CurHp = info.HP = stats.HP;
    info.attckNum = stats.Attack;
    TakeRatings(info, stats);
    info.runRadius = kHeroRunRadius;
    info.walkRadius = kHeroWalkRadius;
    // Has to follow the assignment of attckNum, which it copies into the combo.
    ArmAttacks(info);
}

// Each of the three sources answers false when its record is missing.

bool SetUpMonster(Enemy& enemy) {
    RoleInfo& info = *enemy.roleInfo;
    const Shared<EnemyData> row = RoleDataManager::Instance()->getEnemyData(info.RoleID);
    if (!row) return false;
    // The row holds the values of level 1, so growth counts from there: with HP 200, HPInc 30 and
    // level 4 the monster gets 200 + 30 * 3 = 290.
    const float levels = static_cast<float>(info.level - 1);
    // InitData also derives the size of the figure from this value, so it has to be set here
    // before the scaling.
    info.Slv = row->Quality;
    info.CritChance = row->CritChance;
    info.Miss = std::min(kMostMonsterDodge, row->Dodge);
    info.CurHp = info.HP = row->HP + row->HPInc * levels;
    info.invalidPhysics = ToInt(row->PhysicsDefense + row->PhysicsDefenseInc * levels);
    info.invalidMagic = ToInt(row->MagicDefense + row->MagicDefenseInc * levels);
    info.attckNum = row->Attack + row->AttackInc * levels;
    ArmAttacks(info);
    for (const Shared<Skill>& skill : info.skills) {
        enemy.curSkills.push_back(skill->skillId);
        // Uses the attack computed above, so the loop may not move ahead of it.
        skill->damage = skill->DamageAt(info.attckNum);
    }
    if (row->Skill > 0) AddPassive(enemy, NewSkill(row->Skill));
    ApplyPassives(enemy, 0, false);
    return true;
}

// The opponent's place in the table follows from its RoleID alone. The reference points into the
// shared table, so changes there show through it.
const PVPEnemyData& Opponent(const RoleInfo& info) { return Opponents[OpponentSlot(info.RoleID)]; }

/// A boss has a hero's numbers, and would fall, and fell, within seconds. The defence and the attack of a row
/// of the buff table make the fight a long one, but not against the clock or in a lesson.
void Toughen(RoleInfo& boss) {
    constexpr int kColossus = 50, kChampion = 51;
    // LevelManger has to exist here; unlike in InSpecialBossLevel, it is used without a test.
    const LevelType type = LevelManger::Instance->levelType;
    if (type == LevelType::LimitTime || type == LevelType::Guide || type == LevelType::TestMod) return;
    const Shared<BuffData> might =
        DataManager::Instance()->Buffs.Get(InSpecialBossLevel() ? kColossus : kChampion);
    if (!might) return;
    // HurtRate is a percentage on top: an attack of 200 with a HurtRate of 50 becomes 300. The
    // values are raised in place, so each call must start from freshly taken stats, or the boss
    // grows with every call.
    boss.attckNum *= 1 + static_cast<float>(might->HurtRate) / 100;
    boss.invalidPhysics += might->PhysicsDefenseAdd;
    boss.invalidMagic += might->MagicDefenseAdd;
    // The damage of the combo was copied from the attack before it was raised.
    boss.RefreshDamage();
}

bool SetUpOpponent(Enemy& enemy) {
    RoleInfo& info = *enemy.roleInfo;
    const PVPEnemyData& opponent = Opponent(info);
    const Shared<HeroData> hero = opponent.roleData;
    // A record with a RoleID below 1 is an empty place in the team and counts as missing.
    if (!hero || hero->RoleID < 1) return false;
    const auto roles = RoleDataManager::Instance();
    TakeHeroStats(info, opponent.fightAttribute);
    // Scales the maximum and sets the current health to the result, so the opponent still starts
    // full. It comes before the passives, which therefore see the reduced HP.
    info.CurHp = info.HP *= kPvpHealthShare;
    if (LevelManger::Instance->levelType == LevelType::MultiPvP)
        Toughen(info);  // six cast all they have at once
    info.Slv = hero->Quality;
    info.ColdDown = ToInt(std::min(kMostPvpColdDown, opponent.fightAttribute.ColdDown));

    // The position i in this list also picks the level from OwnSkills and the opening cool-down
    // from kPvpStartCooldowns, so gaps are skipped inside the loop and the list is never
    // compacted.
    const List<Shared<SkillData>> actives = roles->getInitiativeSkill(hero);
    for (int i = 0; i < actives.Count(); i++) {
        const Shared<SkillData> record = actives[i] ? NewSkill(actives[i]->ID) : nullptr;
        if (!record) continue;
        enemy.curSkills.push_back(record->ID);
        const Shared<Skill> slot = SlotOf(enemy, record->ID);
        if (!slot) continue;
        const int level = hero->OwnSkills.HasIndex(i) && hero->OwnSkills[i] ? hero->OwnSkills[i]->Level : 1;
        // Keeps Level - 1 a valid index into both growth lists: level 12 with 10 and 8 entries
        // becomes 8. Each list needs at least one entry, since the upper bound of the clamp may
        // not fall below 1.
        record->Level =
            std::clamp(level, 1, std::min(record->CdRateAdd.Count(), record->HurtRateAdd.Count()));
        record->TriggerRatio = slot->TriggerRatio;  // the template's stays
        CopyNumbers(*slot, *record, info.attckNum);
        // The reduction of the reached level is taken from the base: a CD of 12 at level 3, with 2
        // as the third entry of CdRateAdd, leaves 10.
        slot->skillCD = static_cast<float>(record->CD - record->CdRateAdd[record->Level - 1]);
        CopyKind(*slot, *record);
        // Holds the opening skills back by their position; positions past the end of the list
        // start at 0.
        slot->curCDtime = kPvpStartCooldowns.HasIndex(i) ? kPvpStartCooldowns[i] : 0;
    }
    AddPassive(enemy, roles->getPassivitySkill(hero));
    AddPassive(enemy, roles->getZecterSkill(hero));
    for (const Shared<SkillData>& card : opponent.cardSkill) AddPassive(enemy, card);
    // All passives are gathered first and applied once. The attack goes in by value, so the buffs
    // of later passives keep this damage even if an earlier passive raises the attack.
    ApplyPassives(enemy, info.attckNum, false);
    ArmChainedSkills(info);
    return true;
}

void StartScript(Enemy& boss) {
    // SettingBossAI only moves forward from curBossAI, so a boss that starts again has to be put
    // back to the first step before the call.
    boss.curBossAI = 0;
    boss.SettingBossAI();
    if (SummonManager::Instance)
        SummonManager::Instance->getArgIndex(100);
    else
        Log::Error("The level of a special boss has no SummonManager.");
}

bool SetUpBoss(Enemy& enemy) {
    RoleInfo& info = *enemy.roleInfo;
    const auto roles = RoleDataManager::Instance();
    // Slv helps to choose the record and is then overwritten with that record's Quality, so the
    // lookup has to come first.
    const Shared<HeroData> hero = roles->getBossData(info.RoleID, info.Slv, info.level);
    if (!hero) return false;
    TakeHeroStats(info, *hero);
    info.Slv = hero->Quality;
    for (const Shared<SkillData>& record : roles->getInitiativeSkill(hero)) {
        if (!record) continue;
        enemy.curSkills.push_back(record->ID);
        if (const Shared<Skill> slot = SlotOf(enemy, record->ID)) {
            CopyNumbers(*slot, *record, info.attckNum);
            CopyKind(*slot, *record);
        }
    }
    AddPassive(enemy, roles->getPassivitySkill(hero));
    // Comes after the health is full and curSkills is filled: the script reads the health
    // fraction, and on its first run it replaces the collected skills with those of its first
    // step.
    if (InSpecialBossLevel()) StartScript(enemy);
    for (int id : hero->Passive)
        if (id != 0) AddPassive(enemy, NewSkill(id));
    ApplyPassives(enemy, 0, true);
    // Stands between the two neighbouring calls on purpose of order: the percentage also covers
    // what passives added to the attack, and the chained steps are then computed from the raised
    // attack.
    Toughen(info);
    ArmChainedSkills(info);
    return true;
}

/// A template with several models holds the moves of all; the slots take those of the current one.
template <class Move>
void TakeMovesOfModel(List<Shared<Move>>& slots, List<Shared<Move>>& all, int model, int count) {
    // On the first call the slots still hold the moves of every model, so they are kept in `all`
    // before the slots are cut down. Later calls find `all` filled and leave it alone. With a
    // count of 4, model 2 takes the entries 8 to 11, so `all` needs (model + 1) * count entries.
    if (all.empty()) all = slots;
    slots.clear();
    for (int i = 0; i < count; i++) slots.push_back(all[model * count + i]);
}

/// Gives the slots the skills of the model's record, at the levels that they have in `before`.
void ArmModelSkills(Enemy& enemy, const Shared<HeroData>& model, const Shared<HeroData>& before) {
    const auto roles = RoleDataManager::Instance();
    const List<Shared<SkillData>> records = roles->getInitiativeSkill(model);
    const List<Shared<SkillData>> levels =
        before ? roles->getInitiativeSkill(before) : List<Shared<SkillData>>();
    for (int i = 0; i < records.Count(); i++) {
        const Shared<Skill> slot = records[i] ? SlotOf(enemy, records[i]->ID) : nullptr;
        if (!slot) continue;
        // Levels are matched by position and slots by skill id. Where the former model has nothing
        // at this position, the record keeps its own level.
        if (levels.HasIndex(i) && levels[i]) records[i]->Level = std::max(1, levels[i]->Level);
        if (!InSpecialBossLevel()) enemy.curSkills.push_back(slot->skillId);  // there its script chooses
        CopyNumbers(*slot, *records[i], enemy.roleInfo->attckNum);
        // Drops the remaining cool-down of the former model. HeroRest then starts a new one on the
        // slots that should not be ready at once, so it has to run after this.
        slot->curCDtime = -1;
        slot->reduceCD = static_cast<float>(enemy.roleInfo->ColdDown) / 100;
    }
}

void TakeOverModel(Enemy& enemy) {
    const RoleInfo& info = *enemy.roleInfo;
    const auto roles = RoleDataManager::Instance();
    const List<int> forms = UIGameManager::GetRoleSkinList(info.RoleID);
    const Shared<HeroData> model = forms.HasIndex(info.curModel)
                                       ? roles->CreateRole(forms[info.curModel], info.Slv, info.level)
                                       : nullptr;
    // Leaves before anything is changed: the slots keep the former skills, and no passive is
    // added.
    if (!model)
        return Log::Error("Hero " + std::to_string(info.RoleID) + " has no record for its other model.");
    // The record of the former model, needed for the skill levels and, in PVP, for the Zecter
    // passive, which is looked up from it and not from the new model.
    const Shared<HeroData> before =
        InPvp() ? Opponent(info).roleData : roles->getBossData(info.RoleID, info.Slv, info.level);
    ArmModelSkills(enemy, model, before);
    AddPassive(enemy, roles->getPassivitySkill(model));
    if (!InPvp()) return;
    AddPassive(enemy, roles->getZecterSkill(before));
    EnemyBars::ShowOpponent(enemy.MutilPVPid, model->RoleIcon);
}

}  // namespace

// Sets the enemy up for a life, and can be called again for the next one. It first restores the
// template's state, then picks the moves of the model, takes the numbers from one source and
// finally fills the health. A clone returns at once and keeps what it has.
void Enemy::InitData() {
    if (!roleInfo) roleInfo = Owner().Get<RoleInfo>();
    RoleInfo& info = *roleInfo;
    if (info.isClone) return;
    StartAfresh();
    if (info.haveSerialModel) {
        // Follows StartAfresh, whose first run notes the cool-downs of all moves while the slots
        // still hold every model's. The set-up below then fills only the slots of the current
        // model.
        TakeMovesOfModel(info.skills, info.Zirelskills, info.curModel, kSkillSlots);
        TakeMovesOfModel(info.attacks, info.Zirelattcks, info.curModel, kAttacksPerForm);
    }
    const bool found = !IsBoss() ? SetUpMonster(*this) : InPvp() ? SetUpOpponent(*this) : SetUpBoss(*this);
    if (!found)
        Log::Error("No record for the enemy " + std::to_string(info.RoleID) +
                   "; it keeps its template's values.");
    // Only monsters grow: an Slv of 3 gives 1 + 0.2 * 2 = 1.4 times the template's size. The kept
    // scale is the base, so repeated set-ups do not add up.
    if (found && !IsBoss())
        FigureOf(*this).SetLocalScale(templateValues_->figureScale *
                                      (1 + kGrowthPerTier * static_cast<float>(info.Slv - 1)));
    // Written as a negation so that NaN, for which every comparison is false, also ends up as 1.
    if (!(info.HP >= 1)) info.HP = 1;
    // Passives and Toughen may have changed HP since CurHp was first set.
    info.CurHp = info.HP;
    if (!info.attacks.empty()) attackRadius = static_cast<float>(info.attacks[0]->attackRadius);
}

/// Leaves nothing of the life that this copy has led before.
void Enemy::StartAfresh() {
    RoleInfo& info = *roleInfo;
    BuffClear();
    // Taken once, on the first set-up, while the template's values are still untouched. Every
    // later life is restored from this copy.
    if (!templateValues_) {
        templateValues_ = {info.CritRate,
                           info.MissRadio,
                           info.ReduceDmage,
                           info.patroltime,
                           info.patrolCd,
                           FigureOf(*this).LocalScale(),
                           {}};
        for (const auto* slots : {&info.skills, &info.transSkills})
            for (const Shared<Skill>& skill : *slots)
                templateValues_->cooldowns.push_back({skill, skill->reduceCD, skill->curCDtime});
    }
    info.CritRate = templateValues_->CritRate;
    info.MissRadio = templateValues_->MissRadio;
    info.ReduceDmage = templateValues_->ReduceDmage;
    info.patroltime = templateValues_->patroltime;
    info.patrolCd = templateValues_->patrolCd;
    // Passives add to reduceCD, so without this the reduction would grow with each life.
    for (const TemplateValues::Cooldown& kept : templateValues_->cooldowns) {
        kept.skill->reduceCD = kept.reduceCD;
        kept.skill->curCDtime = kept.curCDtime;
    }
    // isTrans has to be false before the set-up, because getSkillIndex searches the transformed
    // skills while it is set.
    info.isTrans = info.isInvalidphysics = info.isInvalidmagic = false;
    info.curDamageSum = info.preDamageSum = 0;
    info.suckBlood = 0;

    curSkills.clear();
    PassiveSkills.clear();
    buffRecords.clear();
    SkillHurtAddBase = 100;
    silenttime = fearstime = freezetime = timeStop = paralysistime = dizzytime = false;
    relive = relived = willSkill = WillStand = false;
    curattackCD = curskillCD = invincible = explodeTime = 0;
    CurSkill = 0;
    slowRate = fieldRate = 1;
    Target = nullptr;
    SetPush({});
    if (slowEffect) slowEffect->SetOn(false);
}

// Searches the slots in use at the moment and answers the first match, or -1. If slot 2 holds the
// chain 31, 32, 33 and has moved on to 32, asking for 31 gives 2, while 32 does not match that
// slot.
int Enemy::getSkillIndex(int skillId) const {
    const List<Shared<Skill>>& slots = roleInfo->isTrans ? roleInfo->transSkills : roleInfo->skills;
    for (int slot = 0; slot < slots.Count(); slot++) {
        // A chain is known by its first step, whichever of them stands in the slot.
        const Skill& skill = *slots[slot];
        if ((skill.isSeveralID && !skill.skillIDs.empty() ? skill.skillIDs[0] : skill.skillId) == skillId)
            return slot;
    }
    return -1;
}

void Enemy::HeroRest() {
    Restmaterial();
    CollectRenderers();
    AddForce({}, false);
    stopMove = false;
    // Cleared before TakeOverModel, which adds the passives of the new model; those of the former
    // one go.
    PassiveSkills.clear();
    TakeOverModel(*this);

    const List<Shared<Skill>>& slots = roleInfo->skills;
    // A hero of six forms keeps its buffs through the change. For the others the buffs are cleared
    // before the new passives hand out theirs below, or these would be lost again.
    if (roleInfo->ModelCount != kSixForms) {
        BuffClear();
        slots[kChangeSlot]->curCDtime = slots[kChangeSlot]->CooldownWith(kCooldownFloor);
    }
    // The first slot waits for every hero, so the skill cannot be cast again right after the
    // change.
    slots[0]->curCDtime = slots[0]->CooldownWith(kCooldownFloor);
    // Only the buffs are given here. The stats are not raised, since the numbers of the set-up
    // stay in force.
    for (const Shared<SkillData>& passive : PassiveSkills) GiveLastingBuff(*this, *passive, 0, true);
    data = MakeShared<ConditionData>();
    data->buff = slots[0]->buffProperties;
}

void Enemy::SettingBossAI() {
    if (!InSpecialBossLevel()) return;
    const Shared<LevelBossAI> script = LevelManger::Instance->BossAI;
    if (!script || script->AI.TrgType != BossAiTrgType::HpTrg || script->AI.Aidatas.empty()) return;
    const List<Shared<AiData>>& steps = script->AI.Aidatas;
    // The first call takes step 0 whatever the health is, and goes on to test the thresholds in
    // the same call.
    if (!isInitAI) {
        isInitAI = true;
        ai = steps[0];
        curSkills = ai->skills;
    }
    const int percent = ToInt(roleInfo->HealthFraction() * 100);
    // The last step whose threshold is not below the health wins: with thresholds 100, 70 and 40
    // and 55 percent left, steps 0 and 1 qualify and 1 is taken. A heavy blow can thus skip a
    // step.
    int reached = 0;
    for (int i = 0; i < steps.Count(); i++)
        if (steps[i]->argNum >= percent) reached = i;
    // Healing never brings an earlier step back. A step that changes the model also holds the
    // script here for as long as it is the current one.
    if (reached <= curBossAI || steps[curBossAI]->isChangeModel) return;

    curBossAI = reached;
    ai = steps[reached];
    curSkills = ai->skills;
    // Skills and cool-downs are paired by position up to the end of the shorter list; a skill
    // without a slot is passed over.
    for (int i = 0; i < ai->skills.Count() && i < ai->skillcd.Count(); i++)
        if (const Shared<Skill> slot = SlotOf(*this, ai->skills[i]))
            slot->skillCD = static_cast<float>(ai->skillcd[i]);
}
