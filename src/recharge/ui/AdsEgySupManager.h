// Videos for what has run short.
#pragma once
#include "recharge/ui/OfferViews.h"

struct VideoOffer {
    VideoPosEnum SupportType{};
    Callback<> OnVideoSuccess;
};

/// AdsEgySup_Window: diamonds, gold or honour coins.
class AdsEgySupManager : public BasePanel<AdsEgySupManager, About<VideoOffer>> {
public:
    Ref<Label> PlayCountUI, TypeCountUI, ItemCountUI, closeButtonText;
    Ref<Image> ItemIconUI;

    /// Opens the window; empty when no video can be offered. ItemsManager does it for each shortage.
    static Callback<> haveAward(VideoPosEnum supportType, Callback<> onVideoSuccess = {});
    /// The same by the currency.
    static Callback<> OfferFor(AnyItem currency, Callback<> onVideoSuccess = {});

    void BtnPlayVideo();
    void BtnOfClose();
    void Draw() override;
};

/// AdsEnergy_Window
class AdsEnergyManager : public BasePanel<AdsEnergyManager> {
public:
    Ref<Label> PlayCountUI;
    void BtnPlay();
    void Draw() override;
};
