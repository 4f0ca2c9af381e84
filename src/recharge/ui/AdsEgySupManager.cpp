#include "recharge/ui/AdsEgySupManager.h"

#include "recharge/VideoPlayManager.h"

Callback<> AdsEgySupManager::haveAward(VideoPosEnum, bool, Callback<>) {
    UNBUILT("AdsEgySupManager.haveAward");
    return {};
}

Callback<> AdsEgySupManager::OfferFor(AnyItem currency, Callback<> onVideoSuccess) {
    if (currency == AllItems::Diamond) return haveAward(VideoPosEnum::钻石支援, IsShowDia, onVideoSuccess);
    if (currency == AllItems::Gold) return haveAward(VideoPosEnum::金币支援, IsShowCoin, onVideoSuccess);
    if (currency == AllItems::HonorCurrency)
        return haveAward(VideoPosEnum::荣誉币支援, IsShowHor, onVideoSuccess);
    return {};
}
