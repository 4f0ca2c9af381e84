/*
 * Shows drawn rewards and gives the same ones after a video, for the daily gift and for the pillar
 * of light. The daily draw stays in a static list, so reopening the window shows the same goods,
 * while the pillar draws anew at each showing.
 */
#include "recharge/ui/AdsMainManager.h"

#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(AdsMainManager, BasePanel<AdsMainManager>) {
    FIELD(rewardUIList);
    OPERATION(BtnPlay);
    OPERATION(BtnOfExit);
}
FIELDS(LightVariation, BasePanel<LightVariation>) {
    FIELD(item);
    OPERATION(BtnPlayVideo);
}

/// With every count, also that of a single pack.
static void ShowRewards(OfferGoods& row, const List<GoodsInfo>& rewards) {
    row.Show(rewards);
    // Index i serves both lists, so the row needs at least as many cells as there are rewards.
    for (int i = 0; i < rewards.Count(); i++) row.cells[i]->itemNum->SetText(NumberText(rewards[i].Num));
}

// ---- The daily gift

void AdsMainManager::_OnEnable() {
    if (rewardList.empty()) rewardList = VideoRewards::DrawDailyGift();
    ShowRewards(*rewardUIList, rewardList);
}

void AdsMainManager::BtnPlay() {
    auto watched = [] {
        SaveData(1);
        UIManagerBase::Instances->HidePanel(PanelName::AdsMain_Window);
        // Closed is raised from the callback of Deals::Give, so whatever waits for it does not
        // start at the hiding of the window.
        Deals::Give(rewardList, OUTPUTTYPE::Video, [] { Closed(); });
    };
    VideoPlayManager::PlayVideo(VideoPosEnum::Opening, watched, VideoPosEnumAndroid::Opening);
}

void AdsMainManager::BtnOfExit() {
    HidePanelSelf();
    Closed();
}

// ---- The pillar of light

void LightVariation::_OnEnable() {
    award = VideoRewards::DrawFromTheLight();
    ShowRewards(*item, award);
}

void LightVariation::BtnPlayVideo() {
    // The draw is copied, because another showing replaces `award`.
    auto OnVideoSuccess = [drawn = award] {
        UIManagerBase::Instances->HidePanel(PanelName::LightVariation_Window);
        Deals::Give(drawn, OUTPUTTYPE::Video);
        Taken();
    };
    VideoPlayManager::PlayVideo(VideoPosEnum::LightBeam, OnVideoSuccess, VideoPosEnumAndroid::LightBeam);
}
