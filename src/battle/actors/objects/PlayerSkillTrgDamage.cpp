/*
 * Makes a skill strike by touch while its trigger volume is on. Showing it finds the caster above
 * and moves that actor to the passing layer, each entering opponent is then hit, and hiding it
 * puts the caster back on the layer of its side. The caster found at the first showing is kept in
 * box and role, and without them the other two steps do nothing.
 */
#include "battle/actors/objects/PlayerSkillTrgDamage.h"

#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/camera/CameraManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"

FIELDS(PlayerSkillTrgDamage) {
    FIELD(duration);
    FIELD(sharkVec);
    FIELD(sharkcout);
    FIELD(isShark);
}

void PlayerSkillTrgDamage::OnShown() {
    if (!GameManager::Instance || !Battle::IsRunning()) return;
    // The volume must hang below an actor, since the result is used at once.
    box = Owner().GetAbove<RoleInfo>();
    box->Owner().SetLayer(BattleLayer::Passing);
    role = box->Owner().Get<RoleBase>();
    if (role->obstacle) role->obstacle->SetEnabled(false);
}

void PlayerSkillTrgDamage::OnHidden() {
    // A dead enemy stays on the passing layer.
    if (!box || !role || (role->isDead && !box->IsHero())) return;
    box->Owner().SetLayer(box->IsHero() ? BattleLayer::Heroes : BattleLayer::Enemies);
}

void PlayerSkillTrgDamage::OnTriggerEnter(Collider& other) {
    if (!role || !box || other.Owner().Tag() != (box->IsHero() ? BattleTag::Enemy : BattleTag::Player))
        return;
    // The skill is read at the moment of contact, not when the volume is shown, so a hit uses
    // whatever the caster is running then.
    const Skill& skill = role->CurrentSkill();
    if (Ref<RoleBase> victim = other.Owner().Get<RoleBase>())
        victim->ReceiveAttack({{}, skill.hurtType, skill.damage, AttackType::Phys, false}, role,
                              skill.HurtEffect, {}, nullptr);
    if (!isShark || role.Get() != PlayerManager::curPlayer.Get()) return;
    if (Ref<CameraManager> camera = CameraManager::getInstance())
        camera->Shark(duration, sharkVec, sharkcout, false);
}
