/*
 * Covers a page only in game, once a game manager exists and its state is no longer Loading.
 */
#include "shell/ui/CoversFight.h"

#include "engine/ui/Presses.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

FIELDS(CoversFight, Component) {}

void CoversFight::Note(Object& page) {
    const bool hasBegun = GameManager::Instance && GameManager::Instance->gamestate != GameState::Loading;
    if (UIGameManager::isInGame() && hasBegun) CoverFight(page);
}
