/*
 * Decides which panel the town brings up by itself. Take picks the rule of a turn from kRules, and
 * a rule answers with a panel or with Null. Rules that limit how often they come note it while
 * they answer, so a panel that is returned has to be opened or its turn is lost. Those notes lie
 * in the preferences when they must outlive the run, and otherwise in TownOffers.
 */
#include "hub/TownOffers.h"

#include "events/AchievementDataManager.h"
#include "events/rows/Achievement.h"
#include "events/welfare/SignIns.h"
#include "recharge/MonthCardOffer.h"
#include "recharge/VideoRewards.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

namespace {

using P = PanelName;
using Above = TownOffers::Above;

constexpr int kOffersFromProgress = 4, kFiveStarFromProgress = 9;
constexpr int kMonthCardPercent = 30;
constexpr const char* kSignInShownOn = "SaveFirst";

int StageReached() { return PlayerDataManager::Instance()->Player.Scene; }

/// A mission of the hero's journey is done and waits for its reward. Said once; then the red dot does.
P Journey(TownOffers& offers, const Above& over) {
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    // The order matters: journeyMayOpen is used up only when nothing lies over the town and a step
    // is done, and Announce is asked last. Put earlier, the exchange would spend the chance on a
    // visit that shows nothing.
    if (over.popUp != P::Null || !journey->IsStepDone() || !std::exchange(offers.journeyMayOpen, false) ||
        !journey->Announce(journey->getCurrentHeroJourney()))
        return P::Null;
    return TownOffers::JourneyPanel();
}

/// Once an installation. A carrier's shop takes no stars.
P Rating(TownOffers&, const Above& over) {
    // Only the key's presence counts, not its value.
    if (over.popUp != P::Null || UIGameManager::isSpecialChannel() ||
        StageReached() < kFiveStarFromProgress || MPlayerPrefs::HasKey(TownOffers::Five_Star_Str))
        return P::Null;
    MDebug::LogError("五星好评界面");
    MPlayerPrefs::SetInt(TownOffers::Five_Star_Str, 1);
    return P::FiveStar_Window;
}

P DailyVideo(TownOffers& offers, const Above& over) {
    // Unlike the rating, this does not mind a pop-up, only an announcement. ShowCount belongs to
    // this TownOffers, so another one starts again from 0.
    if (UIGameManager::isSpecialChannel() || offers.ShowCount >= 1 || over.announces ||
        DailyVideoGift::GetPlayStatus() != 0 ||
        VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::Opening, VideoPosEnumAndroid::Opening) <= 0)
        return P::Null;
    offers.ShowCount++;
    return P::AdsMain_Window;
}

/// Once a run, and after the daily video's window.
P FirstActivity(TownOffers&, const Above& over) {
    // Gives way to the video's window without setting yetOpenActivity, so the offer can still come
    // later in the run.
    if (UIGameManager::isSpecialChannel() || TownOffers::yetOpenActivity || over.announces ||
        over.popUp == P::AdsMain_Window || StageReached() < kOffersFromProgress)
        return P::Null;
    TownOffers::yetOpenActivity = true;
    return P::ActivityDravik_Window;
}

P MonthCard(TownOffers&, const Above& over) {
    // The draw passes for 0 to 29, about three times in ten. Nothing is noted, so each call draws
    // anew.
    const bool comes = MonthCardOffer::CanShowGift() && Random::Range(0, 100) < kMonthCardPercent &&
                       over.popUp == P::Null && !UIGameManager::IsiOS() &&
                       StageReached() >= kOffersFromProgress && !UIGameManager::isSpecialChannel();
    return comes ? P::MonthCardGift_Window : P::Null;
}

/// Once a day.
P SignIn(TownOffers&, const Above& over) {
    ServerMoment shown;
    // The day is only judged once the server's time is known. A stored text that cannot be read,
    // as before the first showing, counts as not shown today.
    if (!TimeDataManager::isServerTime || over.popUp != P::Null || !Settings::Int("signInPopUp", 1) ||
        (shown.Read(MPlayerPrefs::GetString(kSignInShownOn)) && shown.IsToday()) ||
        !(SevenDaySignIn::CheckCanGetAward() || MonthSignIn::CheakCanGetAward()))
        return P::Null;
    // The full moment is stored, but only its day is compared: shown at 23:50, the window may come
    // again after midnight.
    MPlayerPrefs::SetString(kSignInShownOn, DateTimeText(ServerMoment::Now()));
    return P::SignInAward_Window;
}

/// In the order of TownOffers::Turn.
constexpr P (*kRules[])(TownOffers&, const Above&) = {Journey,       Rating,    DailyVideo,
                                                      FirstActivity, MonthCard, SignIn};

}  // namespace

PanelName TownOffers::JourneyPanel() {
    // Id 0 means that no hero was chosen yet, so the panel with the choice opens.
    return AchievementDataManager::Instance()->GetSelectHeroId() != 0 ? P::HerosJourney_Window
                                                                      : P::HerosJourneyPanel;
}

PanelName TownOffers::Take(Turn turn, const Above& over) {
    // The turn is the index into kRules, so the two must keep the same order, and kTurns itself
    // may not be passed. During a lesson no rule runs, and none uses up its chance.
    return TutorialState::TutorialPlaying ? P::Null : kRules[turn](*this, over);
}
