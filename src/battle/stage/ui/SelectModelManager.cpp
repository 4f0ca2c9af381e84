#include "battle/stage/ui/SelectModelManager.h"

#include "battle/stage/ui/FightingPanelManager.h"
#include "save/MPlayerPrefs.h"

FIELDS(SelectModelManager, BasePanel<SelectModelManager>) { OPERATION(BtnOfChangeControl); }

void SelectModelManager::_OnEnable() { Time::SetScale(0); }

void SelectModelManager::_OnDisable() {
    Time::SetScale(1);
    MPlayerPrefs::SetInt("SelectModel", 1);
}

void SelectModelManager::BtnOfChangeControl(bool beClick) {
    if (Ref<FightingPanelManager> hud = FightingPanelManager::Instance()) hud->BtnOfChangeControl(beClick);
    HidePanelSelf();
}
