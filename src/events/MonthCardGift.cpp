/*
 * Answers that no offer is to be shown; OnShow does not call onClose itself.
 */
#include "events/MonthCardGift.h"

#include "engine/core/Log.h"

void MonthCardGift::ClearData() { UNBUILT("MonthCardGift.ClearData"); }
bool MonthCardGift::CanShowGift() {
    UNBUILT("MonthCardGift.CanShowGift");
    return false;
}
void MonthCardGift::OnShow(Callback<> onClose) { UNBUILT("MonthCardGift.OnShow"); }
