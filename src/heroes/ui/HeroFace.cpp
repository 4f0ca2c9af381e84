/*
 * Fills the widgets that the owner has supplied from one hero, or hides them and clears the stars
 * if there is none.
 */
#include "heroes/ui/HeroFace.h"

#include "heroes/ui/HeroViews.h"
#include "shell/UIGameManager.h"
#include "shell/ui/BasePanel.h"

void HeroFace::Show(const Shared<HeroData>& hero) const {
    for (Ref<Component> widget : List<Ref<Component>>{icon, race, attackType, level})
        if (widget) HeroViews::Show(widget, hero != nullptr);
    // Done before the early return, so that an emptied slot does not keep the stars of its last
    // hero.
    if (stars) PanelBase::SetShowStar(stars, hero ? hero->Quality : 0);
    if (!hero) return;
    icon->SetSprite(UIGameManager::RoleIcon[hero->RoleIcon]);
    if (race) race->SetSprite(UIGameManager::Instance()->Races[hero->Species]);
    if (attackType) attackType->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
    if (level) level->SetText(HeroViews::LevelText(hero->Level));
}
