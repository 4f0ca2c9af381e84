#pragma once
#include "battle/skills/projectiles/ArcherBullet.h"

/// Homes on its shooter's target, then bounces among the enemies that stood near it.
class KesTorDart : public ArcherBullet {
public:
    Ref<RoleBase> target;
    int DartCount = 0;  ///< most hits

    /// Another candidate than the one just hit; none when there are fewer than two.
    void GetTarget();

private:
    void OnShown() override { isInit = false; }
    void OnFrame() override;
    void Gather();
    List<Ref<RoleBase>> enemys;
    bool isInit = false;
    int atkCount = 0;
};

/// The dart as a blade in its caster's template: hurts at every new touch, with the running skill's damage.
class KesTorDartWeapon : public ArcherBullet {
public:
    Ref<RoleInfo> role;
    int skill = 3;  ///< the slot whose hurt effect it shows

private:
    void OnShown() override;
    void OnTriggerEnter(Collider& other) override;
};
