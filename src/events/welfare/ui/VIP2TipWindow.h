#pragma once
#include "shell/ui/BasePanel.h"

/// VIP2Tip_Window: tells that VIP 2 would double the reward that is being claimed.
class VIP2TipWindow : public BasePanel<VIP2TipWindow> {
public:
    /// `claim` takes the plain reward.
    static void OnShow(Callback<> claim) { action = std::move(claim); }

    void BtnOfGet();
    void BtnOfToVIP();
    void BtnOfExit() { HidePanelSelf(); }

private:
    inline static Callback<> action;
};
