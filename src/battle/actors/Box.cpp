/*
 * Lets a box take a set number of hits, flash at those it survives, then break and leave its loot.
 * The first frame gathers the shapes to flash, enters the box in the level's list and, given a
 * table row, replaces dropId and radio. ReceiveAttack counts down cout and hands over to Break,
 * which takes the box out of that list and out of the hero's Target before Drop chooses the loot.
 */
#include "battle/actors/Box.h"

#include "battle/actors/Battle.h"
#include "battle/actors/HitRules.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/stage/Item.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Animator.h"
#include "engine/render/Renderers.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"

FIELDS(Box, RoleBase) {
    FIELD(cout);
    FIELD(mesh);
    FIELD(normal);
    FIELD(boxId);
    FIELD(dropId);
    FIELD(radio);
    FIELD(effect);
    FIELD_OPTIONAL(gloweffect);
    FIELD(deadEffect);
    FIELD_OPTIONAL(efectPoint);
}

namespace {

constexpr float kFlashSeconds = 0.12f, kBreakSeconds = 1;
constexpr int kCoins = 6;

/// A pick-up sets off the way it faces.
Quat AnyFacing() {
    constexpr int kSpread = 4;
    const float x = static_cast<float>(Random::RangeInclusive(-kSpread, kSpread));
    const float z = static_cast<float>(Random::RangeInclusive(-kSpread, kSpread));
    return Quat::Look({x, 0, z});
}

}  // namespace

void Box::OnFirstFrame() {
    FindParts();
    roleInfo->roleType = EnumRoleType::Box;
    anima = animator;
    if (mesh.empty()) {
        CollectRenderers();
        mesh = ski;
    }
    Battle::Level().boxs.push_back(this);
    if (boxId < 1) return;
    radio = MapDataManager::getSceneBoxDroprate(UIGameManager::CurrentLevel, World::SceneName(), boxId);
    dropId = MapDataManager::getSceneBox(UIGameManager::CurrentLevel, World::SceneName(), boxId);
}

// With cout at 2, the first hit leaves 1 and flashes, the second leaves 0 and breaks the box.
void Box::ReceiveAttack(float) {
    if (isDead || Battle::State() == GameState::Win) return;  // what falls out then is booked no more
    if (--cout > 0)
        StartRoutine(hitflash());
    else
        Break();
}

Routine Box::hitflash() {
    for (const Ref<Renderer>& shape : mesh) shape->SetMaterial(roleInfo->flashMaterial);
    co_await Seconds(kFlashSeconds);
    for (const Ref<Renderer>& shape : mesh) shape->SetMaterial(normal);
}

void Box::Break() {
    // Set first, because the object stays for kBreakSeconds more and hits in that time must not
    // drop loot again.
    isDead = true;
    Battle::Level().boxs.Remove(this);
    if (anima) anima->Play("Boom");
    if (gloweffect) gloweffect->SetOn(false);
    if (!deadEffect.empty()) ResourcePool::Instance()->Spawn(deadEffect, Position(), Quat{});
    if (Ref<Player> hero = PlayerManager::curPlayer; hero && hero->Target == this) hero->Target = nullptr;
    Drop();
    Owner().DestroyAfter(kBreakSeconds);
}

// A box with an item whose roll fails falls through to the coins: its dropId is above 0, so the
// cup's branch does not take it.
void Box::Drop() {
    if (boxId >= 1 && dropId > 0 && HitRules::RollPercent(static_cast<float>(radio))) {
        Ref<Object> pickup = effect.Make(Position());
        if (Ref<Item> item = pickup ? pickup->Get<Item>() : nullptr) {
            item->type = DropItemType::Box;
            item->dropid = dropId;
        }
    } else if (boxId >= 1 && dropId < 0) {
        TemplateRef("cup").Make(Position(), AnyFacing());
    } else if (Ref<Object> coin = ResourcePool::LoadEffect("Coin")) {
        for (int i = 0; i < kCoins; i++) ResourcePool::Instance()->Spawn(coin, Position(), AnyFacing());
    }
}
