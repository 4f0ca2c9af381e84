#include "recharge/ui/GiftCenterWindow.h"

void GiftCenterWindow::OnShow(GIFT_ENUM tab) { UNBUILT("GiftCenterWindow.OnShow"); }
bool GiftCenterWindow::CanShowRedDot() {
    UNBUILT("GiftCenterWindow.CanShowRedDot");
    return false;
}
void GiftCenterWindow::SetTodayPay(int delta) { UNBUILT("GiftCenterWindow.SetTodayPay"); }
void GiftCenterWindow::SetMonthCardDiamondBuyDate(const std::string& span) {
    UNBUILT("GiftCenterWindow.SetMonthCardDiamondBuyDate");
}
void GiftCenterWindow::SetMonthCardDebrisBuyDate(const std::string& span) {
    UNBUILT("GiftCenterWindow.SetMonthCardDebrisBuyDate");
}
