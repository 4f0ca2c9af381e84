/*
 * Keeps a weapon object switched on for a countdown that starts at each showing; running out of
 * time, or SkillExcute, switches it off.
 */
#include "battle/skills/objects/BaseSkill.h"

#include "battle/actors/RoleBase.h"

void DraVikWeapon::SkillExcute() {
    isAct = false;
    Owner().SetOn(false);
    BaseSkill::SkillExcute();
}

void DraVikWeapon::OnShown() {
    isAct = true;
    Rest();
}

void DraVikWeapon::OnFrame() {
    if (!isAct) return;
    if (tempTime > 0)
        tempTime -= Time::Delta();
    else
        Owner().SetOn(false);
}

void DravikweaponContrl::OnShown() {
    // Needed for a weapon that is already out, whose own OnShown does not run again.
    weapon->Rest();
    if (!parent) parent = Owner().GetAbove<RoleBase>();
    parent->baseskills.push_back(weapon);
}

FIELDS(BaseSkill) {}
FIELDS(DraVikWeapon, BaseSkill) { FIELD(TimeLength); }
FIELDS(DravikweaponContrl) { FIELD(weapon); }
