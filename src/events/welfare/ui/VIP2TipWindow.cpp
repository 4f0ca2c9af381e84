#include "events/welfare/ui/VIP2TipWindow.h"

FIELDS(VIP2TipWindow, BasePanel<VIP2TipWindow>) {
    OPERATION(BtnOfGet);
    OPERATION(BtnOfToVIP);
    OPERATION(BtnOfExit);
}

void VIP2TipWindow::BtnOfGet() {
    HidePanelSelf();
    action();
}

void VIP2TipWindow::BtnOfToVIP() {
    HidePanelSelf();
    ShowPanel(PanelName::VipPrivilegeShow_Window);
}
