#pragma once
#include "recharge/VideoRewards.h"
#include "recharge/ui/OfferViews.h"

struct FallenTeam {
    Callback<> revive;
};

/// AdsRelive_Window: the team gets up at once; its video plays when the battle is left.
class AdsReliveManager : public BasePanel<AdsReliveManager, About<FallenTeam>>, public RevivalOnCredit {
public:
    /// `revive` gets the team up.
    static void OnShow(Callback<> revive) { OpenAbout(PanelName::AdsRelive_Window, {std::move(revive)}); }

    Ref<Label> PlayCountUI;
    void BtnPlayVideoRelive();
    void Draw() override;
};
