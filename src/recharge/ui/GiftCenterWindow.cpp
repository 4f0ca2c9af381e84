/*
 * Decides which tabs of the gift centre are on offer, which one opens, and where the red dots go.
 * CheckButtonActive is the shared test: the tab bar asks it through IsOffered, the hub's dot uses
 * it, and _OnEnable uses it to choose the first tab. Callers name a tab before the panel opens,
 * and that request stays in a static field until the tab can be shown.
 */
#include "recharge/ui/GiftCenterWindow.h"

#include "data/base/LoadDatas.h"
#include "recharge/rows/GiftControlData.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/DailyPacks.h"
#include "recharge/ui/GoodsPacks.h"
#include "recharge/ui/MonthCardManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"

FIELDS(GiftCenterWindow, BasePanel<GiftCenterWindow, TabHost>) { OPERATION(BtnOfSelectGift); }

using enum GIFT_ENUM;

// Tab indexes count from MonthCard, which is 0. TabAt is the inverse, so both must keep the same
// base.
static int IndexOf(GIFT_ENUM tab) { return static_cast<int>(tab) - static_cast<int>(MonthCard); }
static GIFT_ENUM TabAt(int index) { return static_cast<GIFT_ENUM>(static_cast<int>(MonthCard) + index); }

/// A tab without a row is off.
static bool IsSwitchedOn(GIFT_ENUM tab) {
    // Loaded at the first call and kept until the program ends.
    static const Rows<GiftControlData> rows =
        LoadDatas::LoadData<GiftControlData>("ConfigData/GiftControl", "GiftControl");
    return std::ranges::any_of(
        rows, [tab](auto& row) { return row->GiftId == static_cast<int>(tab) && row->OffOn == 1; });
}

bool GiftCenterWindow::CheckButtonActive(GIFT_ENUM gift) {
    // ChargeGift is refused before its row is looked at, so switching the row on does not bring
    // the tab back.
    if (gift == ChargeGift || !IsSwitchedOn(gift)) return false;
    if (gift == AdvancePack)
        return !UIGameManager::isSpecialChannel() && AdvanceGift::HaveGift() && UIGameManager::IsAndroid();
    return gift != TwoForOne || ChargeRebate::isActivityEnd() > 0;
}

bool GiftCenterWindow::CanShowRedDot() {
    return MonthCardManager::CanShowRedpoint() && CheckButtonActive(MonthCard);
}

bool GiftCenterWindow::IsOffered(int tab) const { return CheckButtonActive(TabAt(tab)); }

void GiftCenterWindow::_OnEnable() {
    // The exchange clears the request as it is used, so the next opening falls back to the last
    // tab.
    if (CheckButtonActive(nextGiftId))
        SelectGift(std::exchange(nextGiftId, None));
    else
        SelectGift(CheckButtonActive(lastGiftId) ? lastGiftId : MonthCard);
}

void GiftCenterWindow::SelectGift(GIFT_ENUM buttonId) {
    ShowTab(IndexOf(buttonId));
    lastGiftId = buttonId;
}

void GiftCenterWindow::SetRedPoint() {
    Guard("the gift centre's red dots", [this] {
        ShowDot(IndexOf(MonthCard), MonthCardManager::CanShowRedpoint());
        ShowDot(IndexOf(ChargeGift), DayChargingManager::CanShowRedpoint());
    });
}

void OpenGiftCenter(GIFT_ENUM tab) {
    GiftCenterWindow::OnShow(tab);
    Open(PanelName::GiftCenter_Window);
}
