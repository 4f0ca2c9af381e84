// Three rewards, drawn by chance, for one video.
#pragma once
#include "recharge/ui/OfferViews.h"

using AdsRewardUI = OfferGoods;
using LightVariationItemUI = OfferGoods;

/// AdsMain_Window: once a day, when the hub opens.
class AdsMainManager : public BasePanel<AdsMainManager> {
public:
    Ref<AdsRewardUI> rewardUIList;

    /// 1 when today's gift was taken.
    static int GetPlayStatus();
    static void SaveData(int yetPlay);
    void BtnPlay();
    void BtnOfExit();

protected:
    void _OnEnable() override;

private:
    inline static List<GoodsInfo> rewardList;  ///< drawn once a run
};

/// LightVariation_Window: what the pillar of light on the summon stage holds.
class LightVariation : public BasePanel<LightVariation> {
public:
    inline static Event<> Taken;  ///< what it held was given
    Ref<LightVariationItemUI> item;
    void BtnPlayVideo();

protected:
    void _OnEnable() override;

private:
    List<GoodsInfo> award;  ///< drawn at each showing
};
