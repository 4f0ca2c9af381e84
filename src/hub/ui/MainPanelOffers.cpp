// What the main panel brings up by itself, and the marks on its buttons.
#include "engine/ui/Label.h"
#include "events/AchievementDataManager.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/rows/Achievement.h"
#include "events/welfare/ui/SignIn.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/rows/HeroIds.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/AchievementManager.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/SummonStage.h"
#include "items/AllItems.h"
#include "items/GiftDataManager.h"
#include "modes/ui/DailyTask_Window.h"
#include "modes/ui/DravikMainPanel.h"
#include "recharge/Offers.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/MembersGift.h"
#include "recharge/ui/MonthCardGift.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "save/MPlayerPrefs.h"
#include "sdk/LBaseData.h"
#include "sdk/pay/LMonthGiftManager.h"
#include "shell/NewFunction.h"
#include "shell/Scene3DManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

// Smallest values of Progress() that pass: 4 itself allows the first activity and the month card,
// 9 the request for stars.
static constexpr int kOffersFromProgress = 4, kFiveStarFromProgress = 9;
// Compared with a draw from 0 to 99, so the values 0 to 29 let the offer through.
static constexpr int kMonthCardPercent = 30;
// These two texts are keys in the player's saved preferences. Renaming one loses the stored mark,
// and the tip or the sign-in window would come up again.
static constexpr const char* kSkinTipSeen = "snst";
static constexpr const char* kSignInShownOn = "SaveFirst";

// Shared by the pop-ups below: none of them opens during a tutorial or while the town is passed
// through.
static bool PopUpsWait() { return TutorialStepAnaly::TutorialPlaying || MainPanelManager::isPassedThrough; }

/// That notice comes only once, so the offers leave it alone and wait for the next showing.
static bool AnnouncesAFeature() {
    Ref<Object> notice = UIManagerBase::Instances->Find(PanelName::OpenNewFunctions_Window);
    return notice && notice->IsOn();
}

// ---- Hints and red points

static bool IsJourneyStepDone() {
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    // A finished journey has no step to point at. Before that, the current step can still be null,
    // which counts as not done.
    if (journey->IsEndJoureny()) return false;
    Shared<Achievement> step = journey->getCurrentHeroJourney();
    return step && step->isReached;
}

void MainPanelManager::ShowJourenyHint() {
    // The journey is checked first because the test below reads isReached.
    AchievementDataManager::Instance()->CheckHeroJourney();
    // The exchange stands last on purpose: IsMainPanel is used up only when every other condition
    // holds, so a call held back by a pop-up can succeed later.
    if (IsJourneyStepDone() && !PopUpsWait() && !HasPopUp() && std::exchange(IsMainPanel, false))
        OpneHerosHeroTourism();
}

void MainPanelManager::OpneHerosHeroTourism() {
    // An id of 0 means that no hero is chosen yet, which leads to the panel instead of the
    // journey's window.
    bool chosen = AchievementDataManager::Instance()->GetSelectHeroId() != 0;
    ShowPanel(chosen ? PanelName::HerosJourney_Window : PanelName::HerosJourneyPanel);
}

void MainPanelManager::SaveNewSkinTip() { MPlayerPrefs::SetInt(kSkinTipSeen, 1); }

void MainPanelManager::ShowHints() {
    BtnJoureny->SetOn(!AchievementDataManager::Instance()->IsEndJoureny());
    JourenyHint->SetOn(IsJourneyStepDone());
    AchHint->SetOn(AchievementManager::CheckAch(true, 0));
    ShopHint->SetOn(UIGameManager::IsFreeBuy());
    vipRedPoint->SetOn(VipPrivilegeShow::HaveNotGot());
    // A missing key reads as 0, so the tip shows until SaveNewSkinTip() stores 1.
    newSkinTip->SetOn(MPlayerPrefs::GetInt(kSkinTipSeen) == 0);
}

void MainPanelManager::ShowOffers() {
    firstChargeObject->SetOn(!OwnsHero(IdOf(Offers::kYorren)));
    androidOnly->SetOn(!OwnsHero(IdOf(Offers::kIsembar)));
    membersGiftButton->SetOn(MembersGift::GetIsBuyMonthCard() ||
                             (LMonthGiftManager::MonthGiftType() == MonthGiftTypeEnum::CM &&
                              LBaseData::GetServerParamI("IsShowCMMonthlyGift", 0) == 1));
}

