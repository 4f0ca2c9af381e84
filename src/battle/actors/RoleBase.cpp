/*
 * Keeps a battle actor's health, buffs, skill choice, motion, animation and materials going from
 * frame to frame. FindParts has to come first, because the other methods use roleInfo, moveControl
 * and animator mostly without a check. Buffs enter through addBuffToList, which consults the
 * cool-down records, and leave through EndBuff or BuffClear, also in the middle of BuffUpdate.
 * SetPush and explodeForce only store a force; DoForceMove and explodeMove spend it over the
 * following frames. Materials change through Wear on the shapes that CollectRenderers gathered,
 * and WearStatus picks the one that the status flags call for. EndMove puts the flags, the clip
 * speed and the look back between two states.
 */
#include "battle/actors/RoleBase.h"

#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/OverHead.h"
#include "battle/actors/Timeline.h"
#include "battle/skills/DamageNum.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/render/Camera.h"
#include "engine/render/Figure.h"
#include "engine/render/Renderers.h"
#include "heroes/rows/SkillData.h"
#include "shell/base/MDebug.h"

FIELDS(RoleBase) {
    FIELD_OPTIONAL(neck);
    FIELD_OPTIONAL(absorbEffect);
    FIELD(coinPrefab);
    FIELD(bossDrop);
    FIELD(gravity);
    FIELD(closeForce);
    OPERATION(attackMove);
}

namespace {

// In such a level addBuffToList adds nothing and ShowOverHead shows nothing.
bool IsTestLevel() { return LevelManger::Instance->levelType == LevelType::TestMod; }

/// The nearest of that name at any depth, hidden ones too.
Ref<Object> FindBelow(const Object& top, std::string_view name) {
    if (Ref<Object> child = top.Find(name)) return child;
    // Depth first: a match below an earlier child wins over one below a later child, even if that
    // one lies less deep.
    for (int i = 0; i < top.ChildCount(); i++)
        if (Ref<Object> found = FindBelow(*top.Child(i), name)) return found;
    return nullptr;
}

// Strictly later points only: with time 0.5, a point at 0.5 is dropped and one at 0.6 stays. The
// result is a copy, so stepping through it leaves the skill's own record whole.
template <class Point>
List<Point> PointsAfter(const List<Point>& points, float time) {
    List<Point> later;
    std::ranges::copy_if(points, std::back_inserter(later),
                         [&](const Point& p) { return p.animaPoint > time; });
    return later;
}

}  // namespace

// ---- parts

void RoleBase::FindParts() {
    Object& own = Owner();
    curTransform = &own;
    roleInfo = own.GetOrAdd<RoleInfo>();
    moveControl = own.Get<Mover>();
    autoAgent = own.Get<Walker>();
    obstacle = own.Get<Obstacle>();
    // The search with `true` runs only when the plain one finds no animator. The head is looked
    // for under the animator first, so that the figure's own head wins over another object of that
    // name; the actor itself is the last resort, so head is set in any case.
    animator = own.GetBelow<Animator>();
    if (!animator) animator = own.GetBelow<Animator>(true);
    head = animator ? FindBelow(animator->Owner(), "head") : nullptr;
    if (!head) head = FindBelow(own, "head");
    if (!head) head = &own;

    RoleInfo& info = *roleInfo;
    if (!info.bodyCenter) info.bodyCenter = FindBelow(own, "CenterPoint");
    if (!info.bodyCenter) info.bodyCenter = &own;
    if (!info.flashMaterial) info.flashMaterial = Material::Find("flash");
    if (!info.iceMaterial) info.iceMaterial = Material::Find("ice");
    if (!info.timeMaterial) info.timeMaterial = Material::Find("time");
    if (!info.glodMaterial) info.glodMaterial = Material::Find("gold");
}

void RoleBase::FaceAlong(Vec3 direction) {
    direction.y = 0;
    // A vector that points straight up or down is empty once its height is dropped, and gives no
    // direction to look in; the rotation then stays.
    if (direction != Vec3{}) Owner().SetRotation(Quat::Look(direction));
}

