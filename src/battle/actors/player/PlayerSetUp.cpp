// From a hero's record to its numbers, passives and skill slots in battle; and the same after a change of
// form.
#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Casting.h"
#include "battle/actors/HeroSkill.h"
#include "battle/actors/HeroStats.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/player/HealthLeft.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/buffs/Buff.h"
#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"

using namespace HeroStats;

namespace {

using Skills = List<Shared<SkillData>>;

// Turns a hero's record into the attack, health, cooldown, passives and skill slots it fights
// with. Player::InitData is the way in: it settles the form, finds the record, then takes the
// set-up for a skill show, a random hero or a team hero. For a team hero the order is stats,
// passives, slots, chain steps, because each step reads numbers in RoleInfo that the one before
// has left there. HeroRest redoes the skills and passives after a change of form, but not the
// stats. PassiveInit and the icon methods work from the PassiveSkills list that the set-up has
// filled.
constexpr int kMostColdDown = 50;  ///< percent, before the passives
constexpr int kReviveBuff = 100;   ///< shows that a revive is at hand
constexpr int kFusedForms =
    6;  ///< the hero with this many changes form by its first skill, others by their last

RoleDataManager& Roster() { return *RoleDataManager::Instance(); }

// ---- the record

Shared<HeroData> FindRecord(const Player& hero) {
    // A random hero is described by the guest of the battle order, so the roster is not searched
    // for it. A null record makes InitData return false.
    if (hero.isRandomRole) return BattleOrder::Top.guest;
    const int id = hero.roleInfo->RoleID;
    // The guide level takes the first of the fight list whatever the hero's own id is.
    if (Battle::Is(LevelType::Guide)) return Roster().FightRoleList[0];
    MDebug::Log("初始化出战英雄" + std::to_string(id));
    MDebug::Log("在角色礼包中获取");
    return Roster().FindRoleInFightRoleList(id);
}

// Writes one number both to the hero and to the steps of its combo. It reaches the steps that
// info.attacks holds at that moment, so after the list is exchanged for that of another form it
// has to be called again.
void TakeAttack(RoleInfo& info, float attack) {
    info.attckNum = attack;
    for (const Shared<Attack>& step : info.attacks) step->damage = attack;
}

void TakeStats(RoleInfo& info, const FightAttribute& stats) {
    TakeAttack(info, stats.Attack);
    TakeRatings(info, stats);
    // The cap holds for the record's share alone: 62 becomes 50 and 30 stays 30, while a try-out
    // takes the full 50. Passives are added later and can go past it.
    info.ColdDown = PlayerManager::isTry ? kMostColdDown : std::min(kMostColdDown, ToInt(stats.ColdDown));
    // Both fields get the same value, so the hero starts with full health, in PvP after the share
    // is taken.
    info.CurHp = info.HP = Battle::Level().IsPvp() ? stats.HP * kPvpHealthShare : stats.HP;
}

/// Three against three goes on with the health that the last fight left. After the passives: one that raises
/// health fills it up.
void TakeHealthLeft(RoleInfo& info, const HeroData& record) {
    // With 800 left and a maximum of 500 the hero gets 500. One that has no entry under its base
    // id keeps the full health it was given.
    const Dictionary<int, int>& left = HealthLeft::MutliPvPHp;
    if (Battle::Is(LevelType::MultiPvP) && left.ContainsKey(record.BaseID()))
        info.CurHp = std::min(info.HP, static_cast<float>(left.At(record.BaseID())));
}

// ---- forms

/// The hero id of its current form.
int FormId(const RoleInfo& info) {
    // An index outside the list, or an empty list, falls back to the hero's own id, so a hero
    // without forms can be asked too.
    const List<int> forms = UIGameManager::GetRoleSkinList(info.RoleID);
    return forms.HasIndex(info.curModel) ? forms[info.curModel] : info.RoleID;
}

// The icon comes from the form's record, but the HUD is told the hero's own RoleID, since that
// does not change with the form. Without a record for the form the head stays as it is.
void ShowFormHead(const RoleInfo& info) {
    if (PlayerManager::Instance->IsTest) return;
    if (Shared<HeroData> form = Roster().FindRoleNotClone(FormId(info)))
        Hud().SetRoleHead(info.RoleID, form->RoleIcon);
}

// The moves of all forms lie one after another, `count` to a form: form 2 with 4 moves each takes
// places 8 to 11. The list must hold at least (form + 1) * count moves.
template <class Move>
List<Move> MovesOfForm(const List<Move>& all, int form, int count) {
    List<Move> moves;
    for (int i = 0; i < count; i++) moves.push_back(all[form * count + i]);
    return moves;
}

// Narrows info.skills and info.attacks to one form and keeps the full lists in Zirelskills and
// Zirelattcks. Both must still hold the moves of all forms on entry, because what they hold is
// saved as the full list and then indexed by form.
void ChooseForm(Player& hero) {
    RoleInfo& info = *hero.roleInfo;
    // The remembered form counts outside PvP and while willShow is off. Otherwise the hero keeps
    // the curModel it came with.
    if (!PlayerManager::willShow && !Battle::Level().IsPvp() &&
        PlayerManager::CurModels.ContainsKey(info.RoleID))
        info.curModel = PlayerManager::CurModels[info.RoleID];
    for (const Ref<Animator>& model : info.allAnimators) model->Owner().SetOn(false);
    hero.UseModel(info.allAnimators[info.curModel]);
    info.Zirelskills = info.skills;
    info.skills = MovesOfForm(info.Zirelskills, info.curModel, kSkillSlots);
    info.Zirelattcks = info.attacks;
    info.attacks = MovesOfForm(info.Zirelattcks, info.curModel, kAttacksPerForm);
    // The steps just chosen take the attack already in the info. In a test or a skill show
    // InitData ends before the record's stats are read, so this is the number they keep.
    TakeAttack(info, info.attckNum);
    if (hero.FeedsHud()) Hud().changeModel();
    ShowFormHead(info);
}

/// A form's active skills, each at the level of the hero's own skill in its place.
Skills SkillsOfForm(int formId, int quality, int level, const Skills& own) {
    // A form without a record gives an empty list, and OpenSlots then opens nothing.
    Shared<HeroData> form = Roster().CreateRole(formId, quality, level);
    Skills skills = form ? Roster().getInitiativeSkill(form) : Skills{};
    // Where the form has more skills than the hero, the last own level serves for the rest: with 4
    // own skills, the form's fifth takes the level of own[3]. No level falls below 1, and with no
    // own skills all are 1.
    for (int i = 0; i < skills.Count(); i++)
        skills[i]->Level = own.empty() ? 1 : std::max(1, own[std::min(i, own.Count() - 1)]->Level);
    return skills;
}

// Fills HeroSkills by form index, the same number as curModel, which SetUpTeamHero uses to pick
// its list. A form that is already listed is not built again.
void ListFormSkills(Player& hero, const Shared<HeroData>& record, int quality, int level) {
    const List<int> forms = UIGameManager::GetRoleSkinList(hero.roleInfo->RoleID);
    const Skills own = record ? Roster().getInitiativeSkill(record) : Skills{};
    for (int i = 0; i < forms.Count(); i++)
        if (!hero.HeroSkills.ContainsKey(i)) hero.HeroSkills[i] = SkillsOfForm(forms[i], quality, level, own);
}

/// A hero has one form for each star. The attacks of the others give up the effects that only they use.
void DropLockedEffects(RoleInfo& info) {
    // With Slv 3 and 6 models, forms 0 to 2 are open and the attacks of forms 3 to 5 are stripped.
    // The clamp keeps an odd star count inside the models there are.
    const int open = std::clamp(info.Slv, 0, info.ModelCount);
    List<Ref<Object>> kept;
    // Gathers the objects that open forms still show, from skills as well as attacks, because a
    // locked attack may point to the same object. Without this list, destroying for a locked form
    // would take effects from an open one.
    auto keep = [&](const auto& moves, int count) {
        for (int i = 0; i < std::min(count, moves.Count()); i++)
            for (const EffectPoint& point : moves[i]->effectPoints)
                kept.insert(kept.end(), point.effectShow.begin(), point.effectShow.end());
    };
    keep(info.Zirelskills, open * kSkillSlots);
    keep(info.Zirelattcks, open * kAttacksPerForm);
    for (int i = open * kAttacksPerForm; i < info.Zirelattcks.Count(); i++)
        for (EffectPoint& point : info.Zirelattcks[i]->effectPoints) {
            // The reference is emptied in the same step that destroys the object, so the point
            // keeps no link to it.
            for (Ref<Object>& object : point.effectShow)
                if (object && !kept.Contains(object)) std::exchange(object, nullptr)->Destroy();
            // These are spawned through the pool when they are needed, so here only the reference
            // is let go and nothing is destroyed.
            for (Effect& effect : point.effectIns) effect.effect = {};
        }
}

// ---- passives

void AddPassive(Player& hero, const Shared<SkillData>& record) {
    // Callers pass the result of a lookup straight in, so a missing passive is simply left out.
    if (!record) return;
    // The flag goes on a copy, so the record in the roster or among the cards is not changed.
    Shared<SkillData> own = MakeShared<SkillData>(*record);
    own->noTrg = true;
    hero.PassiveSkills.push_back(own);
}

void ListPassives(Player& hero, const Shared<HeroData>& record) {
    // UseRevivePassive adds a hero to noPassID when it spends its revive outside MultiPvP. While
    // it is listed, a new set-up gives it the zecter passive alone.
    if (!PlayerManager::noPassID.Contains(hero.roleInfo->RoleID)) {
        AddPassive(hero, Roster().getPassivitySkill(record));
        for (const Shared<SkillData>& skill : CardDataManager::Instance()->GetCradSkillData())
            AddPassive(hero, skill);
        if (Battle::Level().isSpeciaBoss)
            for (const Shared<SkillData>& skill : UIGameManager::GetWorldBossHelpSkill())
                AddPassive(hero, skill);
        for (int id : record->Passive)
            if (id != 0) AddPassive(hero, SkillDataManager::Instance()->CreateSkill(id));
    }
    AddPassive(hero, Roster().getZecterSkill(record));
}

bool IsAlwaysOn(const SkillData& passive) { return passive.ConditionID == SkillConditionID::Always; }
// Both an empty name and "0" stand for no icon. ShowIcon and RemovePassiveIcons use this same
// test, so what one skips the other skips as well.
bool HasIcon(const SkillData& passive) { return passive.NeedIcon != "0" && !passive.NeedIcon.empty(); }

void ShowIcon(const Player& hero, const SkillData& passive) {
    if (HasIcon(passive) && hero.FeedsHud()) Hud().AddPassSkillShow(passive.NeedIcon, passive.ID);
}

// A BuffID below 1 means that the passive has no buff. The strength is fixed when the buff is
// made, so callers pass the attack as it stands at that moment.
void GiveLastingBuff(Player& hero, const SkillData& passive, float strength, bool isPassiveBuff,
                     bool willcd) {
    if (passive.BuffID < 1) return;
    hero.addBuffToList(MakeShared<Buff>(passive.BuffID, passive.BuffRound, strength, true, 100), false,
                       isPassiveBuff, willcd);
}

// A passive that is always on acts at once as a buff. One with a condition gets just its icon here
// and waits in PassiveSkills, as the revive passive does until UseRevivePassive looks for it.
void StartPassive(Player& hero, const SkillData& passive, bool willcd) {
    if (IsAlwaysOn(passive))
        GiveLastingBuff(hero, passive, hero.roleInfo->attckNum, true, willcd);
    else
        ShowIcon(hero, passive);
}

// ---- skill slots

float CooldownReduction(const RoleInfo& info) { return static_cast<float>(info.ColdDown) / 100; }

// The attack and the cooldown reduction must be final before this runs.
void FillSkill(Skill& skill, const SkillData& record, const RoleInfo& info) {
    Casting::CopyNumbers(skill, record, info.attckNum);
    skill.attackType = static_cast<AttackType>(record.AttackType);
    // A ColdDown of 30 becomes 0.3. The slot holds its own copy, so a later change to
    // info.ColdDown does not reach it.
    skill.reduceCD = CooldownReduction(info);
    skill.curSkillLevel = record.Level;
}

/// Makes each record's slot ready and castable, and hands it to `fill` with the record's place in the list.
template <class Fill>
void OpenSlots(Player& hero, const Skills& records, Fill fill) {
    for (int place = 0; place < records.Count(); place++) {
        const int index = hero.getSkillIndex(records[place]->ID);
        // A record that fits no slot is passed over, but its place still counts for those after
        // it.
        if (index < 0) continue;
        Skill& slot = *hero.roleInfo->skills[index];
        // The slot's own id is stored and not the record's, because getSkillIndex matches by HudId
        // and the two can differ.
        hero.curSkills.push_back(slot.skillId);
        // Set before `fill` is called, so that FillSlots can put a starting cooldown over it in
        // PvP.
        slot.curCDtime = -1;
        fill(slot, *records[place], place);
    }
}

void FillSlots(Player& hero, const Skills& records) {
    OpenSlots(hero, records, [&](Skill& slot, const SkillData& record, int place) {
        FillSkill(slot, record, *hero.roleInfo);
        if (!Battle::Is(LevelType::PVP)) return;
        // The table goes by the place in the record list, not by the slot index. Places beyond its
        // end start at 0.
        slot.curCDtime = kPvpStartCooldowns.HasIndex(place) ? kPvpStartCooldowns[place] : 0;
        if (slot.curCDtime > 0 && hero.FeedsHud()) Hud().OpenCDMask(slot.skillId, slot.curCDtime);
    });
}

/// The steps of a chain have the level of their slot.
void FillChains(RoleInfo& info) {
    for (const Shared<Skill>& step : info.SeveralSkill) {
        // Reads the levels that the slots already have, so the slots must be filled first. A step
        // that matches no slot keeps its own level.
        for (const Shared<Skill>& slot : info.skills)
            if (slot->skillId == HudId(*step)) step->curSkillLevel = slot->curSkillLevel;
        Shared<SkillData> record = SkillDataManager::Instance()->CreateSkill(step->skillId);
        if (!record) continue;
        // FillSkill writes the record's level back into the step, so without this line the level
        // just taken from the slot would be lost.
        record->Level = step->curSkillLevel;
        FillSkill(*step, *record, info);
    }
}

// ---- the three kinds of set-up

void SetUpForSkillShow(Player& hero) {
    constexpr float kCooldown = 5;
    RoleInfo& info = *hero.roleInfo;
    // The forms are listed at top quality and break level, so the show does not depend on how far
    // the hero has come.
    if (info.haveSerialModel)
        ListFormSkills(hero, Roster().FightRoleList[0], HeroData::kTopQuality, HeroData::kBreakLevel);
    // The slots are opened without records: no numbers are copied, and all share one cooldown.
    for (const Shared<Skill>& slot : info.skills) {
        slot->skillCD = kCooldown;
        slot->curCDtime = -1;
        hero.curSkills.push_back(slot->skillId);
    }
    Log::Info("test");
}

// Two sets of attributes are read, differing in the second argument. The slots take their attack
// from the first; the combo and, through info.attckNum, the chain steps take theirs from the
// second. No passives are listed for such a hero, and it fights by itself.
void SetUpRandomHero(Player& hero, const Shared<HeroData>& record) {
    RoleInfo& info = *hero.roleInfo;
    const float attack = DataManager::Instance()->getFightAttribute(record, false, true).Attack;
    OpenSlots(hero, Roster().getInitiativeSkill(record), [&](Skill& slot, const SkillData& skill, int) {
        Casting::CopyNumbers(slot, skill, attack);
        slot.curSkillLevel = skill.Level;
    });
    const FightAttribute stats = DataManager::Instance()->getFightAttribute(record, true, true);
    TakeAttack(info, stats.Attack);
    TakeRatings(info, *record);
    info.CritDamage = record->CritDamage;
    info.CurHp = info.HP = stats.HP;
    FillChains(info);
    hero.automatic = true;
}

void SetUpTeamHero(Player& hero, const Shared<HeroData>& record) {
    RoleInfo& info = *hero.roleInfo;
    if (info.haveSerialModel) ListFormSkills(hero, record, info.Slv, info.level);
    ListPassives(hero, record);
    const FightAttribute stats = DataManager::Instance()->getFightAttribute(record, false, true);
    // The combo keeps this attack; a passive that raises it raises only the skills.
    TakeStats(info, stats);
    // Starts from the record's health before the PvP share that TakeStats has put on info.HP.
    float health = stats.HP;
    // The order of the list matters: a buff is given with the attack as it stands then, so it
    // feels what earlier passives raised but not what its own passive raises just after.
    for (const Shared<SkillData>& passive : hero.PassiveSkills) {
        StartPassive(hero, *passive, false);
        RaiseStat(info, *passive, health);
        // Added without the cap: 50 and a passive of 10 make 60. The slots are filled after the
        // loop, so they get the whole sum.
        if (passive->PassiveAttri == kColdDown) info.ColdDown += passive->PassiveNum;
    }
    TakeHealthLeft(info, *record);
    FillSlots(hero,
              info.haveSerialModel ? hero.HeroSkills[info.curModel] : Roster().getInitiativeSkill(record));
    FillChains(info);
}

// ---- after a change of form

void TakeFormSkills(Player& hero, const Shared<HeroData>& record) {
    RoleInfo& info = *hero.roleInfo;
    // Levels come from the hero's own record, while the skills are those of the form.
    // info.curModel and info.skills must already belong to the new form, because OpenSlots
    // searches those slots.
    const Skills skills =
        SkillsOfForm(FormId(info), info.Slv, info.level, Roster().getInitiativeSkill(record));
    OpenSlots(hero, skills, [&](Skill& slot, const SkillData& skill, int) {
        Casting::CopyNumbers(slot, skill, info.attckNum);
        slot.reduceCD = CooldownReduction(info);
    });
}

// Replaces the whole list with the form's passive and the hero's own zecter passive; those from
// cards and from the record are not listed again. The stats stay as the first set-up raised them,
// since RaiseStat is not called.
void TakeFormPassives(Player& hero) {
    const RoleInfo& info = *hero.roleInfo;
    hero.PassiveSkills.clear();
    if (Shared<HeroData> form = Roster().CreateRole(FormId(info), HeroData::kTopQuality, info.level))
        AddPassive(hero, Roster().getPassivitySkill(form));
    if (Shared<HeroData> own = Roster().FindRoleInRolelist(info.RoleID))
        AddPassive(hero, Roster().getZecterSkill(own));
    for (const Shared<SkillData>& passive : hero.PassiveSkills) StartPassive(hero, *passive, true);
}

void RestForNewForm(Player& hero, const Shared<HeroData>& record) {
    constexpr float kLeastCooldownShare = 0.5f;
    RoleInfo& info = *hero.roleInfo;
    if (info.haveSerialModel) TakeFormSkills(hero, record);
    const bool fused = info.ModelCount == kFusedForms;
    // This is the slot that brought about the change: the first for a hero with 6 models,
    // otherwise the last.
    Skill& change = *info.skills[fused ? 0 : kSkillSlots - 1];
    if (hero.FeedsHud()) {
        Hud().changeModel();
        Hud().OpenCDMask(change.skillId, change.skillCD);
    }
    // Must come before TakeFormPassives, which empties the list that tells which icons to remove.
    hero.RemovePassiveIcons();
    // Comes before the new passives, whose buffs it would wipe otherwise. A hero with 6 models
    // keeps its buffs through the change.
    if (!fused) hero.BuffClear();
    // Stands after TakeFormSkills, because OpenSlots sets the cooldown of the slots it opens to
    // -1.
    change.curCDtime = change.CooldownWith(kLeastCooldownShare);
    ShowFormHead(info);
    TakeFormPassives(hero);
}

}  // namespace

