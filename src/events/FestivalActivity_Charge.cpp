/*
 * Passes the names of two payment hooks to UNBUILT; the paid amount is not read.
 */
#include "events/FestivalActivity_Charge.h"

#include "engine/core/Log.h"

void FestivalActivity_Charge::CheckPay(int) { UNBUILT("FestivalActivity_Charge.CheckPay"); }
void FestivalActivity_ConCharge::SaveChargeDayCount() {
    UNBUILT("FestivalActivity_ConCharge.SaveChargeDayCount");
}
