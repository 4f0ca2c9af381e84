/*
 * Draws the ties between the current hero and its partners, with their prices and the stats they
 * add, and opens the next one. UpdateTiesUI counts the open ties once and gives that number to
 * each TiesRoleUI, which finds its own state by comparing its place with it. Opening is bought
 * here through HeroGrowth, while a higher level is left to another window.
 */
#include "heropanels/ui/tabs/TiesUI.h"

#include "heroes/RoleDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "heroes/rows/TiesPlues.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/growth/TiesUpgrade_Window.h"
#include "items/ui/Cost.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"

FIELDS(TiesRoleUI, Component) {
    FIELD(unLock);
    FIELD(canUnLock);
    FIELD(locked);
    FIELD(btnOpenTies);
    FIELD(btnOpenMask);
    FIELD(tiesLevel);
    FIELD(tiesName);
    FIELD(attribute1);
    FIELD(attribute2);
    FIELD(condition);
    FIELD(lender);
    FIELD(headIcon);
    FIELD(consumeNum);
}
FIELDS(TiesUI, Component) {
    FIELD(roleUI);
    FIELD(lightBox);
    FIELD(lifeValue);
    FIELD(attackValue);
    FIELD(mdValue);
    FIELD(pdValue);
    FIELD(critValue);
    FIELD(dodgeValue);
    OPERATION(BtnOfOpenLock);
    OPERATION(BtnOfUpgradeLock);
}

// The part is the tie's place and indexes the partner, condition, bonus, level and name alike, so
// all these lists must run in the same order.
void TiesRoleUI::Show(const Shared<HeroData>& hero, int part, int open) {
    Ref<TiesDataManager> ties = TiesDataManager::Instance();
    auto currentTiesInfo = ties->GetTiesInfo(hero->BaseID());
    auto currentCondition = ties->GetTiesCondition(hero)[part];
    auto currentTiesPlus = ties->GetTiesPlues(hero)[part];
    int partner = currentTiesInfo->TiesID[part];
    auto partnerHero = RoleDataManager::Instance()->FindRoleInRolelist(partner);
    // Compares the partner's stars, not those of the hero shown. The mask and the grey head both
    // follow from it.
    bool lacksStars = partnerHero->Quality < currentCondition->Condition;

    // Exactly one of the three is on. With 2 open, parts 0 and 1 are unlocked, part 2 can be
    // opened, and part 3 onwards is locked.
    unLock->SetOn(part < open);
    canUnLock->SetOn(part == open);
    locked->SetOn(part > open);
    btnOpenMask->SetOn(lacksStars);
    btnOpenTies->SetOn(hero->tiesLevel[part] < TiesDataManager::kTopLevel);
    tiesLevel->text = "level." + std::to_string(hero->tiesLevel[part]);
    headIcon->sprite = UIGameManager::GetSprite(partner, true);
    headIcon->effect = lacksStars ? "grey" : "";
    // All tie names of a hero sit in one string, split at commas, so it needs a name for every
    // part and no comma inside one.
    tiesName->text = List<std::string>(Split(currentTiesInfo->TiesName, ','))[part];
    lender->text = partnerHero->RoleName + "’s";
    attribute1->text = std::to_string(currentTiesPlus->Plues1) + "%";
    attribute2->text = std::to_string(currentTiesPlus->Plues2) + "%";
    condition->text =
        "Own " + std::to_string(currentCondition->Condition) + " star " + UIGameManager::GetItmeName(partner);
    auto price = [](Ref<Label> label, AllItems item, int count) {
        label->text = std::to_string(count);
        PriceMark::Set(label, item, count);
    };
    price(consumeNum[0], AllItems::Plasma, currentCondition->Price);
    price(consumeNum[1], AllItems::TieCore, currentCondition->TiesStone);
    // The same two amounts as on the labels above; a change to one pair must be made in the other.
    Cost::Promise(btnOpenTies, {{AllItems::Plasma, currentCondition->Price, 1},
                                {AllItems::TieCore, currentCondition->TiesStone, 1}});
}

void TiesUI::UpdateTiesUI() {
    auto hero = HerosPanelManager::role;
    int open = TiesDataManager::OpenTies(*hero);
    // The light fills by the share of open ties: 3 of 6 fill half.
    lightBox->fillAmount = HeroViews::Share(open, roleUI.Count());
    for (int part = 0; part < roleUI.Count(); part++) roleUI[part]->Show(hero, part, open);

    FightAttribute sum = TiesDataManager::Instance()->GetFightAttribute(hero);
    using HeroViews::RoundedText;
    lifeValue->text = RoundedText(sum.HP);
    attackValue->text = RoundedText(sum.Attack);
    mdValue->text = RoundedText(sum.MagicDefense);
    pdValue->text = RoundedText(sum.PhysicsDefense);
    critValue->text = RoundedText(sum.CritChance);
    dodgeValue->text = RoundedText(sum.Dodge);
}

void TiesUI::BtnOfOpenLock(int part) {
    auto hero = HerosPanelManager::role;
    // The power is shown only when the purchase went through; otherwise nothing happens here.
    if (HeroGrowth::BuyTie(hero, part)) UIGameManager::ShowPower(hero);
}

void TiesUI::BtnOfUpgradeLock(int part) {
    // The window gets its hero and part first, because ShowPanel is told only the name.
    TiesUpgrade_Window::OnShow(HerosPanelManager::role, part);
    HerosPanelManager::Instance()->ShowPanel(PanelName::TiesUpgrade_Window);
}