// ---- health

void RoleBase::ReceiveAttack(const AttackParam&, Ref<RoleBase>, const TemplateRef&, const Condition&,
                             Shared<ConditionData>) {}

// Changes below 0.01 are ignored, and the negated comparison turns away NaN as well. Invincibility
// stops losses but lets heals through. Health is capped at HP but not at 0, because the test for
// death needs to see it go below.
void RoleBase::addHp(float hp) {
    constexpr float kSmallestChange = 0.01f;
    if (isDead || !(std::abs(hp) >= kSmallestChange)) return;
    // Who dies of a poison after the win would not take part in its pose, and the battle would never end.
    if (hp < 0 && (invincible > 0 || Battle::State() == GameState::Win)) return;
    RoleInfo& info = *roleInfo;
    info.CurHp = std::min(info.HP, info.CurHp + hp);
    ShowAmount(std::abs(hp), hp > 0 ? NumberKind::Heal : NumberKind::Loss);
    // ConditionArgu is a percentage: with 30, a heal that brings health to 40% sets noTrg on the
    // passive, and one that ends at 20% does not.
    if (hp > 0)
        for (const Shared<SkillData>& passive : PassiveSkills)
            if (passive->ConditionID == SkillConditionID::HealthComparison &&
                info.HealthFraction() > static_cast<float>(passive->ConditionArgu) / 100)
                passive->noTrg = true;
    if (info.CurHp < 0) Die();
}

void RoleBase::ShowAmount(float amount, NumberKind type) { showDamageNum(std::max(1, ToInt(amount)), type); }

void RoleBase::showDamageNum(int value, NumberKind type) {
    const RoleInfo& info = *roleInfo;
    switch (type) {
        case NumberKind::Hit:
            return ShowOverHead(info.DamageNum, value);
        case NumberKind::Critical:
            return ShowOverHead(info.CritHitNum, value);
        case NumberKind::Heal:
            return ShowOverHead(info.AddHpnum, value);
        case NumberKind::Loss:
            return ShowOverHead(info.ReduceHpNum, value);
    }
}

void RoleBase::showTag(TagKind type) {
    // Tags take the same way as numbers, with 0 as their value.
    ShowOverHead(type == TagKind::Miss ? roleInfo->MissPrefab : roleInfo->MianyiPrefab, 0);
}

void RoleBase::ShowOverHead(const std::string& name, int value) {
    Ref<CameraManager> camera = CameraManager::getInstance();
    if (name.empty() || !head || IsTestLevel() || !camera || !camera->MainCamera ||
        !camera->MainCamera->IsOn())
        return;
    // The pool may have handed one on to somebody else.
    std::erase_if(numbers_, [&](auto& n) { return !n || !n->Owner().IsOn() || n->headtarget != head; });
    // A number that still floats may take the new value in, and then nothing is spawned. That is
    // why spawned ones are kept in numbers_; those tied to an earlier head, as after UseModel,
    // were dropped just before.
    for (const Ref<DamageNum>& number : numbers_)
        if (number->TakesIn(name, value)) return;
    const Vec3 place = head->Position();
    Ref<Object> shown = ResourcePool::Instance()->Spawn(name, place, Quat{});
    if (!shown) return;
    if (Ref<DamageNum> number = shown->Get<DamageNum>()) {
        numbers_.push_back(number);
        constexpr float kSignsHeight = 30;  // of its buffs
        number->name = name;
        number->Init(head, value);
        // One buff with a visible object is enough to raise the number, so that it does not cover
        // the signs.
        const bool signs = std::ranges::any_of(buffLists, [](auto& buff) { return !!buff->buffObj; });
        number->lift = signs ? kSignsHeight : 0;
    }
    OverHead::Attach(*shown, place);
}

// ---- buffs

