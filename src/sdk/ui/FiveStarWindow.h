// Asks for a rating in the store. The main panel opens it at most once per install.
#pragma once
#include "shell/ui/BasePanel.h"

class FiveStarWindow : public BasePanel<FiveStarWindow> {
public:
    void BtnOfAdvice();
    void BtnOfGotoGP();
    void BtnOfExit() { HidePanelSelf(); }
};