// Returns false when no record is found, with the form already chosen but no stats taken.
bool Player::InitData() {
    RoleInfo& info = *roleInfo;
    if (info.haveSerialModel) ChooseForm(*this);
    if (PlayerManager::Instance->IsTest) return true;
    if (Battle::Is(LevelType::TestMod)) {
        SetUpForSkillShow(*this);
        return true;
    }
    UseReachOf(0);
    skillRadius = static_cast<float>(info.skills[0]->skillRadius);
    Shared<HeroData> record = FindRecord(*this);
    if (!record) return false;
    // Level and quality go in before the set-up, which builds the form skills from them, and
    // before DropLockedEffects, which counts open forms by Slv.
    info.level = record->Level;
    info.Slv = record->Quality;
    if (isRandomRole)
        SetUpRandomHero(*this, record);
    else
        SetUpTeamHero(*this, record);
    if (info.haveSerialModel) DropLockedEffects(info);
    return true;
}

// Gives the controlled hero its lasting buffs, and again from Revive, since death has cleared
// them. Once the hero has been revived, the buff with id 100 is left out, so it no longer promises
// a revive.
void Player::PassiveInit() {
    if (!IsControlled()) return;
    for (const Shared<SkillData>& passive : PassiveSkills) {
        if (!IsAlwaysOn(*passive))
            ShowIcon(*this, *passive);
        else if (!relived || passive->BuffID != kReviveBuff)
            GiveLastingBuff(*this, *passive, roleInfo->attckNum, false, false);
    }
}

