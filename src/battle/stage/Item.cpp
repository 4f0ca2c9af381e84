/*
 * Moves a drop from its throw to the hero's hands. OnFrame lets FallDown and SpeedMove carry it
 * while falldown is set; after that it lies still until the hero is near, then flies to him and is
 * credited. isOver marks drops that CreditInReach has already settled at the end of a battle, so a
 * flight still under way ends without paying twice.
 */
#include "battle/stage/Item.h"

#include "battle/Hud.h"
#include "battle/actors/ConstData.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "engine/physics/Collider.h"

ENUM(DropItemType, Adhp, Coin, Box);

FIELDS(Item, Component) {
    FIELD(type);
    FIELD(dropid);
    FIELD(Gravity);
    FIELD(dumpY);
    FIELD(dumZ);
    FIELD(absorbRadius);
    FIELD(speed);
}

namespace {
constexpr float kReach = 8;        ///< of the hero's hands
constexpr float kBounceLoss = 10;  ///< a slower fall doesn't bounce
constexpr float kHealedPart = 0.3f;
}  // namespace

void Item::OnCreated() { control = Owner().Get<Mover>(); }

void Item::OnShown() {
    // Speeds and flags are set anew on every showing, so an item shown again is thrown like a new
    // one.
    curSpeedY = static_cast<float>(Random::Range(59, 64));
    curSpeedZ = static_cast<float>(Random::Range(12, 16));
    isOnGround = abSorb = isOver = false;
    falldown = true;
}

void Item::OnFrame() {
    // Ground counts only on the way down; otherwise the throw could end in its first frame, while
    // the item still touches the floor.
    isOnGround = curSpeedY < 0 && control->IsGrounded();
    if (falldown) {
        FallDown();
        return SpeedMove();
    }
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero) return;
    Vec3 here = Owner().Position();
    float distance = Distance(here, hero->Owner().Position());
    // Once set, abSorb stays set, so the item keeps following a hero who runs away again.
    if (distance < absorbRadius && !isOver) abSorb = true;
    if (!abSorb) return;
    Owner().SetPosition(here +
                        Normalized(hero->roleInfo->bodyCenter->Position() - here) * (speed * Time::Delta()));
    // The distance is the one from before this frame's step.
    if (distance >= kReach) return;
    Owner().Destroy();
    if (!isOver) Credit();
}

void Item::CreditInReach() {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero) return;
    for (const Ref<Item>& item : World::FindAll<Item>()) {
        item->abSorb |= Distance(item->Owner().Position(), hero->Position()) < item->absorbRadius;
        // Every item is marked, but only those in reach pay. The others can't start a flight any
        // more, as OnFrame refuses it once isOver is set.
        if (!std::exchange(item->isOver, true) && item->abSorb) item->Credit();
    }
}

void Item::FallDown() {
    if (isOnGround) {
        // With dumpY 0.5 a landing at -60 goes up again at -10 + 30 = 20. One at -12 gives -4,
        // which is too slow for another bounce, so the next grounded frame ends the fall.
        if (curSpeedY < -kBounceLoss)
            curSpeedY = -kBounceLoss - curSpeedY * dumpY;
        else
            falldown = false;
        return;
    }
    auto most = static_cast<float>(ConstData::RoleMaxSpeeY);
    float nextSpeedY = Clamp(curSpeedY - Gravity * Time::Delta(), -most, most);
    // The mean of old and new speed keeps the path nearly independent of the frame rate: from 60
    // to 42 in 0.1 seconds it rises 5.1 units.
    const float moveY = Time::Delta() * (nextSpeedY + curSpeedY) / 2;
    control->Move({0, moveY, 0});
    curSpeedY = nextSpeedY;
}

void Item::SpeedMove() {
    float nextSpeedZ = curSpeedZ - dumZ * Time::Delta();
    // The step that would reach zero is left out, so braking never turns into moving backwards.
    if (nextSpeedZ <= 0) return;
    control->Move(Owner().Forward() * (curSpeedZ * Time::Delta()));
    curSpeedZ = nextSpeedZ;
}

void Item::Credit() {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (type == DropItemType::Coin) {
        PlayerManager::coins++;
    } else if (type == DropItemType::Adhp) {
        // Heals 30% of roleInfo->HP; a dead hero gets nothing, though the item is used up.
        if (!hero->isDead) hero->addHp(kHealedPart * hero->roleInfo->HP);
    } else if (dropid > 0) {
        Hud().ShowGetItem(dropid, 0);
        PlayerManager::dropitems.push_back(dropid);
    }
}
