// Three rewards, drawn by chance, for one video.
#pragma once
#include "recharge/VideoRewards.h"
#include "recharge/ui/OfferViews.h"

using AdsRewardUI = OfferGoods;
using LightVariationItemUI = OfferGoods;

/// AdsMain_Window: the daily gift.
class AdsMainManager : public BasePanel<AdsMainManager>, public DailyVideoGift {
public:
    inline static Event<> Closed;  ///< the gift was taken or left: the town's next offer may come

    Ref<AdsRewardUI> rewardUIList;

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
