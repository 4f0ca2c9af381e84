// What the player pays for equipment to grow, and the growth.
#include "equipment/EquipmentDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"

using Piece = EquipmentDataManager::Piece;

namespace {

constexpr int kCompoundInTheLog = 100007;

/// Whether each of them lies in the bag, and none is counted twice.
bool AllIn(List<Piece> bag, const List<Piece>& pieces) {
    // `bag` is a copy, so removing from it leaves the real one alone, and a piece listed twice
    // isn't found the second time.
    return std::ranges::all_of(pieces, [&](const Piece& piece) { return bag.Remove(piece); });
}

}  // namespace

// None means that no attempt took place; false means that it was paid for and failed, and the
// price isn't given back.
std::optional<bool> EquipmentDataManager::BuyLevelUp(const Piece& equ, Callback<> unpaid) {
    if (!equ || equ->Level >= equ->MaxLevel()) return {};
    // The two lists are paired by index, with gold first. From level 30 on there are no materials,
    // and gold is the whole price.
    List<int> items{IdOf(AllItems::Gold)}, counts{getLevelUpGold(equ)};
    const List<int> materials = getLevelUpMaterial(equ);
    for (int i = 0; i < materials.Count(); i++) {
        items.push_back(materialIDArray[i]);
        counts.push_back(materials[i]);
    }
    if (!ItemsManager::UseItems(items, counts, {}, std::move(unpaid), LPayReason::UpgradeItem, equ->ID,
                                equ->Level, true))
        return {};
    return TryLevelUp(equ);
}

void EquipmentDataManager::BuyLevelUpOneKey(const Piece& equ, Callback<> then) {
    const int price = getCostDiamond(equ);
    // The level is checked as well, because above level 29 getCostDiamond names a price even for a
    // piece at its maximum.
    if (price < 1 || equ->Level >= equ->MaxLevel()) return;
    Deal upgrade;
    upgrade.price = {{AllItems::Diamond, price, 0}};
    // The lambda holds its own share of the piece, which keeps it alive until the deal runs.
    upgrade.effect = [equ] { Instance()->EquipmentLevelUpOneKey(equ); };
    upgrade.reason = LPayReason::UpgradeItem;
    upgrade.purpose = equ->ID;
    upgrade.level = equ->Level;
    Deals::Buy(upgrade, std::move(then));
}

Piece EquipmentDataManager::BuyCompound() {
    // The slots are checked before the gold is taken, so EquipmentCompound doesn't turn them down
    // after payment.
    if (!AllIn(EquipmentList, EquipmentCompoundList) ||
        !ItemsManager::UseItem(AllItems::Gold, kCompoundGold, {}, {}, LPayReason::BuyItem, kCompoundInTheLog,
                               1, true))
        return nullptr;
    return EquipmentCompound();
}

Piece EquipmentDataManager::BuyBreak(const Piece& mainEquip, const List<Piece>& materials,
                                     const Role& wearer) {
    // A worn main piece is looked for in the hero's slots, but the materials must come from the
    // bag. Payment is the last condition, so a failed check costs nothing.
    const List<Piece>& home = wearer ? wearer->Equipments.Entries() : EquipmentList;
    if (!home.Contains(mainEquip) || mainEquip->Quality != kBreakQuality ||
        materials.Count() != kBreakMaterials || !AllIn(EquipmentList, materials) ||
        !ItemsManager::UseItem(AllItems::Plasma, mainEquip->UpPrice, {}, {}, LPayReason::BuyItem, 0, 1, true))
        return nullptr;
    return BreakEquip(mainEquip, materials, wearer ? &wearer->Equipments.Entries() : nullptr);
}

bool EquipmentDataManager::BuyRemould(const Piece& equ, int changePos) {
    // RemouldAttribute indexes without a check, so the place is verified here, before any diamonds
    // are spent.
    if (!equ || !equ->changeAttributeID.HasIndex(changePos) ||
        !ItemsManager::UseItem(AllItems::Diamond, kRemouldDiamonds, {}, {}, LPayReason::BuyItem, equ->ID,
                               equ->Level, true))
        return false;
    RemouldAttribute(equ, changePos);
    return true;
}
