/*
 * Sorts the controlled hero and the enemies near him into nine cells every running frame, then
 * pushes apart those that overlap within a cell. The hero is always in the middle cell, number 4.
 * Actors in different cells are not compared, which saves pair tests.
 */
#include "battle/actors/PhysicsCheck.h"

#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"

FIELDS(PhysicsCheck) {}

namespace {

constexpr float kMiddleBand = 15, kGridReach = 90;  ///< from the hero, along each axis
constexpr int kHeroCell = 4;
constexpr float kShoveSpeed = 25, kStepBackSpeed = 10;

// Gives 0, 1 or 2 for below, within or above the middle band. An enemy at x +20 and z -3 from the
// hero gets bands 2 and 1, so cell 3 * 2 + 1 = 7.
int Band(float offset) { return std::abs(offset) < kMiddleBand ? 1 : offset < 0 ? 0 : 2; }

/// An actor with what the test of a pair needs, read once.
struct Body {
    RoleBase* actor;
    Vec3 place;

    void Push(Vec3 direction, float speed) {
        actor->moveControl->Move(direction * (speed * Time::Delta()));
        // Read back after the move, so that the later pairs of this frame are tested against the
        // new place.
        place = actor->Position();
    }
};

bool IsIdleHero(const RoleBase& actor) {
    Ref<Player> hero = PlayerManager::curPlayer;
    return hero.Get() == &actor && hero->stateType == PlayerStateType::Idle;
}

// Decides who gives way. An actor steered by an enabled agent, or one in motion, shoves a yielding
// neighbour; the second kind spares an idle hero. If the first has no enabled agent and is
// standing, or its neighbour doesn't yield, it steps back itself, more slowly. nochangeState keeps
// an actor from being moved in all these cases.
void Separate(Body& a, Body& b, Vec3 toB) {
    const RoleBase& first = *a.actor;
    const RoleBase& second = *b.actor;
    const bool yields = second.PhysicsMov && !second.roleInfo->neverHurt;
    if (first.autoAgent && first.autoAgent->IsEnabled()) {
        if (yields && !second.nochangeState) b.Push(toB, kShoveSpeed);
    } else if (yields && first.moveControl->Velocity() != Vec3{}) {
        if (!IsIdleHero(second) && !second.nochangeState) b.Push(toB, kShoveSpeed);
    } else if (!first.nochangeState) {
        a.Push(-toB, kStepBackSpeed);
    }
}

void Resolve(const BoxArea& cell) {
    if (cell.roles.Count() < 2) return;
    // Static so that its memory is reused from cell to cell; it is refilled each time.
    static List<Body> bodies;
    bodies.clear();
    for (const Ref<RoleBase>& actor : cell.roles) bodies.push_back({actor.Get(), actor->Position()});
    for (Body& a : bodies)
        for (Body& b : bodies) {
            const Vec3 way{b.place.x - a.place.x, 0, b.place.z - a.place.z};
            const float reach = a.actor->RoomTo(*b.actor);
            // Both orders of a pair are tested, so each actor gets its turn as the first. A square
            // of 0 is an actor against itself or two on the same spot, where there is no direction
            // to push. Height is ignored.
            if (const float square = Dot(way, way); square > 0 && square < reach * reach)
                Separate(a, b, Normalized(way));
        }
}

}  // namespace

void PhysicsCheck::OnFrame() {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!Battle::IsRunning() || !hero || hero->isDead || !hero->IsSetUp()) return;
    for (BoxArea& cell : boxareas) cell.roles.clear();
    boxareas[kHeroCell].roles.push_back(hero);
    const Vec3 centre = hero->Position();
    for (const Ref<Enemy>& enemy : Battle::Level().LevelEnemys) {
        // Push() needs moveControl, so an enemy without one stays out of the cells.
        if (!enemy || !enemy->moveControl) continue;
        const Vec3 offset = enemy->Position() - centre;
        if (std::abs(offset.x) < kGridReach && std::abs(offset.z) < kGridReach)
            boxareas[3 * Band(offset.x) + Band(offset.z)].roles.push_back(enemy);
    }
    for (const BoxArea& cell : boxareas) Resolve(cell);
}
