/*
 * Picks the month gift by comparing the installed card with the channel's carrier.
 */
#include "sdk/pay/LMonthGiftManager.h"

#include "sdk/LChannelID.h"
#include "sdk/pay/LPayment.h"

MonthGiftTypeEnum LMonthGiftManager::MonthGiftType() {
    Ref<LPayment> payment = LPayment::Instance();
    if (!payment || !payment->paySDK) return MonthGiftTypeEnum::None;
    LPaymentSDK& card = *payment->paySDK;
    bool mobile = LChannelID::IsCM(), mobileMM = LChannelID::IsCMMM(), unicom = LChannelID::IsCU(),
         telecom = LChannelID::IsCT();
    // A kind needs its own card and a channel that is not another carrier's. A telecom card on a
    // unicom channel, for instance, gets None.
    if (card.IsCTCard() && !mobile && !mobileMM && !unicom) return MonthGiftTypeEnum::CT;
    if (card.IsCUCard() && !mobile && !telecom && !mobileMM) return MonthGiftTypeEnum::CU;
    if (card.IsCMCard() && !telecom && !unicom && !mobileMM) return MonthGiftTypeEnum::CM;
    return MonthGiftTypeEnum::None;
}