void RoleBase::addBuffToList(Shared<Buff> buff, bool replace, bool isPassiveBuff, bool willcd) {
    // A buff passes the cool-down first, then meets one of the same id that is already on, and
    // only a new id reaches the status check. The flag isPassive is written even on a buff that is
    // then refused.
    if (buff->BuffID < 1) return;
    buff->isPassive = isPassiveBuff;
    if (IsTestLevel()) return;
    // During the cool-down an isAdd buff is refused whatever the flags say. Others get through
    // with `replace`, with `willcd`, or when IsSuperpose is not 0.
    if (BuffIsInCD(buff->BuffID) && (buff->isAdd || (!willcd && !replace && buff->IsSuperpose == 0))) return;
    // The cool-down counts from the end of the buff: life 5 and cd 10 block the id for 15 seconds.
    // For isAdd it is cd alone, so another layer can come while the first is still on. It is
    // recorded before the status check below, so a stun refused there starts it too.
    AddtoBuffRecord(buff->BuffID, buff->isAdd ? buff->cd : buff->cd + buff->life);

    // Four outcomes for an id that is on: one more layer, up to maxAddcount, where the third layer
    // means 300 percent; a new percentage; a fresh start from the new buff's data; or a second
    // instance beside the first. None of them goes on to the passives below.
    if (Shared<Buff> held = FindBuff(buff->BuffID)) {
        if (replace && held->isAdd) {
            held->curAddcount = std::min(held->maxAddcount, held->curAddcount + 1);
            held->BuffReplace(held->curAddcount * 100, *this);
        } else if (replace) {
            held->BuffReplace(buff->percentage, *this);
        } else if (buff->IsSuperpose == 0) {
            held->BuffRest(*buff);
        } else {
            buff->curAddcount = 1;
            buffLists.push_back(buff);
        }
        return;
    }

    const int status = buff->status;
    // Only these three are refused; other buffs still reach an actor with nochangeState.
    if (nochangeState &&
        (status == BuffStatus::Dizzy || status == BuffStatus::Paralysis || status == BuffStatus::Freeze))
        return;
    buffLists.push_back(buff);
    // The bad buff is in the list already when the passives answer it.
    if (!buff->isBad) return;
    for (const Shared<SkillData>& passive : PassiveSkills)
        if (passive->ConditionID == SkillConditionID::OnAbnormalStatus && HitRules::Triggers(*passive))
            HitRules::GiveBuff(*this, *passive, 0);
}

void RoleBase::removeBuffFromList(const Shared<Buff>& buff) { buffLists.Remove(buff); }

// Taken by value: the caller may pass a reference into buffLists, and this share keeps the buff
// alive after its entry is gone.
void RoleBase::EndBuff(Shared<Buff> buff) {
    buff->BuffRemove(*this);
    removeBuffFromList(buff);
}

void RoleBase::BuffClear() {
    // The list is emptied before the first BuffRemove, so nothing done there can disturb the loop.
    // A buff added meanwhile lands in the new list and stays.
    for (const Shared<Buff>& buff : std::exchange(buffLists, {})) buff->BuffRemove(*this);
}

void RoleBase::BuffUpdate() {
    constexpr int kNeverStepped = 3;
    // A tick may end any buffs and add others, so the walk finds its place anew after each.
    List<Shared<Buff>> stepped;
    // Each buff gets one step per call. If B ends in A, B, C, index 1 holds C, so the walk returns
    // to 0, skips A as stepped and ticks C. Buffs added on the way get their step in the same
    // call.
    for (int i = 0; i < buffLists.Count();) {
        Shared<Buff> buff = buffLists[i];
        if (stepped.Contains(buff)) {
            i++;
            continue;
        }
        stepped.push_back(buff);
        // Such a buff is only logged: it neither ticks nor runs out here, and stays until
        // something else ends it.
        if (buff->effectiveTime == kNeverStepped)
            MDebug::Log(i, "i", buff->BuffID);
        else if (!buff->BuffTick(*this))
            EndBuff(buff);
        i = buffLists.HasIndex(i) && buffLists[i] == buff ? i + 1 : 0;
    }
}

void RoleBase::BuffCdUpdate() {
    // The time runs on below 0 and the record stays, to be used again when the id comes back.
    for (BuffCdRecord& record : buffRecords) record.curBuffCD -= Time::Delta();
}

