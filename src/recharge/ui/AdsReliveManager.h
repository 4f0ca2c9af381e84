#pragma once
#include "recharge/VideoRewards.h"
#include "recharge/ui/OfferViews.h"

/// AdsRelive_Window: the team gets up at once; its video plays when the battle is left.
class AdsReliveManager : public BasePanel<AdsReliveManager, PausingPanel>, public RevivalOnCredit {
public:
    /// `revive` gets the team up.
    static void OnShow(Callback<> revive) { revive_ = std::move(revive); }

    Ref<Label> PlayCountUI;
    void BtnPlayVideoRelive();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    inline static Callback<> revive_;
};
