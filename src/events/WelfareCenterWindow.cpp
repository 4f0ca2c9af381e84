/*
 * Answers false for the red dot; the tab is not read.
 */
#include "events/WelfareCenterWindow.h"

void WelfareCenterWindow::OnShow(WELFARE_ENUM tab) { UNBUILT("WelfareCenterWindow.OnShow"); }
bool WelfareCenterWindow::CanShowRedDot() {
    UNBUILT("WelfareCenterWindow.CanShowRedDot");
    return false;
}