void RoleBase::AddtoBuffRecord(int buffid, float cd) {
    auto record = std::ranges::find(buffRecords, buffid, &BuffCdRecord::buffID);
    // One record for each id; a new time replaces the old one even when it is shorter.
    if (record == buffRecords.end())
        buffRecords.push_back({buffid, cd});
    else
        record->curBuffCD = cd;
}

bool RoleBase::BuffIsInCD(int id) const {
    auto record = std::ranges::find(buffRecords, id, &BuffCdRecord::buffID);
    return record != buffRecords.end() && record->curBuffCD > 0;
}

bool RoleBase::IsHaveBuff(int buffid) const { return static_cast<bool>(FindBuff(buffid)); }

Shared<Buff> RoleBase::FindBuff(int buffid) const {
    for (const Shared<Buff>& buff : buffLists)
        if (buff->BuffID == buffid) return buff;
    return nullptr;
}

// ---- skills

Skill& RoleBase::PlayedSkill() const {
    // The fallback works slot by slot, so a transformed form may have fewer records than the
    // normal one.
    const RoleInfo& info = *roleInfo;
    return info.isTrans && info.transSkills.HasIndex(CurSkill) ? *info.transSkills[CurSkill] : CurrentSkill();
}

Attack& RoleBase::PlayedAttack() const {
    const RoleInfo& info = *roleInfo;
    return info.isTrans && info.transAttacks.HasIndex(CurAttack) ? *info.transAttacks[CurAttack]
                                                                 : CurrentAttack();
}

int RoleBase::getSkillIndex(int skillId) const {
    const List<Shared<Skill>>& slots = roleInfo->skills;
    for (int i = 0; i < slots.Count(); i++) {
        const Skill& slot = *slots[i];
        // changeSkillIndex swaps the slot's record, whose skillId may then be that of a later
        // step. The first id of the chain lets an entry in curSkills still find its slot.
        if (slot.skillId == skillId ||
            (slot.isSeveralID && !slot.skillIDs.empty() && slot.skillIDs[0] == skillId))
            return i;
    }
    return 0;
}

bool RoleBase::SkillCDjudge() const { return !silenttime && !roleInfo->skills.empty() && curskillCD <= 0; }

// Collects the ready skills, draws one, then rolls its skillRate. A failed roll returns false
// without trying another and leaves CurSkill and skillRadius as they were.
bool RoleBase::choseNextSkill() {
    const RoleInfo& info = *roleInfo;
    tempSkill.clear();
    for (int id : curSkills) {
        const Skill& skill = *info.skills[getSkillIndex(id)];
        // Ready means below 0; exactly 0 is still cooling. An open chain step does not wait for
        // the cool-down.
        if (skill.curCDtime < 0 || IsStepOpen(skill)) tempSkill.push_back(id);
    }
    if (tempSkill.empty()) return false;

    int pick = Random::Range(0, tempSkill.Count());
    // A special boss takes the first ready skill in the order of curSkills, not a random one.
    if (info.roleType == EnumRoleType::Boss && LevelManger::Instance->isSpeciaBoss) pick = 0;
    const int slot = getSkillIndex(tempSkill[pick]);
    if (!HitRules::RollPercent(static_cast<float>(info.skills[slot]->skillRate))) return false;
    CurSkill = slot;
    skillRadius = static_cast<float>(info.skills[slot]->skillRadius);
    return true;
}

// With skillIDs 11, 12, 13 and curSeverlID 1, the record of 12 goes into the slot. A step past the
// end, or an id that SeveralSkill lacks, leaves the slot alone. `chain` must not be used after the
// assignment, which may release the record it refers to.
void RoleBase::changeSkillIndex(int slot) {
    RoleInfo& info = *roleInfo;
    const Skill& chain = *info.skills[slot];
    if (!chain.skillIDs.HasIndex(chain.curSeverlID)) return;
    const int id = chain.skillIDs[chain.curSeverlID];
    auto step = std::ranges::find_if(info.SeveralSkill,
                                     [&](const Shared<Skill>& skill) { return skill->skillId == id; });
    if (step != info.SeveralSkill.end()) info.skills[slot] = *step;
}

