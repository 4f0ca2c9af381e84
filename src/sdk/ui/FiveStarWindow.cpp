/*
 * Passes two buttons on to the SDK; neither handler hides the window itself, as BtnOfExit does.
 */
#include "sdk/ui/FiveStarWindow.h"

#include "sdk/ZRVSDK.h"

FIELDS(FiveStarWindow, BasePanel<FiveStarWindow>) {
    OPERATION(BtnOfAdvice);
    OPERATION(BtnOfGotoGP);
    OPERATION(BtnOfExit);
}

void FiveStarWindow::BtnOfAdvice() { ZRVSDK::showComplaintDialog(); }
void FiveStarWindow::BtnOfGotoGP() { ZRVSDK::jumpToGP(); }
