// The fragments of which heroes are made: what the roster (heroes/RoleDataManager.h) asks the backpack.
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"

using Role = RoleDataManager::Role;

// Null when the player holds no fragment of this hero.
static Shared<ItemData> HeldFragments(const HeroData& hero) {
    return DataManager::FindRow(ItemDataManager::Instance()->DebrisList, &ItemData::ItemID, hero.DebrisID);
}

Shared<ItemData> RoleDataManager::getDebrisOfRole(const Role& role) {
    auto held = HeldFragments(*role);
    // When none is held, this is a fresh copy of the table row that is not in the backpack. For
    // the count use getNumofDebris, which gives 0 then.
    return held ? held : ItemDataManager::Instance()->CreateItem(role->DebrisID);
}

int RoleDataManager::getNumofDebris(const Role& role) {
    auto held = HeldFragments(*role);
    return held ? held->Amount : 0;
}

bool RoleDataManager::HasFragmentsFor(const Role& hero) {
    // An owned hero gets no quality row here and so can't be made a second time.
    auto quality = hero->isOwn ? nullptr : getRoleQualityData(hero);
    return quality && getNumofDebris(hero) >= quality->Need;
}

bool RoleDataManager::CanBeCompound(const Role& role) { return HasFragmentsFor(FindRoleInRolelist(role)); }

void RoleDataManager::RoleCompound(Role role) {
    if (!CanBeCompound(role)) return;
    int need = getRoleQualityData(FindRoleInRolelist(role))->Need;
    // The hero is activated only when the fragments were really taken.
    if (ItemsManager::UseItem(role->DebrisID, need, {}, {}, LPayReason::BuyItem, role->RoleID, 1, true))
        RoleActivation(role, true);
}
