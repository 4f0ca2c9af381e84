#include "sdk/pay/LMonthGiftManager.h"

#include "sdk/LChannelID.h"
#include "sdk/pay/LPayment.h"

MonthGiftTypeEnum LMonthGiftManager::MonthGiftType() {
    Ref<LPayment> payment = LPayment::Instance();
    if (!payment || !payment->paySDK) return MonthGiftTypeEnum::无;
    LPaymentSDK& card = *payment->paySDK;
    bool mobile = LChannelID::IsCM(), mobileMM = LChannelID::IsCMMM(), unicom = LChannelID::IsCU(),
         telecom = LChannelID::IsCT();
    if (card.IsCTCard() && !mobile && !mobileMM && !unicom) return MonthGiftTypeEnum::电信;
    if (card.IsCUCard() && !mobile && !telecom && !mobileMM) return MonthGiftTypeEnum::联通;
    if (card.IsCMCard() && !telecom && !unicom && !mobileMM) return MonthGiftTypeEnum::移动;
    return MonthGiftTypeEnum::无;
}