void RoleBase::effectClear() {
    // May be called before FindParts has set roleInfo.
    if (!roleInfo) return;
    for (const Shared<Skill>& skill : List<Shared<Skill>>(roleInfo->skills))
        if (skill)
            for (const EffectPoint& point : skill->effectPoints)
                for (const Ref<Object>& object : point.effectShow)
                    if (object) object->SetOn(false);
}

void RoleBase::HideShownEffects() {
    // The list is empty before the first object goes off, so a second call finds nothing to do.
    for (const Ref<Object>& object : std::exchange(curEffectPointShow, {}))
        if (object) object->SetOn(false);
}

// isHeld_ is cleared together with the speed; otherwise a later HoldMove(false) would bring back
// the speed of the clip that has ended. removeice keeps the ice while freezetime or timeStop is
// set, so those flags have to be cleared before this call if it is to go.
void RoleBase::EndMove() {
    HideShownEffects();
    isFsmAct = PhysicsMov = isGravity = true;
    nochangeState = damagNohurt = isHeld_ = false;
    animator->SetSpeed(1);
    removeice();
}

bool RoleBase::HoldMove(bool held) {
    // Only a change acts. Saving the speed again in a later frame of the pause would store 0, and
    // the clip would never move on: 1.5 has to come back as 1.5.
    if (held == isHeld_) return held;
    isHeld_ = held;
    if (held) heldSpeed_ = animator->Speed();
    animator->SetSpeed(held ? 0 : heldSpeed_);
    return held;
}

// ---- clones and forms

void RoleBase::CloneProperty(const RoleBase& role, float database) {
    constexpr int kMostColdDown = 50;
    RoleInfo& own = *roleInfo;
    const RoleInfo& from = *role.roleInfo;
    attackRadius = static_cast<float>(own.attacks[0]->attackRadius);
    for (auto stat :
         {&RoleInfo::walkRadius, &RoleInfo::runRadius, &RoleInfo::walkSpeed, &RoleInfo::runSpeed,
          &RoleInfo::AntiCri, &RoleInfo::AntiPd, &RoleInfo::AntiIgoD, &RoleInfo::AntiMd,
          &RoleInfo::CritChance, &RoleInfo::AntiCriDmg, &RoleInfo::HitRate, &RoleInfo::IgnoreDefense})
        own.*stat = from.*stat;
    own.attckNum = from.attckNum * database;
    own.ColdDown = std::min(kMostColdDown, from.ColdDown);
    own.selfCritDamge = from.CritDamage;

    // A clone with more attacks than its model starts over: with 5 against 3, attacks 3 and 4 take
    // the damage of 0 and 1. Skills do the same.
    for (int i = 0; i < own.attacks.Count(); i++)
        own.attacks[i]->damage = from.attacks[Remainder(i, from.attacks.Count())]->damage * database;
    for (int i = 0; i < own.skills.Count(); i++) {
        Skill& skill = *own.skills[i];
        const Skill& model = *from.skills[Remainder(i, from.skills.Count())];
        skill.damage = model.damage * database;
        skill.HurtRate = model.HurtRate;
        skill.skillType = model.skillType;
        skill.skillCD = model.skillCD;
        skill.HurtRateAdd = model.HurtRateAdd;
        // Below 0 is what choseNextSkill takes as ready, so the clone can cast at once.
        skill.curCDtime = -1;
    }
    // The last slot makes the clones, and they make none of their own.
    curSkills.insert(curSkills.end(), role.curSkills.begin(), role.curSkills.end());
    if (own.skills.HasIndex(kSkillSlots - 1)) curSkills.Remove(own.skills[kSkillSlots - 1]->skillId);
}

