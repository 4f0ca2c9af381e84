#pragma once
#include "shell/base/Prelude.h"

class RoleBase;
class RoleInfo;

/// On a trigger volume of a skill, below its caster, hero or enemy. While it is on, the caster passes through
/// others and every opponent that enters is hit with the running skill.
class PlayerSkillTrgDamage : public Component {
public:
    Ref<RoleInfo> box;     ///< the caster's
    Ref<RoleBase> role;    ///< the caster
    bool isShark = false;  ///< the camera shakes at each enemy that the player's hero strikes
    float duration = 0;    ///< seconds
    Vec3 sharkVec;
    int sharkcout = 0;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnTriggerEnter(Collider& other) override;
};
