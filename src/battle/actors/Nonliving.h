// A summoned thing that drifts to the first enemy and strengthens all enemies, unless the heroes destroy it
// first.
#pragma once
#include "battle/actors/RoleBase.h"

namespace engine {
class LineRenderer;
}
class Wind;

class Nonliving : public RoleBase {
public:
    Ref<LineRenderer> Trail;  ///< to the enemy
    Ref<Object> startPoint;
    Ref<Wind> wind;

    using RoleBase::ReceiveAttack;
    void ReceiveAttack(float damage);
    void Die() override;

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override;
    void StrengthenEnemies();
};
