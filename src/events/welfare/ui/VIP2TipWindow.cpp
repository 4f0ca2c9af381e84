/*
 * Closes the tip first, then runs the stored claim or opens the VIP privilege window.
 */
#include "events/welfare/ui/VIP2TipWindow.h"

FIELDS(VIP2TipWindow, PanelBase) {
    OPERATION(BtnOfGet);
    OPERATION(BtnOfToVIP);
    OPERATION(BtnOfExit);
}

void VIP2TipWindow::BtnOfGet() {
    // Copied before the window hides, so the call below doesn't depend on the window's state.
    const Callback<> claim = action;
    HidePanelSelf();
    claim();
}

void VIP2TipWindow::BtnOfToVIP() {
    HidePanelSelf();
    ShowPanel(PanelName::VipPrivilegeShow_Window);
}
