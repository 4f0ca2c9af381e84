/*
 * Passes each call's name to UNBUILT; the question about the month card is answered with false.
 */
#include "events/MembersGift.h"

#include "shell/base/Prelude.h"

void MembersGift::SaveBuy() { UNBUILT("MembersGift.SaveBuy"); }
void MembersGift::ClearData() { UNBUILT("MembersGift.ClearData"); }
bool MembersGift::GetIsBuyMonthCard() {
    UNBUILT("MembersGift.GetIsBuyMonthCard");
    return false;
}