bool MainPanelManager::CanShowWelfareCenterDot() { return WelfareCenterWindow::CanShowRedDot(); }
bool MainPanelManager::CanShowdailyTaskDot() { return DailyTask_Window::CanShowRedpoint(); }

/// Offers and events also call it during battles, when the town is not there.
void MainPanelManager::SetRedPoint() {
    try {
        giftCenterDot->SetOn(GiftCenterWindow::CanShowRedDot());
        welfareCenterDot->SetOn(CanShowWelfareCenterDot());
        if (Scene3DManager::Instance()) Owner().Get<SummonStage>()->SetShowFreeCallHero();
        dailyTaskRedDot->SetOn(CanShowdailyTaskDot());
        teamPanelRedDot->SetOn(CanShowTeamPanelDot());
        backpackRedDot->SetOn(GiftDataManager::Instance()->HavePackToOpen());
        festivalRedPoint->SetOn(FestivalActivity_CenterManager::CanShowRedDot() &&
                                FestivalActivity_CenterManager::HaveActivity());
    } catch (const std::exception& error) {
        MDebug::Log("the town's red points stay as they are", error);
    }
}

// ---- Pop-ups

/// A carrier's shop takes no stars.
bool MainPanelManager::CanOpenFiveStar() {
    // The key's mere presence blocks the window, whatever its value.
    return !UIGameManager::isSpecialChannel() && Progress() >= kFiveStarFromProgress &&
           !MPlayerPrefs::HasKey(Five_Star_Str);
}

void MainPanelManager::OpenFiveStar() {
    if (HasPopUp() || PopUpsWait() || !CanOpenFiveStar()) return;
    ShowPanel(PanelName::FiveStar_Window);
    MDebug::LogError("五星好评界面");
    // Stored on showing, not on an answer, so a player who closes the window without rating isn't
    // asked again.
    MPlayerPrefs::SetInt(Five_Star_Str, 1);
}

// Returns true if the ads window was opened. ShowCount rises only then, so a call that was held
// back doesn't use up the one showing.
bool MainPanelManager::OpenMianAds() {
    if (UIGameManager::isSpecialChannel() || ShowCount >= 1 || PopUpsWait() || AnnouncesAFeature() ||
        AdsMainManager::GetPlayStatus() != 0 ||
        VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::Opening, VideoPosEnumAndroid::Opening) <= 0)
        return false;
    // Stays unset when no pop-up is open, which is why the parse result is tested before popUp is
    // read. An open pop-up gives way to the ads window, except for the request for stars.
    PanelName popUp;
    if (ParseEnum(UIManagerBase::Instances->JudgeHavePopUpWindow(), popUp) &&
        popUp != PanelName::FiveStar_Window) {
        MDebug::Log("关闭前面打开界面");
        HidePanel(popUp);
    }
    ShowPanel(PanelName::AdsMain_Window);
    ShowCount++;
    return true;
}

void MainPanelManager::OpenFirstActivity() {
    if (yetOpenActivity || PopUpsWait() || AnnouncesAFeature() || Progress() < kOffersFromProgress) return;
    // Set only after all checks have passed, so a call that comes too early or during a notice
    // leaves the chance for a later one.
    yetOpenActivity = true;
    // Owners of the hero get the next offer instead of the window about him.
    if (OwnsHero(HeroIds::kDravik)) return DravikActivityWindow::ShowNextOffer(*this);
    DravikActivityWindow::OnShow(true);
    ShowPanel(PanelName::ActivityDravik_Window);
}

void MainPanelManager::OfferMonthCard() {
    // The draw is made only when the gift can be shown, and its result isn't stored: the next call
    // draws again.
    if (MonthCardGift::CanShowGift() && Random::Range(0, 100) < kMonthCardPercent && !HasPopUp() &&
        !PopUpsWait() && !UIGameManager::IsiOS() && Progress() >= kOffersFromProgress &&
        !UIGameManager::isSpecialChannel())
        ShowPanel(PanelName::MonthCardGift_Window);
}

void MainPanelManager::AutoPopUpDaySign() {
    std::string today = DateText(TimeDataManager::DateToKeep());
    // At most one showing per day, compared as text with the day stored last.
    if (MPlayerPrefs::GetString(kSignInShownOn) == today || PopUpsWait()) return;
    // Nothing is stored when neither calendar has an award, so a later call on the same day can
    // still open the window.
    if (!SignInSevenDay::CheckCanGetAward() && !SignInTwentyOneDay::CheakCanGetAward()) return;
    ShowPanel(PanelName::SignInAward_Window);
    MPlayerPrefs::SetString(kSignInShownOn, today);
}