void Player::HeroRest() {
    RoleInfo& info = *roleInfo;
    Restmaterial();
    CollectRenderers();
    SetPush({});
    stopMove = false;
    if (Battle::Is(LevelType::TestMod)) {
        if (FeedsHud()) Hud().changeModel();
        return ShowFormHead(info);
    }

    Shared<HeroData> record = isRandomRole ? BattleOrder::Top.guest
                              : PlayerManager::Instance->IsTest
                                  ? Roster().FindRole(info.RoleID)
                                  : Roster().FindRoleInFightRoleList(info.RoleID);
    if (record) RestForNewForm(*this, record);
    // Made anew even when no record was found, and from the first slot of the form that is now in
    // info.skills.
    data = MakeShared<ConditionData>();
    data->buff = info.skills[0]->buffProperties;
}

// Asks for the icons again without giving any buff, so strengths and durations stay as they are.
void Player::RestBuffIcon() {
    for (const Shared<SkillData>& passive : PassiveSkills) ShowIcon(*this, *passive);
    for (const Shared<Buff>& buff : buffLists) Guard("Player.RestBuffIcon", [&] { buff->showBuffIcon(); });
}

void Player::RemovePassiveIcons() {
    if (!FeedsHud()) return;
    for (const Shared<SkillData>& passive : PassiveSkills)
        if (HasIcon(*passive)) Hud().RemovePassSkillShow(passive->NeedIcon);
}

