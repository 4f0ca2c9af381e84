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
    /// It was offered once since the buying panel opened.
    inline static bool IsShowDia = false, IsShowCoin = false, IsShowHor = false;

    Ref<Label> PlayCountUI, TypeCountUI, ItemCountUI, closeButtonText;
    Ref<Image> ItemIconUI;

    /// The shortage action for ItemsManager::UseItem; empty when no video can be offered.
    static Callback<> haveAward(VideoPosEnum supportType, bool isShow, Callback<> onVideoSuccess = {});
    /// The same by the currency, with its own flag.
    static Callback<> OfferFor(AnyItem currency, Callback<> onVideoSuccess = {});
    /// A buying panel calls it as it hides.
    static void ClearOffers() { IsShowDia = IsShowCoin = IsShowHor = false; }

    void BtnPlayVideo();
    void BtnOfClose();
    void Draw() override;

protected:
    void _OnEnable() override;
};

/// AdsEnergy_Window
class AdsEnergyManager : public BasePanel<AdsEnergyManager> {
public:
    Ref<Label> PlayCountUI;
    void BtnPlay();
    void Draw() override;
};
