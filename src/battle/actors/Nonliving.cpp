/*
 * Steers a summoned actor toward the first enemy in the level's list and draws a line to it. On
 * arrival it gives the enemies a stacking buff taken from its Wind and then dies; if damage brings
 * its health to 0 before that, it dies without giving anything. Between OnShown() and OnHidden()
 * it is listed in the level's Nonlivings.
 */
#include "battle/actors/Nonliving.h"

#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/projectiles/Wind.h"
#include "battle/stage/ResourcePool.h"
#include "engine/render/Renderers.h"

FIELDS(Nonliving, RoleBase) { FIELD_OPTIONAL(startPoint); }

void Nonliving::OnShown() {
    FindParts();
    // Cleared on each showing, because Die() only switches the object off and a dead one ignores
    // attacks.
    isDead = false;
    if (LevelManger::Instance) Battle::Level().Nonlivings.push_back(this);
}

void Nonliving::OnFirstFrame() {
    Trail = Owner().GetBelow<LineRenderer>();
    wind = Owner().Get<Wind>();
}

void Nonliving::OnHidden() {
    if (LevelManger::Instance) Battle::Level().Nonlivings.Remove(this);
}

void Nonliving::OnFrame() {
    constexpr float kTouch = 3;
    const List<Ref<Enemy>>& enemies = Battle::Level().LevelEnemys;
    if (!Battle::IsRunning() || enemies.empty()) return;
    const Enemy& goal = *enemies[0];
    if (Ref<Object> body = goal.roleInfo->bodyCenter; Trail && body)
        Trail->points = {wind && wind->centerPt ? wind->centerPt->Position() : Position(), body->Position()};
    Owner().SetPosition(Position() +
                        Normalized(goal.Position() - Position()) * (roleInfo->walkSpeed * Time::Delta()));
    // Within 3 units counts as arrival. The buff comes before Die(), which switches this object
    // off.
    if (DistanceTo(goal) >= kTouch) return;
    StrengthenEnemies();
    Die();
}

void Nonliving::StrengthenEnemies() {
    constexpr int kMostStacks = 100;
    if (!wind || ToInt(static_cast<float>(wind->BuffTarget)) != BuffReceiver::Self) return;
    for (const Ref<Enemy>& enemy : Battle::Level().LevelEnemys)
        HitRules::GiveStack(*enemy, wind->BuffID, wind->Bufflife, wind->damage, kMostStacks);
}

void Nonliving::ReceiveAttack(float damage) {
    // A hit after death must not call Die() again and spawn a second effect.
    if (isDead) return;
    roleInfo->CurHp -= damage;
    ShowAmount(damage, NumberKind::Hit);
    if (roleInfo->CurHp <= 0) Die();
}

void Nonliving::Die() {
    isDead = true;
    if (Ref<Object> effect = roleInfo->dead.deadEffect.Get())
        ResourcePool::Instance()->Spawn(effect, Position(), Quat{});
    Owner().SetOn(false);
}