// The skill is that of the first hero in the fight list, even when another hero is controlled. Its
// buff is given with strength 0 and not with the hero's attack.
void Player::zecterSkillRest() {
    Shared<HeroData> leader = Roster().FightRoleList[0];
    Shared<SkillData> skill = leader ? Roster().getZecterSkill(leader) : nullptr;
    if (!skill || !IsControlled()) return;
    if (IsAlwaysOn(*skill))
        GiveLastingBuff(*this, *skill, 0, false, false);
    else
        ShowIcon(*this, *skill);
}

// willDoSkill makes ActOnArrival wait for skill range and then enter PlayerSkill with the slot
// chosen here. An empty list, or an id that fits no slot and so gives -1, ends at slot 0.
void Player::SetAssistant() {
    automatic = isAssistant = willDoSkill = true;
    CurSkill =
        curSkills.empty() ? 0 : std::max(0, getSkillIndex(curSkills[Random::Range(0, curSkills.Count())]));
    Enter<PlayerIdle>();
}

// The first match wins, and -1 means none: OpenSlots skips such a record and SetAssistant turns it
// into 0. While transformed, a slot also answers to its plain skillId.
int Player::getSkillIndex(int skillId) const {
    const RoleInfo& info = *roleInfo;
    for (int slot = 0; slot < info.skills.Count(); slot++)
        if (HudId(*info.skills[slot]) == skillId || (info.isTrans && info.skills[slot]->skillId == skillId))
            return slot;
    return -1;
}
