// The scripted player's skins: the day's free summon, one skin for the team, and levels for what it wears.
#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/SkinLevelData.h"
#include "items/ItemsManager.h"
#include "shell/UIGameManager.h"
#include "whole/Errand.h"
#include "whole/Growth.h"
#include "whole/Hands.h"

using namespace hands;
using growth::Hero;

namespace {

Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }
int Held(AnyItem item) { return ItemsManager::GetItems(item); }

void SummonFragments() {
    if (!Sees("MainPanel/Skins")) return;
    Open("Skins", PanelName::SkinShopPanel);
    Press("SkinShopPanel/TabSummon");
    if (Claim("SkinShopPanel/CallOne")) Played("skin summons");
}

void OpenSkinsOf(const Hero& hero) {
    growth::OpenHero(hero);
    Press("HerosPanel/TabSkins");
}

void BuyAndWear(const Hero& hero, int skin) {
    OpenSkinsOf(hero);
    // The button is named by the skin's place in the hero's own list, so `skin` must come from
    // hero->skins.
    growth::Use({"HerosPanel/Skin" + NumberText(hero->skins.IndexOf(skin)), "HerosPanel/buySkinButton",
                 "GameWindow/Right"});
    growth::Use({"HerosPanel/equipSkinButton"});
    // A worn skin shows as the hero's RoleID, so the team is searched for it; if buying or wearing
    // failed, the gain is 0.
    Gained("skins worn", std::ranges::count(growth::Team(), skin, &HeroData::RoleID));
    ToTown();
}

void BuyOneSkin() {
    for (const Hero& hero : growth::Team())
        for (int skin : hero->skins) {
            // The list also holds the hero's own look, which is not for sale. The count is asked
            // for each skin, so the first one worn ends the buying for all heroes.
            if (skin == hero->BaseID() || TimesPlayed("skins worn") > 0) continue;
            const int price = UIGameManager::GetSkinMoney(Roster()->FindRole(skin));
            // A price of zero or less marks a skin that diamonds do not buy here.
            if (price > 0 && price <= Held(AllItems::Diamond)) BuyAndWear(hero, skin);
        }
}

void RaiseSkin(const Hero& hero) {
    constexpr int kShareOfGold = 8;
    Ref<SkinDataManager> skins = SkinDataManager::Instance();
    const int level = skins->getSkinLevel(hero->RoleID);
    const auto price = skins->FindSkin(hero->RoleID, level + 1);
    // A missing row means there is no next level, and must be tested before the price is read.
    // Gold is held to eight times the price: a level for 500 needs 4000 to spare. Fragments matter
    // only where the row asks for them.
    if (!price || !growth::CanSpare(kShareOfGold * price->Gold) ||
        Held(price->Material) < price->MaterialNum || Held(price->CoreRarity) < price->CoreNum ||
        (price->SkinDebris > 0 && Held(hero->SkinDebris) < price->SkinDebris))
        return;
    OpenSkinsOf(hero);
    growth::Use({"HerosPanel/Skin" + NumberText(hero->skins.IndexOf(hero->RoleID)) + "/UpgradeBtn",
                 "UpgradeSkinPanel_Window/UpgradeBtn"});
    Gained("skin levels", skins->getSkinLevel(hero->RoleID) - level);
    ToTown();
}

void TendSkins() {
    SummonFragments();
    BuyOneSkin();
    // The team is fetched after the purchase, so a skin just put on can be raised the same
    // evening.
    for (const Hero& hero : growth::Team()) RaiseSkin(hero);
}

const Errand kSkins{"skins", Errand::Evening, TendSkins, {"skin summons", "skins worn", "skin levels"}};

}  // namespace
