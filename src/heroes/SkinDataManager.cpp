/*
 * Turns a skin id into the fraction it adds to its hero's stats. The form's row gives the rarity,
 * rarity and level pick a row of the skin level table, and that row's value plus a flat bonus for
 * the rarity make the sum. An unknown skin has rarity and level 0, and a missing level row counts
 * as 0. Wear stands apart: it changes the form, then brings the remembered power and the team in
 * line.
 */
#include "heroes/SkinDataManager.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkinLevelData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(SkinDataManager, SingleMono<SkinDataManager>) {
    FIELD(ordinary);
    FIELD(excellence);
    FIELD(epic);
    FIELD(legend);
}

// Rounds by way of text: 0.25512 comes back as 0.255.
static float ThreeDecimals(float value) {
    ParseFloat(FixedText(value, 3), value);
    return value;
}

int SkinDataManager::getSkinRarity(int skinID) {
    auto skin = RoleDataManager::Instance()->FindRoleNotClone(skinID);
    return skin ? skin->SkinRarity : 0;
}

int SkinDataManager::getSkinLevel(int skinID) {
    auto skin = RoleDataManager::Instance()->FindLevelSkin(skinID);
    return skin ? skin->SkinLevel : 0;
}

Shared<SkinLevelData> SkinDataManager::FindSkin(int skinID, int skinLevel) {
    int rarity = getSkinRarity(skinID);
    for (auto& row : DataManager::Instance()->SkinLevel)
        if (row->Rarity == rarity && row->LV == skinLevel) return row;
    MDebug::LogError("返回为空");
    return nullptr;
}

float SkinDataManager::getSkinValue(int skinID, int skinLevel) {
    auto row = FindSkin(skinID, skinLevel);
    // The table holds ten-thousandths: 1550 gives 0.155, and with the 0.1 of rarity 3 the whole
    // bonus is 0.255.
    return row ? ThreeDecimals(static_cast<float>(row->Value) / 10000) : 0;
}

float SkinDataManager::getSkinRarityValue(int skinID) {
    switch (getSkinRarity(skinID)) {
        case 2:
            return excellence;
        case 3:
            return epic;
        case 4:
            return legend;
        // Rarity 1 lands here, and so does the 0 of an unknown skin.
        default:
            return ordinary;
    }
}

float SkinDataManager::getSkinFullAttributeBonusWithLevel(int skinID, int level) {
    return ThreeDecimals(getSkinValue(skinID, level) + getSkinRarityValue(skinID));
}
float SkinDataManager::getSkinFulllAttributeBonus(int skinID) {
    return getSkinFullAttributeBonusWithLevel(skinID, getSkinLevel(skinID));
}

Shared<HeroData> SkinDataManager::Wear(Shared<HeroData> hero, int place) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    RoleDataManager::Instance()->ChangeSkin(hero, place);
    auto dressed = RoleDataManager::Instance()->FindRoleInRolelist(hero->BaseID());
    hero->SetLastPower();
    // The team is searched for the record passed in, but its slot receives the one fetched after
    // the change. A hero outside the team gives a negative index and leaves the team alone.
    if (int slot = game->ToPlayRole.IndexOf(hero); slot >= 0) game->ChangeToPlayList(slot, dressed, false);
    return dressed;
}
