/*
 * Flies a dart that homes on its shooter's target and bounces between nearby foes, and lets a
 * blade hurt what it touches. The dart gathers its candidates in the first frame of a use, then
 * each hit asks GetTarget for the next victim until the hits are used up or no victim is left. The
 * blade takes no shooter from outside: it finds its caster through role.
 */
#include "battle/skills/projectiles/KesTorDart.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "engine/physics/Collider.h"

using namespace Casters;

void KesTorDart::OnFrame() {
    constexpr float kHitDistance = 3, kTurnRate = 300;
    if (!archer) return Owner().SetOn(false);
    Fly(speed);
    if (!isInit) Gather();
    // The count rises after a hit, so with DartCount 3 the dart strikes at counts 0, 1 and 2 and
    // ends at 3.
    if (!target || !target->IsActive() || atkCount >= DartCount) return Owner().SetOn(false);
    Vec3 offset = target->Position() - Owner().Position();
    // Height is left out of both the turn and the hit distance.
    offset.y = 0;
    if (Length(offset) > kHitDistance) return TurnTowards(offset, kTurnRate * Time::Delta());
    ShakeFor(archer);
    Hit(*target);
    GetTarget();
}

void KesTorDart::Gather() {
    isInit = true;
    atkCount = 0;
    enemys.clear();
    target = TargetOf(*archer);
    const Ref<Player> controlled = PlayerManager::curPlayer;
    // Without a controlled hero the list stays empty, and the dart ends after hitting its first
    // target.
    if (!controlled) return;
    if (!IsHero(*archer)) {
        // A single candidate means that an enemy's dart doesn't bounce.
        enemys.push_back(controlled);
    } else if (target) {
        enemys = FoesNear(true, target->Position(), controlled->CurrentSkill().damageR);
        std::erase_if(enemys, [](const Ref<RoleBase>& enemy) { return !enemy->IsActive(); });
    }
}

void KesTorDart::GetTarget() {
    if (enemys.Count() < 2 || !target) {
        target = nullptr;
        return;
    }
    // A thing that is no enemy comes back as an empty entry, at which the dart stops.
    const Ref<RoleBase> last = target->Owner().Tag() == BattleTag::Nonliving ? nullptr : target;
    // The last victim leaves the list for the draw and returns afterwards, so it can be hit again
    // later. Two foes are thus hit in turn: first, second, first.
    enemys.Remove(target);
    target = AnyOf(enemys);
    enemys.push_back(last);
    atkCount++;
}

void KesTorDartWeapon::OnShown() {
    if (!BattleRuns()) return;
    hurtEffect = role->skills[skill]->HurtEffect;
    // Starts from defaults so that no knock-back or reaction is left from an earlier use. The
    // damage is read when the blade appears and stays the same until it is shown again.
    attackParams = AttackParam();
    attackParams.damage = role->Owner().Get<RoleBase>()->CurrentSkill().damage;
}

void KesTorDartWeapon::OnTriggerEnter(Collider& other) {
    if (other.Owner().Tag() != (role->IsHero() ? BattleTag::Enemy : BattleTag::Player)) return;
    const Ref<RoleBase> caster = role->Owner().Get<RoleBase>();
    ShakeFor(caster);
    if (Ref<RoleBase> victim = other.Owner().Get<RoleBase>())
        Strike(*victim, attackParams, caster, hurtEffect);
}

FIELDS(KesTorDart, ArcherBullet) { FIELD(DartCount); }
FIELDS(KesTorDartWeapon, ArcherBullet) {
    FIELD(role);
    FIELD(skill);
}
