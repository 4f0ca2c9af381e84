/*
 * Offers videos for what has run short, with one window for currencies and one for energy. A
 * caller first asks for an offer, which is an empty callback when no video can be had; calling it
 * opens the window with the place and the follow-up. Drawing and the buttons look the support up
 * again from that place. The reward is given in the callback handed to the video player, not at
 * the press.
 */
#include "recharge/ui/AdsEgySupManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "items/EnergysManager.h"
#include "items/Shortage.h"
#include "items/VideoSupport.h"
#include "recharge/VideoRewards.h"
#include "sdk/ZRVSDK.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(AdsEgySupManager, PanelBase) {
    FIELD(PlayCountUI);
    FIELD(TypeCountUI);
    FIELD(ItemCountUI);
    FIELD(ItemIconUI);
    FIELD(closeButtonText);
    OPERATION(BtnPlayVideo);
    OPERATION(BtnOfClose);
}
FIELDS(AdsEnergyManager, BasePanel<AdsEnergyManager>) {
    FIELD(PlayCountUI);
    OPERATION(BtnPlay);
}

using VideoRewards::SupportAt;

// An offer needs a support entry for the place, the ready flag of the video SDK and at least one
// view left. The returned callback holds copies of both arguments, so it can be called after this
// method has returned.
Callback<> AdsEgySupManager::haveAward(VideoPosEnum supportType, Callback<> onVideoSuccess) {
    const auto support = SupportAt(supportType);
    if (!support || !ZRVSDK::videoWasReady ||
        VideoPlayManager::GetPanelRemainVideoTimes(supportType, support->SupportTypeAndroid) < 1)
        return {};
    return [=] { OpenAbout(PanelName::AdsEgySup_Window, {supportType, onVideoSuccess}); };
}

Callback<> AdsEgySupManager::OfferFor(AnyItem currency, Callback<> onVideoSuccess) {
    const auto support = VideoRewards::SupportFor(currency);
    return support ? haveAward(support->place, onVideoSuccess) : Callback<>();
}

Callback<> VideoSupport::OfferFor(AnyItem currency) { return AdsEgySupManager::OfferFor(currency); }

void AdsEgySupManager::Draw() {
    const auto support = SupportAt(SupportType);
    if (!support) return;
    TypeCountUI->SetText(support->words);
    ItemCountUI->SetText(NumberText(support->reward.Num));
    ItemIconUI->sprite = UIGameManager::GetSprite(support->reward.Id(), false);
    PlayCountUI->SetText(ViewsLeftText(support->place, support->SupportTypeAndroid));
    // A set SupportTypeAndroid switches the window's look: the count of views is hidden and the
    // close button leads to the shop.
    PlayCountUI->Owner().SetOn(!support->SupportTypeAndroid);
    closeButtonText->SetText(support->SupportTypeAndroid ? "Go to the shop" : "close");
}

void AdsEgySupManager::BtnPlayVideo() {
    const auto support = SupportAt(SupportType);
    if (!support) return;
    // Reward and follow-up are copied, so the callback needs nothing from this window, which it
    // hides before giving the reward.
    auto watched = [reward = support->reward, then = OnVideoSuccess] {
        UIManagerBase::Instances->HidePanel(PanelName::AdsEgySup_Window);
        Deals::Give({reward}, OUTPUTTYPE::Video);
        UIGameManager::CreatTips("Watch the video successfully and get support rewards");
        then();
    };
    VideoPlayManager::PlayVideo(support->place, watched, support->SupportTypeAndroid);
}

void AdsEgySupManager::BtnOfClose() {
    const auto support = SupportAt(SupportType);
    HidePanelSelf();
    // Keeps the promise of the caption set in Draw: with an Android place, closing also leads on
    // to the ways to the reward's type.
    if (support && support->SupportTypeAndroid) ShowWaysTo(support->reward.Type);
}

// ---- Energy

void AdsEnergyManager::Draw() { PlayCountUI->SetText(ViewsLeftText(VideoPosEnum::EnergyRefill)); }

void AdsEnergyManager::BtnPlay() {
    VideoPlayManager::PlayVideo(VideoPosEnum::EnergyRefill, [] {
        MDebug::Log("观看视频成功获取体力");
        EnergysManager::Instance()->AddEnergys(VideoRewards::kEnergy, -1);
        UIManagerBase::Instances->HidePanel(PanelName::AdsEnergy_Window);
        UIGameManager::CreatTips("Watch the video successfully and get physical supplements");
        UIGameManager::SetGetWindowUI(IdOf(AllItems::Energy), VideoRewards::kEnergy, 1);
    });
}
