#include "shell/ui/PanelToCome.h"

#include "hub/UIGameManager.h"
#include "hub/ui/MainPanelManager.h"

FIELDS(PanelToCome, PanelBase) {
    FIELD_OPTIONAL(Go);
    OPERATION(GoOn);
    OPERATION(BackToHub);
}

static constexpr const char* kFirstCG = "FirstCG";

void PanelToCome::_Awake() {
    if (CurrentPanelName == PanelName::SelectDefaultRole)
        NotNeedReturn = true;  // there is no way round the choice
    bool tutorial = UIGameManager::gameType == GameType::Tutorial;
    if (CurrentPanelName == PanelName::FightPanel && tutorial) MainPanelManager::SetTutorial(kFirstCG, 1);
}

void PanelToCome::_OnEnable() {
    bool first = CurrentPanelName == PanelName::SelectDefaultRole;
    if (first || function.LayoutCount() > 0) UIGameManager::Instance()->SetCover_MainMask(false);
    if (Go) Go->SetOn(first || CurrentPanelName == PanelName::FightPanel);
}

void PanelToCome::GoOn() {
    if (CurrentPanelName == PanelName::FightPanel)
        return UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null);
    MainPanelManager::SetTutorial(kFirstCG, 2);
    ShowPanel(PanelName::MainPanel, true);
}

void PanelToCome::BackToHub() { UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null); }
