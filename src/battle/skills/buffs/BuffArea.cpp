/*
 * Lays circles that act on nearby actors in pulses while the battle runs. BuffCreate wakes with
 * its effect object, spawns an area, works out its strength from the caster and hands over the
 * caster as `parent`. The area pulses from its own OnFrame, picks a side by its type and the
 * parent's side, and Affect sorts out who is off the field, dead or too far away.
 */
#include "battle/skills/buffs/BuffArea.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/Casters.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"

ENUM(BuffAreaType, Hp, Damage, AddBuff);

FIELDS(BuffArea) {
    FIELD(type);
    FIELD_OPTIONAL(parent);
    FIELD(hpAdd);
    FIELD(Radius);
    FIELD(buffID);
}
FIELDS(BuffCreate) { FIELD(effect); }

namespace {

constexpr float kPulseSeconds = 1;
constexpr float kHeroBuffSeconds = 1, kEnemyBuffSeconds = 0.98f;
constexpr float kHalfDamageAtDefence = 400;

using Casters::BattleRuns;

}  // namespace

// Past the threshold from the start, so the first frame that may pulse does so without a second's
// wait.
void BuffArea::OnShown() { t = 2 * kPulseSeconds; }

void BuffArea::OnFrame() {
    if (!BattleRuns() || !parent || (type == BuffAreaType::AddBuff && buffID < 1)) return;
    if (t > kPulseSeconds) {
        t = 0;
        Pulse();
    } else {
        t += Time::Delta();
    }
}

void BuffArea::Pulse() {
    const auto affect = [this](RoleBase& actor) { Affect(actor); };
    // Damage turns the side round: a hero's Damage area goes to the enemies and an enemy's to the
    // heroes, while the other types stay with the owner's side.
    const bool onHeroes = parent->roleInfo->IsHero() != (type == BuffAreaType::Damage);
    if (!onHeroes) return Timeline::Sweep(LevelManger::Instance->LevelEnemys, affect);
    Timeline::Sweep(PlayerManager::Instance->roleList, affect);
    const Ref<Player> helper = PlayerManager::Instance->curRadomRole;
    if (helper && type == BuffAreaType::AddBuff) Affect(*helper);
}

void BuffArea::Affect(RoleBase& actor) {
    if (!actor.IsActive() || actor.isDead || Distance(actor.Position(), Owner().Position()) >= Radius) return;
    const RoleInfo& info = *actor.roleInfo;
    if (type == BuffAreaType::AddBuff) {
        actor.addBuffToList(Buff::Plain(buffID, info.IsHero() ? kHeroBuffSeconds : kEnemyBuffSeconds, 0));
    } else if (type == BuffAreaType::Hp) {
        actor.addHp(static_cast<float>(hpAdd));
    } else {
        const float defence = static_cast<float>(std::max(1, info.invalidMagic));
        // The defence takes its share off: with hpAdd 100 and a defence of 400, half is left and
        // the actor loses 50.
        actor.addHp(-static_cast<float>(hpAdd) * (1 - defence / (defence + kHalfDamageAtDefence)));
    }
}

void BuffCreate::OnShown() {
    if (BattleRuns()) LayArea();
    // Off even when nothing was laid, so that switching the object on again calls OnShown anew.
    Owner().SetOn(false);
}

void BuffCreate::LayArea() {
    parent = Owner().GetAbove<RoleBase>();
    if (!parent) return Log::Error(Owner().Name() + " lays a buff area but belongs to no actor.");
    const Ref<Object> area =
        ResourcePool::Instance()->Spawn(effect.name, Owner().Position(), Owner().Rotation());
    buffarea = area ? area->Get<BuffArea>() : nullptr;
    if (!buffarea) return Log::Error(effect.name + " is no buff area.");
    const RoleInfo& caster = *parent->roleInfo;
    // With HurtRateAdd 50 and attack 200 this is 100; a DebuffAdd of 120 then makes hpAdd 120.
    const float strength = parent->CurrentSkill().HurtRateAdd * caster.attckNum / 100;
    buffarea->hpAdd = ToInt(static_cast<float>(caster.DebuffAdd) * strength / 100);
    buffarea->parent = parent;
}
