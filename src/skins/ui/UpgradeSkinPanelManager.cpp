#include "skins/ui/UpgradeSkinPanelManager.h"

void UpgradeSkinPanelManager::OnShow(int, Callback<>) { UNBUILT("UpgradeSkinPanelManager.OnShow"); }
