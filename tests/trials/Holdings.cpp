/*
 * Sums up the player's goods as numbers by name, turns them into a line and back, and subtracts
 * one such sum from another. A count of zero and a missing name mean the same throughout, which is
 * why Holdings and Change both drop zeros.
 */
#include "trials/Holdings.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"

std::string ItemKey(int item) { return "item " + NumberText(item); }

Counts Holdings() {
    Counts all;
    // The currencies are assigned first and the bags added after, so that the assignment cannot
    // wipe out an amount from a bag.
    for (AllItems money : {AllItems::Diamond, AllItems::Gold, AllItems::Plasma, AllItems::HonorCurrency})
        all[ItemKey(IdOf(money))] = ItemsManager::GetItems(money);
    for (auto* bag : {&ItemDataManager::Instance()->PropList, &ItemDataManager::Instance()->DebrisList})
        for (auto& item : *bag)
            if (item->ItemID != IdOf(AllItems::LuckPoints)) all[ItemKey(item->ItemID)] += item->Amount;
    for (auto& hero : RoleDataManager::Instance()->RoleList) {
        if (!hero->isOwn) continue;
        const std::string name = "hero " + NumberText(hero->BaseID());
        all[name] = hero->Level;
        all[name + " stars"] = hero->Quality;
        all[name + " exp"] = hero->RoleExp;
    }
    // Gear is only counted here, so a piece that changes its level but stays in the list makes no
    // difference.
    all["equipment"] = EquipmentDataManager::Instance()->EquipmentList.Count();
    all["zecters"] = ZecterDataManager::Instance()->ZecterList.Count();
    all["runes"] = RuneDataManager::Instance()->RuneList.Count();
    all["cards"] = CardDataManager::Instance()->CardList.Count();
    all["gems"] = PowerGemDataManager::Instance()->SkinPowerGemList.Count();
    all["gifts"] = GiftDataManager::Instance()->GiftList.Count();
    const PlayerData& player = PlayerDataManager::Instance()->Player;
    all["stage"] = player.Scene;
    all["level"] = player.Level;
    all["exp"] = player.Exp;
    std::erase_if(all, [](auto& entry) { return entry.second == 0; });
    return all;
}

// Gives "item 1=350,level=12,". Names must hold neither "=" nor ",", or FromLine would divide them
// wrongly.
std::string ToLine(const Counts& counts) {
    std::string line;
    for (auto& [name, count] : counts) line += name + "=" + std::to_string(count) + ",";
    return line;
}

Counts FromLine(const std::string& line) {
    Counts counts;
    for (const std::string& entry : Split(line, ','))
        if (size_t at = entry.find('='); at != entry.npos)
            ParseInt64(entry.substr(at + 1), counts[entry.substr(0, at)]);
    return counts;
}

Counts Change(const Counts& before, const Counts& after) {
    Counts change = after;
    // A name missing from `after` starts at 0 and turns negative: {a 5, b 2} before and {a 5, c 3}
    // after give {b -2, c 3}.
    for (auto& [name, count] : before) change[name] -= count;
    std::erase_if(change, [](auto& entry) { return entry.second == 0; });
    return change;
}
