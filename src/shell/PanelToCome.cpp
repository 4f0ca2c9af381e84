#include "shell/PanelToCome.h"

#include "hub/UIGameManager.h"

FIELDS(PanelToCome, PanelBase) {}

void PanelToCome::_OnEnable() {
    // The first panels after the title take the cover off the screen.
    if (CurrentPanelName == PanelName::SelectDefaultRole) UIGameManager::Instance()->SetCover_MainMask(false);
}
