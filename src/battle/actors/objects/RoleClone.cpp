/*
 * Replaces a skill's earlier clones with a fresh set at each showing. The first showing looks up
 * the caster and fixes the damage factor; later ones reuse both.
 */
#include "battle/actors/objects/RoleClone.h"

#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"

FIELDS(RoleClone) {
    FIELD(role);
    FIELD_OPTIONAL(CloneParent);
    FIELD(point);
}

void RoleClone::OnShown() {
    if (!GameManager::Instance || !Battle::IsRunning()) return;
    if (!parent) {
        if (!CloneParent) CloneParent = Owner().GetAbove<RoleInfo>();
        parent = CloneParent->Owner().GetAbove<RoleBase>();
        // Turns a percentage into a factor: 200 becomes 2.
        damagebase = parent->CurrentSkill().HurtRateAdd / 100;
    }
    if (!cloners.empty()) {
        // The list is emptied before the first clone is destroyed, so the loop runs on its own
        // copy.
        for (const Ref<Object>& clone : std::exchange(cloners, {}))
            if (clone) clone->Destroy();
        PlayerManager::Instance->clones.clear();
    }
    for (const Ref<Object>& place : point) MakeClone(*place);
}

void RoleClone::MakeClone(const Object& place) {
    Ref<Object> copy = role.MakeOff(place.Position(), place.Rotation());
    if (!copy) return;
    RoleInfo& info = *copy->Get<RoleInfo>();
    // Must come before Init, which picks behaviour, tag and layer by this type.
    info.roleType = CloneParent->roleType;
    info.isClone = true;
    copy->SetOn(true);
    info.Init();
    cloners.push_back(copy);

    RoleBase& clone = *copy->Get<RoleBase>();
    clone.roleInfo = &info;
    // Comes after Init, which gives an enemy its own numbers, so that the parent's values are
    // written last.
    clone.CloneProperty(*parent, damagebase);
    clone.setCloneParent(parent);
    if (Ref<Player> hero = copy->Get<Player>()) {
        hero->automatic = true;
        PlayerManager::Instance->clones.push_back(hero);
    }
}
