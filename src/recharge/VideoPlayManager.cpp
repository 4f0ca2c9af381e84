/*
 * Plays rewarded videos and counts down the views that each placement has left today. PlayVideo
 * checks the count, asks the SDK whether a video is ready and shows it; only a video that was
 * watched costs a view and runs the reward. The counts live in remainNum and are saved as one
 * text. EntryOf loads them on first use and turns a placement into an index, for which the two
 * kinds of device have separate numberings. The editor counts as Android.
 */
#include "recharge/VideoPlayManager.h"

#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "sdk/ZRVSDK.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"

namespace {

constexpr const char* SAVE_VIDEO = "video";
/// Views a day, by the negated placement.
const List<int> MAX_NUM_EVERY{0, 3, 3, 2, 3, 10, 10, 1, 10, 5, 5, 3, 3};
// Entry 0 belongs to None. FreeGold is -3 on Android and so has entry 3, 100 views; in the other
// list it is -5 and has 10.
const List<int> MAX_NUM_EVERY_ANDROID{0, 100, 1, 100, 100, 100, 100, 2, 1, 100, 100};

List<int> remainNum;  ///< empty until it is read
bool asking = false;  ///< whether a video is ready

bool CountsAsAndroid() { return UIGameManager::IsAndroid() || UIGameManager::IsEditor(); }
const List<int>& Caps() { return CountsAsAndroid() ? MAX_NUM_EVERY_ANDROID : MAX_NUM_EVERY; }

/// Its place in remainNum; none where this kind of device has no such placement.
std::optional<int> EntryOf(VideoPosEnum pos, std::optional<VideoPosEnumAndroid> posAndroid) {
    // An unread list has size 0, which never equals the caps, so the first use loads it.
    if (remainNum.size() != Caps().size()) VideoPlayManager::ReadData();
    if (!CountsAsAndroid()) return -static_cast<int>(pos);
    if (!posAndroid) return {};
    return -static_cast<int>(*posAndroid);
}

/// What the phone calls the place.
int PositionOf(VideoPosEnum pos, std::optional<VideoPosEnumAndroid> posAndroid) {
    // The SDK is given the negative number as it stands; only the index into remainNum is negated.
    return posAndroid ? static_cast<int>(*posAndroid) : static_cast<int>(pos);
}

const char* Explanation(AdPlayResultCode code) {
    if (code == AdPlayResultCode::Skipped) return "Watch the video in full to get the diamond!";
    if (code == AdPlayResultCode::Limit)
        return "The number of videos watched has reached the limit today, please come back tomorrow!";
    return "The current video failed to play, please try again later!";
}

}  // namespace

void VideoPlayManager::PlayVideo(VideoPosEnum position, Callback<> videoOverAction,
                                 std::optional<VideoPosEnumAndroid> posAndroid) {
    // Also catches the -1 of a placement that this device doesn't have.
    if (GetPanelRemainVideoTimes(position, posAndroid) < 1)
        return Tell("The number of views has reached the limit today~");
    // A second press before the advert covers the screen would spend a view that isn't there.
    if (asking) return;
    // The view is taken off and saved before the reward runs, so an error in the reward does not
    // give the view back.
    auto watched = [=] {
        ReduceRemainTimes(position, posAndroid);
        Guard("the reward of a video", videoOverAction);
    };
    // The editor shows no advert, but the view is counted and the reward paid as on a phone.
    if (UIGameManager::IsEditor()) return watched();
    // The result of Time::Stop is held in the capture, so it lives as long as the last copy of
    // this callback, through the readiness check and the video.
    auto ended = [=, still = Time::Stop()](bool played, PushType kind, AdPlayResultCode code, int left) {
        if (kind == PushType::Video && code == AdPlayResultCode::Watched) {
            watched();
        } else if (kind == PushType::Video) {
            // Skipping and the daily limit are ordinary outcomes: the player is told, but no error
            // is logged.
            if (code != AdPlayResultCode::Skipped && code != AdPlayResultCode::Limit)
                MDebug::LogError("失败原因" + Join({MDebugText(played).text, EnumText(kind), EnumText(code),
                                                    NumberText(left), NumberText(static_cast<int>(position))},
                                                   "+"));
            Inform(Explanation(code));
        }
    };
    asking = true;
    ZRVSDK::checkIsVideoReady([=](bool ready) {
        // Cleared whatever the answer, or one video that wasn't ready would block all later
        // presses.
        asking = false;
        if (ready) ZRVSDK::ShowAdAndVideo(PositionOf(position, posAndroid), ended);
    });
}

void VideoPlayManager::OfferVideo(const std::string& question, VideoPosEnum position,
                                  Callback<> videoOverAction, std::optional<VideoPosEnumAndroid> posAndroid) {
    auto play = [=] { PlayVideo(position, videoOverAction, posAndroid); };
    if (GetPanelRemainVideoTimes(position, posAndroid) < 1) return play();  // which says so
    Ask(question, {"Watch", play});
}

int VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum pos,
                                               std::optional<VideoPosEnumAndroid> posAndroid) {
    auto entry = EntryOf(pos, posAndroid);
    // The smaller count wins: with 3 views left in the game and 1 in the SDK, the result is 1.
    return entry ? std::min(remainNum[*entry], ZRVSDK::getVideosLeft(PositionOf(pos, posAndroid))) : -1;
}

void VideoPlayManager::ReduceRemainTimes(VideoPosEnum pos, std::optional<VideoPosEnumAndroid> posAndroid) {
    if (auto entry = EntryOf(pos, posAndroid)) remainNum[*entry]--;
    SaveData();
}

void VideoPlayManager::SaveData() {
    MPlayerPrefs::SetString(SAVE_VIDEO, MyExtendScript::ListToString(remainNum, "_"));
}

void VideoPlayManager::ReadData() {
    remainNum = RecordReader::IntsOf(MPlayerPrefs::GetString(SAVE_VIDEO), '_', Caps());
}

void VideoPlayManager::ClearData() {
    remainNum = Caps();
    SaveData();
}

bool VideoPlayManager::haveVideo() { return ZRVSDK::hasAdType(PushType::Video); }
