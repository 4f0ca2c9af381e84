// Offers a rewarded video for a currency that has run short.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

enum class VideoPosEnum;

class AdsEgySupManager {
public:
    /// It was offered once since the buying panel opened.
    inline static bool IsShowDia = false, IsShowCoin = false, IsShowHor = false;

    /// The shortage action for ItemsManager::UseItem; empty when no video can be offered.
    static Callback<> haveAward(VideoPosEnum supportType, bool isShow, Callback<> onVideoSuccess = {});
    /// The same by the currency, with its own flag.
    static Callback<> OfferFor(AnyItem currency, Callback<> onVideoSuccess = {});
    /// A buying panel calls it as it hides.
    static void ClearOffers() { IsShowDia = IsShowCoin = IsShowHor = false; }
};
