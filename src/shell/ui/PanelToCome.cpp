#include "shell/ui/PanelToCome.h"

#include "hub/UIGameManager.h"

FIELDS(PanelToCome, PanelBase) { OPERATION(BackToHub); }

/// Those with a scene of their own come up behind the loading cover.
void PanelToCome::_OnEnable() {
    if (function.LayoutCount() > 0) UIGameManager::Instance()->SetCover_MainMask(false);
}

void PanelToCome::BackToHub() { UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null); }
