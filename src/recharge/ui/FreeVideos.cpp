/*
 * Offers one free video for gold and one for diamonds, with a wait between views on Android and in
 * the editor. The reward's callback starts the wait, OnFrame counts it down and shows it, and a
 * button works once it is over. Enabling the tab works the wait out again from the time noted at
 * the last view, so time spent elsewhere counts too.
 */
#include "recharge/ui/FreeVideos.h"

#include "engine/ui/Label.h"
#include "items/AllItems.h"
#include "items/Deals.h"
#include "recharge/VideoPlayManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(FreeVideos, Component) {
    FIELD(cdText1);
    FIELD(cdText2);
    OPERATION(BtnOfFreeGold);
    OPERATION(BtnOfFreeDiamond);
}

static constexpr int kGoldVideo = 1, kDiamondVideo = 2;
static constexpr int kVideoWaitSeconds = 300, kVideoGold = 10000, kVideoDiamonds = 10;

static bool VideosHaveWaits() { return UIGameManager::IsAndroid() || UIGameManager::IsEditor(); }

// Works in two ways: any num but -1 starts a wait of that many seconds and notes the present time,
// while -1 derives the wait from the time noted before.
void FreeVideos::SetCd(int id, int num) {
    float& wait = id == kGoldVideo ? videoCD1 : videoCD2;
    std::optional<DateTime>& watched = id == kGoldVideo ? videoDTime1 : videoDTime2;
    if (num != -1) {
        wait = static_cast<float>(num);
        watched = TimeDataManager::NowTime().shown;
    } else {
        const double since = watched ? (TimeDataManager::NowTime() - *watched).TotalSeconds() : -1;
        // Watched 100 seconds ago leaves 200 to wait; after 400 seconds the result is -100, which
        // counts as over. A negative `since` also stands for a video not watched yet.
        wait = since < 0 ? -1 : static_cast<float>(kVideoWaitSeconds - since);  // or the clock was wrong then
    }
}

void FreeVideos::_OnEnable() {
    SetCd(kGoldVideo, -1);
    SetCd(kDiamondVideo, -1);
}

void FreeVideos::Draw() {
    auto anyLeft = [](VideoPosEnum place, VideoPosEnumAndroid onAndroid) {
        return VideoPlayManager::GetPanelRemainVideoTimes(place, onAndroid) > 0;
    };
    // Kept in members, so that OnFrame can use the answers without asking for the counts in each
    // frame.
    goldLeft_ = anyLeft(VideoPosEnum::FreeGold, VideoPosEnumAndroid::FreeGold);
    diamondsLeft_ = anyLeft(VideoPosEnum::FreeDiamonds, VideoPosEnumAndroid::FreeDiamonds);
}

void FreeVideos::OnFrame() {
    ShowCd(videoCD1, goldLeft_, cdText1);
    ShowCd(videoCD2, diamondsLeft_, cdText2);
}

void FreeVideos::ShowCd(float& wait, bool anyLeft, const Ref<Label>& text) {
    if (anyLeft && wait > 0 && !VideosHaveWaits()) return;
    if (wait > 0) wait -= Time::RealDelta();
    // The label shows for either of two reasons, a running wait or no views left today. In the
    // second case the time below runs to midnight, whatever the wait is.
    const bool waits = wait > 0 || !anyLeft;
    text->Owner().SetOn(waits);
    text->Owner().Parent()->Find("Face/Sign")->SetOn(!waits);  // the sign stands in the same place
    if (!waits) return;
    constexpr int kHour = 3600;
    const int seconds =
        anyLeft ? ToInt(wait)
                : ToInt((TimeDataManager::NextMidnight() - TimeDataManager::NowTime()).TotalSeconds());
    // From an hour up only whole hours are shown: 7300 seconds read "2 h", 200 read "3:20".
    text->SetText(seconds >= kHour ? NumberText(seconds / kHour) + " h"
                                   : NumberText(seconds / 60) + ":" + NumberText(seconds % 60));
}

static void Offer(int id, AllItems item, int count, VideoPosEnum place, VideoPosEnumAndroid onAndroid) {
    auto reward = [=] {
        Deals::Give({{item, count, 1}}, OUTPUTTYPE::Video);
        // Started along with the reward and not at the press, so declining the offer costs no
        // wait.
        if (VideosHaveWaits()) FreeVideos::SetCd(id, kVideoWaitSeconds);
    };
    const char* name = item == AllItems::Gold ? " gold" : " diamonds";
    VideoPlayManager::OfferVideo("Watch a short video for " + NumberText(count) + name + "?", place, reward,
                                 onAndroid);
}

void FreeVideos::BtnOfFreeGold() {
    // Lets through a wait that has run out as well as the -1 set when nothing was watched before.
    if (videoCD1 <= 0)
        Offer(kGoldVideo, AllItems::Gold, kVideoGold, VideoPosEnum::FreeGold, VideoPosEnumAndroid::FreeGold);
}

void FreeVideos::BtnOfFreeDiamond() {
    if (videoCD2 <= 0)
        Offer(kDiamondVideo, AllItems::Diamond, kVideoDiamonds, VideoPosEnum::FreeDiamonds,
              VideoPosEnumAndroid::FreeDiamonds);
}
