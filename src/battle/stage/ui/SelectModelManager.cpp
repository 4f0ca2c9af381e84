/*
 * Shows which way of moving is in force, read afresh from PlayerManager::isClickMove on each draw,
 * and hands a change to the fighting HUD before it closes itself.
 */
#include "battle/stage/ui/SelectModelManager.h"

#include "battle/actors/PlayerManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/ui/IdleLook.h"

FIELDS(SelectModelManager, BasePanel<SelectModelManager>) {
    FIELD(Joystick);
    FIELD(Taps);
    OPERATION(BtnOfChangeControl);
}

void SelectModelManager::Draw() {
    for (auto [way, isChosen] :
         {std::pair{Joystick, !PlayerManager::isClickMove}, {Taps, PlayerManager::isClickMove}}) {
        IdleLook::Lead(way, isChosen);
        way->Find("Now")->SetOn(isChosen);
    }
}

// Runs however the panel closes, so the flag is set even when nothing was picked.
void SelectModelManager::_OnDisable() { MPlayerPrefs::SetInt("SelectModel", 1); }

void SelectModelManager::BtnOfChangeControl(bool beClick) {
    if (Ref<FightingPanelManager> hud = FightingPanelManager::Instance()) hud->BtnOfChangeControl(beClick);
    HidePanelSelf();
}