// Without a "head" in the new model the old one is kept, though it may belong to the model just
// hidden.
void RoleBase::UseModel(Ref<Animator> model) {
    if (animator) animator->Owner().SetOn(false);
    model->Owner().SetOn(true);
    animator = model;
    if (Ref<Object> own = FindBelow(model->Owner(), "head")) head = own;
}

// The form comes from roleInfo->curModel, which must be set before the call; the first argument is
// not read. Attacks of the forms lie one after the other: 9 attacks in 3 forms put form 1 at index
// 3. Skills lie in blocks of kSkillSlots.
void RoleBase::ChangeModel(int, float animatime) {
    RoleInfo& info = *roleInfo;
    const int firstAttack = info.curModel * Divide(info.Zirelattcks.Count(), info.ModelCount);
    for (int i = 0; i < info.attacks.Count(); i++) {
        info.attacks[i] = info.Zirelattcks[firstAttack + i];
        info.attacks[i]->damage = info.attckNum;
    }
    for (int i = 0; i < info.skills.Count(); i++)
        info.skills[i] = info.Zirelskills[info.curModel * kSkillSlots + i];
    // Passive buffs of the old form end before HeroRest runs. The loop needs its copy, because
    // EndBuff takes entries out of buffLists.
    for (const Shared<Buff>& buff : List<Shared<Buff>>(buffLists))
        if (buff->isPassive) EndBuff(buff);
    curSkills.clear();
    HeroRest();  // a hero opens the slots for which he has the stars

    // The effect point that began the change has left its queue already.
    const Skill& skill = CurrentSkill();
    // The slots hold the new form by now, so these are its points. At animatime 0.5 a point at 0.3
    // counts as past and one at 0.7 is still to come. Rotation points are taken over whole.
    moveMents = PointsAfter(skill.moveMents, animatime);
    damagePoints = PointsAfter(skill.damagePoints, animatime);
    effectPoints = PointsAfter(skill.effectPoints, animatime);
    rotationPoints = skill.rotationPoints;
    cameraeffectPoints.clear();
    if (Timeline::MovesCamera(*this)) cameraeffectPoints = PointsAfter(skill.cameraEffectPoints, animatime);

    // With curSkills empty, choseNextSkill picks nothing for a special boss. For others, an empty
    // list after HeroRest means that the slots are opened without a choice.
    if (LevelManger::Instance->isSpeciaBoss)
        curSkills.clear();
    else if (curSkills.empty())
        for (const Shared<Skill>& slot : info.skills) curSkills.push_back(slot->skillId);
    NoBuffState = false;
}

// ---- motion

void RoleBase::explodeForce(Vec3 point, float t, float force) {
    explodePt = point;
    explodeTime = t;
    explodeZ = force;
}

void RoleBase::explodeMove() {
    constexpr float kFullForceDistance = 20;
    // With neverHurt the time does not run down either, so the rest of the push waits until the
    // flag is off.
    if (explodeTime <= 0 || roleInfo->neverHurt) return;
    explodeTime -= Time::Delta();
    const Vec3 away = Position() - explodePt;
    // The push weakens with distance: explodeZ 5 gives 5 units a second at 20 units, 10 at 10
    // units and 2.5 at 40. Height counts in the distance but not in the direction. At the very
    // centre there is no direction, hence no push.
    if (const float distance = Length(away); distance > 0)
        moveControl->Move(Normalized({away.x, 0, away.z}) *
                          (explodeZ * Time::Delta() * kFullForceDistance / distance));
}

void RoleBase::SetPush(Vec3 dir) {
    forceDir = {dir.x, 0, dir.z};
    curForceZ = Length(forceDir);
    curSpeedY = dir.y;
}

void RoleBase::AddForce(Vec3 dir, bool) { SetPush(dir); }

