/*
 * Moves gems between the loose list and a skin's slots, which the hero keeps under the skin's
 * index in skins. Fit and Unload check first, change the copy that Fitted returns and the loose
 * list, then call Save, which writes the copy back and stores both sides.
 */
#include "skins/SkinSlots.h"

#include "gear/gems/PowerGemDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "save/SaveDatas.h"
#include "shell/base/Say.h"
#include "skins/rows/SkinRarity.h"

using Gem = SkinSlots::Gem;

static List<Gem>& LooseGems() { return PowerGemDataManager::Instance()->SkinPowerGemList; }

bool SkinSlots::IsOpen(int skin, int slot) {
    // Whole-number division: slot 2 opens at level 2 * PerStar, and one level less still rounds
    // down to 1.
    return slot <= SkinDataManager::Instance()->getSkinLevel(skin) / SkinLevels::PerStar;
}

std::map<int, Gem> SkinSlots::Fitted(int skin) {
    auto hero = RoleDataManager::Instance()->FindRoleInRolelist(skin);
    auto found = hero->SkinEquipmentDic.find(hero->skins.IndexOf(skin));
    return found == hero->SkinEquipmentDic.end() ? std::map<int, Gem>() : found->second;
}

static void Save(int skin, const std::map<int, Gem>& fitted) {
    auto hero = RoleDataManager::Instance()->FindRoleInRolelist(skin);
    const int place = hero->skins.IndexOf(skin);
    // A skin without gems has no entry at all; Fitted reads that as an empty map.
    if (fitted.empty())
        hero->SkinEquipmentDic.erase(place);
    else
        hero->SkinEquipmentDic[place] = fitted;
    SaveDatas::Instance()->SaveRole(hero, true, true);
    SaveDatas::Instance()->SaveSkinPowerGemList();
}

// The first attribute alone decides which slot a gem fits; 0 stands for a gem without attributes.
static int KindOf(const SkinPowerGemData& gem) { return gem.Attribute.empty() ? 0 : gem.Attribute[0].ID; }

bool SkinSlots::Takes(int skin, int slot, const Gem& gem) {
    return gem && KindOf(*gem) == equipmentRoles[slot] && IsOpen(skin, slot) && !Fitted(skin).contains(slot);
}

void SkinSlots::Fit(int skin, int slot, const Gem& gem) {
    static constexpr Array kWrongShape{"", "力量水晶只能安装在三角形插槽之中！",
                                       "防护水晶只能安装在方形插槽之中！",
                                       "异能水晶只能安装在菱形插槽之中！"};
    if (!gem || !LooseGems().Contains(gem) || !IsOpen(skin, slot)) return;
    const int kind = KindOf(*gem);
    if (kind != equipmentRoles[slot]) return Tell(kWrongShape[kWrongShape.HasIndex(kind) ? kind : 0]);
    std::map<int, Gem> fitted = Fitted(skin);
    // try_emplace leaves an occupied slot as it is, so the refusal comes before the gem has left
    // the loose list.
    if (!fitted.try_emplace(slot, gem).second) return Tell("Please remove the equipped gem first");
    LooseGems().Remove(gem);
    Save(skin, fitted);
}

void SkinSlots::Unload(int skin, int slot) {
    std::map<int, Gem> fitted = Fitted(skin);
    if (!IsOpen(skin, slot) || fitted.empty()) return;
    // An empty slot gives an empty node, and nothing has been changed or stored by then.
    auto taken = fitted.extract(slot);
    if (!taken) return Tell("No gems, can't be removed!");
    LooseGems().push_back(taken.mapped());
    Save(skin, fitted);
}
