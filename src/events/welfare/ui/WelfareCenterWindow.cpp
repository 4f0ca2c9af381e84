/*
 * Decides which tabs of the welfare window are offered, which one opens and which show a dot. One
 * table of claim tests, indexed by tab number, feeds both the dots on the tabs and the single dot
 * outside the window. The tab to open comes from a one-time request or else from the tab selected
 * last.
 */
#include "events/welfare/ui/WelfareCenterWindow.h"

#include "events/welfare/ui/DailyGifts.h"
#include "events/welfare/ui/SignIn.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(WelfareCenterWindow, BasePanel<WelfareCenterWindow, TabHost>) { OPERATION(BtnOfSelectGift); }

static constexpr auto ShowSevenSignDot = &SignInSevenDay::CanShowRedpoint,
                      ShowTwentyDaySignDot = &SignInTwentyOneDay::CanShowRedpoint,
                      ShowOnlineDot = &NewOnlineAwardManager::CanShowRedpoint,
                      ShowDayWelfareDot = &DayWelfareManager::CanShowRedpoint;
/// By tab.
static constexpr Array kClaimable{ShowSevenSignDot, ShowTwentyDaySignDot, ShowOnlineDot, ShowDayWelfareDot};

bool WelfareCenterWindow::CheckButtonActive(WELFARE_ENUM gift) {
    DateTime now = TimeDataManager::NowTime().shown;
    if (gift == WELFARE_ENUM::SevenDays) return SignInSevenDay::HaveRemainSignInAward();
    // The end is exclusive: at quenmarEndTime itself the tab is gone.
    if (gift == WELFARE_ENUM::Quenmar) return quenmarBeginTime <= now && now < quenmarEndTime;
    // Halvero is refused here; the remaining values pass.
    return gift != WELFARE_ENUM::Halvero;
}

bool WelfareCenterWindow::CanShowRedDot() {
    // Without server time no test runs and the dot stays off.
    return TimeDataManager::isServerTime && std::ranges::any_of(kClaimable, [](auto test) { return test(); });
}

void WelfareCenterWindow::_Awake() {
    GetActivityTime();
    ReadData();
}

void WelfareCenterWindow::_OnEnable() {
    // Taking the request also clears it, so that the next opening falls back to lastGiftId.
    WELFARE_ENUM wanted = std::exchange(nextGiftId, WELFARE_ENUM::None);
    SelectGift(wanted == WELFARE_ENUM::None ? lastGiftId : wanted);
}

void WelfareCenterWindow::SelectGift(WELFARE_ENUM buttonId) {
    ShowTab(static_cast<int>(buttonId));
    lastGiftId = buttonId;
}

void WelfareCenterWindow::SetRedPoint() {
    Guard("welfare dots", [this] {
        // Covers tabs 0 to 3; the two hero events have no claim test.
        for (int tab = 0; tab < kClaimable.Count(); tab++) ShowDot(tab, kClaimable[tab]());
    });
}

void WelfareCenterWindow::LeaveFor(PanelName chooser) {
    // Hidden first, so that the current panel found below is the screen underneath.
    HidePanelSelf();
    // The screen below this window makes way, as it does for any other screen.
    if (UIManagerBase::CanOpenPanel(chooser)) HidePanel(UIManagerBase::Instances->GetCurrentOpenPanel());
    ShowPanel(chooser);
}
