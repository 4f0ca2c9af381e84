// Hits on heroes that come from nobody: from traps and summons. They are physical and cost their raw damage,
// or out of a red mark what any marked blow does.
#pragma once
#include "battle/actors/Player.h"

namespace Hazard {

inline bool IsNear(const Player& hero, const Object& hazard, float radius) {
    return hero.IsActive() && Distance(hero.Position(), hazard.Position()) < radius;
}

inline void Hurt(Player& hero, HurtType hurt, float damage, Vec3 push = {}, bool marked = false) {
    AttackParam hit{push, hurt, damage, AttackType::Phys, false};
    hit.marked = marked;
    hero.ReceiveAttack(hit, nullptr, {}, {}, nullptr);
}

/// With a push away from `origin`.
inline void Throw(Player& hero, Vec3 origin, float force, HurtType hurt, float damage, bool marked = false) {
    Hurt(hero, hurt, damage, Normalized(hero.Position() - origin) * force, marked);
}

}  // namespace Hazard
