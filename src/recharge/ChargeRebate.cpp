/*
 * Defines two static queries that answer with an int.
 */
#include "recharge/ChargeRebate.h"

int ChargeRebate::GetRemainMinutes() {
    UNBUILT("ChargeRebate.GetRemainMinutes");
    return 0;
}
int ChargeRebate::isActivityEnd() {
    UNBUILT("ChargeRebate.isActivityEnd");
    return 0;
}