// Speeds of 3 or less end the push. Otherwise drag slows it, and the step uses the mean of the old
// and new speed, which keeps the distance nearly independent of the frame rate: speed 10 with drag
// 50 over 0.1 s falls to 5 and moves 0.75.
void RoleBase::DoForceMove(bool self) {
    constexpr float kSlowestPush = 3;
    if (std::abs(curForceZ) <= kSlowestPush) {
        curForceZ = 0;
        return;
    }
    // A long frame brakes to a stop, not into the opposite direction.
    const float before = curForceZ;
    curForceZ = std::copysign(std::max(0.0f, std::abs(before) - roleInfo->drag * Time::Delta()), before);
    // With `self` the direction is turned anew in each frame, so the push follows an actor who
    // turns.
    const Vec3 direction = self ? Owner().Rotation() * Normalized(forceDir) : Normalized(forceDir);
    moveControl->Move(direction * (Time::Delta() * (before + curForceZ) / 2));
}

/// In a duel the rivals count as bosses, but are no larger than a hero.
static bool HasBoss(const RoleBase& a, const RoleBase& b) {
    const auto isBoss = [](const RoleBase& actor) {
        return actor.roleInfo && actor.roleInfo->roleType == EnumRoleType::Boss;
    };
    return (isBoss(a) || isBoss(b)) && !(LevelManger::Instance && LevelManger::Instance->IsPvp());
}

float RoleBase::RoomTo(const RoleBase& other) const {
    // Radii 2 and 3 give 6, and 8 when a boss is involved.
    constexpr float kGap = 1, kHalfStep = 2;
    return moveControl->radius + other.moveControl->radius + kGap + (HasBoss(*this, other) ? kHalfStep : 0);
}

void RoleBase::Lunge(const RoleBase& target) {
    // Only a forward push is stopped, so a leap back from a boss still works. Speed 0 makes the
    // DoForceMove that follows return without a step.
    if (forceDir.z > 0 && HasBoss(*this, target) && DistanceTo(target) < RoomTo(target)) curForceZ = 0;
    DoForceMove(true);
}

void RoleBase::attackMove(float speed) { moveControl->Move(Forward() * speed); }

void RoleBase::isOnGround() {
    constexpr float kGroundReach = 0.8f;
    // An actor on its way up is not on the ground, even within reach of it; otherwise a jump would
    // count as landed in its first frame. Without gravity the last answer stands.
    if (isGravity) isGround = curSpeedY <= 0 && Position().y < navY + moveControl->skin + kGroundReach;
}

// Starting at rest with gravity 180, a frame of 0.02 s gives a speed of -3.6 and a step of -0.036,
// the mean of both speeds times the time. An actor more than 0.2 below the ground is put back on
// it instead. The test uses the height before the step, so a fast fall can still end below;
// KeepAboveGround corrects that.
void RoleBase::Fall(bool pulled) {
    constexpr float kSunk = 0.2f;
    float step = 0;
    if (pulled) {
        nextSpeedY =
            Clamp(curSpeedY - gravity * Time::Delta(), -ConstData::RoleMaxSpeeY, ConstData::RoleMaxSpeeY);
        step = Time::Delta() * (nextSpeedY + curSpeedY) / 2;
    }
    Vec3 place = Position();
    place.y = place.y > navY - kSunk ? place.y + step : navY + moveControl->skin;
    Owner().SetPosition(place);
    curSpeedY = nextSpeedY;
}

void RoleBase::KeepAboveGround() {
    const float lowest = navY + moveControl->skin;
    if (Vec3 place = Position(); place.y < lowest) Owner().SetPosition({place.x, lowest, place.z});
}

void RoleBase::PlaceShadow() {
    Ref<Object> shadow = roleInfo->shadow;
    if (!shadow || GameManager::Instance->HightQulity) return;
    if (!shadow->IsOnSelf()) shadow->SetOn(true);
    if (Vec3 place = shadow->Position(); place.y != showdowY)
        shadow->SetPosition({place.x, showdowY, place.z});
}

// ---- looks

