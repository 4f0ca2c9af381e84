#pragma once
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

struct PlainClaim {
    Callback<> action;  ///< takes the plain reward
};

/// VIP2Tip_Window: tells that VIP 2 would double the reward that is being claimed.
class VIP2TipWindow : public BasePanel<VIP2TipWindow, About<PlainClaim>> {
public:
    static void OnShow(Callback<> claim) { OpenAbout(PanelName::VIP2Tip_Window, {std::move(claim)}); }

    void BtnOfGet();
    void BtnOfToVIP();
    void BtnOfExit() { HidePanelSelf(); }
};