void RoleBase::PlayAnimation(const std::string& name) {
    // ReadAnimaInfo skips this frame, so the new name and time 0 are not overwritten by the state
    // that the animator still reports.
    playedAt_ = Time::Frame();
    animaInfo = {name, 0};
    lacksState_ = !animator->HasState(name);
    if (!lacksState_) return animator->Play(name);

    // Shared by the actors, so a line is logged once for each pair of object name and state, not
    // once for each actor.
    static std::set<std::string> reported;
    if (std::string line = Owner().Name() + " has no animation state " + name; reported.insert(line).second)
        Log::Error(line);
    // A missing wind-up leads straight into its skill.
    if (size_t pre = name.find("Pre"); pre != std::string::npos)
        PlayAnimation(std::string(name).erase(pre, 3));
}

void RoleBase::ReadAnimaInfo() {
    // The animator reports a state only from the frame after it was played.
    if (playedAt_ == Time::Frame()) return;
    // Stands in for the missing clip: at speed 1 the time reaches 1 after a second, and at speed
    // 0, as in HoldMove, it stands still.
    if (lacksState_) {
        animaInfo.normalizedTime += Time::Delta() * animator->Speed();
        return;
    }
    if (animaInfo.name != animator->State()) animaInfo.name = animator->State();
    animaInfo.normalizedTime = animator->NormalizedTime();
}

void RoleBase::CollectRenderers() {
    // Both lists are filled in step, and Restmaterial relies on equal indexes. The model is the
    // animator's at the time of the call; one that UseModel brings in later needs a new call.
    ski.clear();
    skimat.clear();
    for (const Ref<MeshRenderer>& shape : Owner().GetAllBelow<MeshRenderer>(true)) {
        const Object& object = shape->Owner();
        const bool ofModel =
            animator && (&object == &animator->Owner() || object.IsBelow(&animator->Owner()));
        // A shape without a material counts as lit.
        const bool lit = !shape->sharedMaterial || shape->sharedMaterial->shader == "lit";
        if (!(ofModel && lit) && object.Tag() != BattleTag::Player) continue;
        ski.push_back(shape);
        skimat.push_back(shape->sharedMaterial);
    }
}

void RoleBase::Wear(const std::shared_ptr<Material>& material) {
    // Shapes may be gone by now. skimat is left alone, so Restmaterial can undo this.
    for (const Ref<Renderer>& shape : ski)
        if (shape) shape->SetMaterial(material);
}

void RoleBase::Restmaterial() {
    for (int i = 0; i < ski.Count(); i++)
        if (ski[i]) ski[i]->SetMaterial(skimat[i]);
}

// The order is the rank: ice hides stopped time, and both hide gold. An actor that thaws while
// transformed therefore goes back to gold, not to its own look.
void RoleBase::WearStatus() {
    if (freezetime)
        iceMaterial();
    else if (timeStop)
        timestopMaterial();
    else if (roleInfo->isTrans)
        transMaterial();
    else
        Restmaterial();
}

std::shared_ptr<Material> RoleBase::WornIce() const {
    // The first shape that still exists speaks for the rest, since Wear dresses them alike.
    const auto shape = std::ranges::find_if(ski, [](const Ref<Renderer>& one) { return bool(one); });
    const auto worn = shape == ski.end() ? nullptr : (*shape)->ShownMaterial();
    return worn && (worn == roleInfo->iceMaterial || worn == roleInfo->timeMaterial) ? worn : nullptr;
}

void RoleBase::removeice() {
    // Asking for WornIce first leaves a flash or another look untouched when there is no ice to
    // take off.
    if (!IsFrozen() && WornIce()) WearStatus();
}

void RoleBase::StayInIce(const std::function<void()>& changeState) {
    // Has to be read before the change of state, in which EndMove can strip the ice and set the
    // speed back to 1. Both are put back afterwards.
    const std::shared_ptr<Material> ice = WornIce();
    changeState();
    animator->SetSpeed(0);
    if (ice) Wear(ice);
}

Routine RoleBase::FlashFor(float seconds) {
    Wear(roleInfo->flashMaterial);
    if (const Ref<Figure> body = animator ? animator->Owner().Get<Figure>() : nullptr) body->GiveWay();
    co_await Seconds(seconds);
    // Asks for the status anew instead of restoring the look from before, so a freeze that came
    // during the flash shows when it ends.
    WearStatus();
}
