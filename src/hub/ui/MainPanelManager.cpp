/*
 * Switches the town's buttons and dots from the state of other managers and opens windows that
 * nobody asked for. Showing the panel runs a fixed sequence: hub state and the new-feature check,
 * then lessons and achievements, then the turns of TownOffers. Bring() collects what already lies
 * over the town and lets the offers object choose the panel for a turn. Draw() and SetRedPoint()
 * set their objects anew from current state, so calling them again is enough to refresh. While
 * isPassedThrough is set, the notices and offers are held back.
 */
#include "hub/ui/MainPanelManager.h"

#include "events/AchievementDataManager.h"
#include "events/festival/DiamondReturn.h"
#include "events/festival/LuckyBags.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/web/ActivitySystem.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/RoleDataManager.h"
#include "hub/TeamDots.h"
#include "hub/TownLessons.h"
#include "hub/ui/AchievementManager.h"
#include "hub/ui/town/SummonStage.h"
#include "hub/ui/town/TownWays.h"
#include "items/GiftDataManager.h"
#include "modes/ui/DailyTask_Window.h"
#include "modes/ui/DravikMainPanel.h"
#include "recharge/Offers.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/MembersGift.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "sdk/LBaseData.h"
#include "sdk/LChannelID.h"
#include "sdk/SendData.h"
#include "sdk/ZRVSDK.h"
#include "sdk/pay/LMonthGiftManager.h"
#include "shell/NewFunction.h"
#include "shell/Scene3DManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/shop/ui/SkinShopManager.h"

FIELDS(MainPanelManager, BasePanel<MainPanelManager>) {
    FIELD(isTest);
    FIELD(rankPanelButton);
    FIELD(FestivalButton);
    FIELD(androidOnly);
    FIELD(androidOnly2);
    FIELD(iosOnly);
    FIELD(sign4399Button);
    FIELD(signOppoButton);
    FIELD(membersGiftButton);
    FIELD(activityIcon);
    FIELD(tournament);
    FIELD(firstChargeObject);
    FIELD(dailyTaskButton);
    FIELD(chargeRebates);
    FIELD(BtnJoureny);
    FIELD(ShopHint);
    FIELD(JourenyHint);
    FIELD(AchHint);
    FIELD(giftCenterDot);
    FIELD(welfareCenterDot);
    FIELD(dailyTaskRedDot);
    FIELD(teamPanelRedDot);
    FIELD(backpackRedDot);
    FIELD(festivalRedPoint);
    FIELD(newSkinTip);
    FIELD(memberDot);
    FIELD(legendDot);
    OPERATION(CloseChatwindow);
}

static constexpr int kActivityPage = 1;
static constexpr int kSnapshotPercent = 10;

static int StoryProgress() { return PlayerDataManager::Instance()->Player.Scene; }
static bool OwnsHero(AnyItem id) { return RoleDataManager::Instance()->IsOwnRole(IdOf(id)); }

// ---- Showing and hiding

void MainPanelManager::_Awake() { AdsMainManager::Closed.Add(this, &MainPanelManager::OpenFirstActivity); }

/// Pop-ups and lessons hold each other back, so their order matters.
void MainPanelManager::_OnEnable() {
    // Set before anything is brought up, because the new-feature notice reads it on closing to
    // decide whether the buildings can take its picture.
    IsExistence = true;
    IsFromGetHeroPanel = false;
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (!isPassedThrough) hub->IsOpenActivityWindow(kActivityPage);
    hub->SetCover_MainMask(false);
    hub->ShowConsumeAndSetting(true);
    // Must come before the turns below: Bring() looks whether the notice is on and passes that to
    // the offers.
    if (!isPassedThrough) hub->JudgeOpenNFuntion();
    UIManagerBase::Instances->CleanUIPanel();
    hub->SetReturnButton(false);
    ShowChannelButtons();

    Owner().Get<TownLessons>()->Begin();
    AchievementDataManager::Instance()->CheckHeroJourney();
    AchievementDataManager::Instance()->CheckMissionAchievement();  // the dot at Deeds tells of them
    // Granted again at each showing, and before the turns, since Take() works on this same object.
    offers.journeyMayOpen = true;
    // Turns run in the order of the enum, from 0 to kTurns - 1. Each one looks at the open windows
    // afresh, so a window opened by an early turn is seen by the later ones.
    for (int turn = 0; turn < TownOffers::kTurns; turn++) Bring(static_cast<TownOffers::Turn>(turn));

    SendData::SendDatas(kSnapshotPercent);
    LuckyBags::DailyAddBless();
    DiamondReturn::UpdateLoginDayNum();
}

// Undoes what _OnEnable set for the town: other panels get the return button back, and code that
// tests IsExistence stops reaching for the town.
void MainPanelManager::_OnDisable() {
    UIGameManager::SetReturnButton(true);
    IsExistence = false;
}

void MainPanelManager::OnFrame() {
    // While returnUpdate is set, the countdown stands still and the button keeps its state.
    if (SaveDataManager::returnUpdate) return;
    // Counts in real time, so a changed time scale doesn't stretch the event. With 0.01 s left and
    // a frame of 0.02 s, second becomes -0.01 and the button goes off in the same frame.
    if (second > 0) second -= Time::RealDelta();
    if (second <= 0) chargeRebates->SetOn(false);
}

PanelName MainPanelManager::CheckCondition(PanelName name) {
    // In a test build of the layout the progress passed on is the largest int, so a gate that asks
    // for a minimum stage is met.
    return CheckGates(name, isTest ? std::numeric_limits<int>::max() : StoryProgress());
}

// ---- What comes by itself

bool MainPanelManager::HasPopUp() { return !UIManagerBase::Instances->JudgeHavePopUpWindow().empty(); }

// Gathers the open pop-up and the state of the new-feature notice, then asks offers.Take() which
// panel is due for this turn. Null means that nothing opens now.
void MainPanelManager::Bring(TownOffers::Turn turn) {
    if (isPassedThrough) return;
    TownOffers::Above above;
    ParseEnum(UIManagerBase::Instances->JudgeHavePopUpWindow(), above.popUp);
    Ref<Object> notice = UIManagerBase::Instances->Find(PanelName::OpenNewFunctions_Window);
    // The notice's object can exist while it is switched off, so finding it isn't enough.
    above.announces = notice && notice->IsOn();

    const PanelName due = offers.Take(turn, above);
    if (due == PanelName::Null) return;
    if (due == PanelName::ActivityDravik_Window) return DravikActivityWindow::ShowFirstOffer();
    // The ads window takes the place of an open pop-up instead of lying over it. With
    // SignInAward_Window open, that one is hidden first; FiveStar_Window is left as it is.
    if (due == PanelName::AdsMain_Window && above.popUp != PanelName::Null &&
        above.popUp != PanelName::FiveStar_Window) {
        MDebug::Log("关闭前面打开界面");
        HidePanel(above.popUp);
    }
    ::Bring(due);
}

// ---- Buttons and dots

void MainPanelManager::Draw() {
    ShowHints();
    ShowOffers();
    tournament->SetOn(IsOpenAt(NewFunction::PVP, StoryProgress()));
    // Hidden as long as the count of game days is 0.
    dailyTaskButton->SetOn(TimeDataManager::Instance()->GetTotalGameDay() > 0);
}

void MainPanelManager::ShowChannelButtons() {
    bool editor = UIGameManager::IsEditor();
    // Without a value from the server the fallback 0 applies and the button shows; a value other
    // than 0 hides it.
    rankPanelButton->SetOn(LBaseData::GetServerParamI("OpenRank", 0) == 0);
    FestivalButton->SetOn(FestivalActivity_CenterManager::HaveActivity());
    // Outside the editor the button keeps its present state until the video check answers. The
    // answer may come when the panel is gone, hence Weak.
    if (editor)
        androidOnly2->SetOn(true);
    else
        ZRVSDK::checkIsVideoReady(Weak(this, [this](bool ready) { androidOnly2->SetOn(ready); }));
    iosOnly->SetOn(false);
    sign4399Button->SetOn(editor ||
                          (LChannelID::Is4399() && LBaseData::GetServerParamI("4399CDKey", 0) == 1));
    // Switched on for this channel and never off here, so on other channels the state from the
    // layout stays.
    if (LChannelID::IsOppo()) signOppoButton->SetOn(true);
}

void MainPanelManager::ShowHints() {
    Ref<AchievementDataManager> journey = AchievementDataManager::Instance();
    BtnJoureny->SetOn(!journey->IsEndJoureny());
    // An exception from the journey data costs no more than its own hint: JourenyHint keeps its
    // state and the hints below are still set.
    try {
        journey->CheckHeroJourney();
        JourenyHint->SetOn(journey->IsStepDone());
    } catch (const std::exception&) {
        MDebug::Log("joureny error");
    }
    AchHint->SetOn(AchievementManager::CheckAch(true, 0));
    ShopHint->SetOn(UIGameManager::IsFreeBuy());
    newSkinTip->SetOn(SkinShopManager::IsNew());
}

void MainPanelManager::ShowOffers() {
    activityIcon->SetOn(ActivitySystem::HaveActivity().has_value());
    // Minutes become seconds, 5 minutes giving 300, and OnFrame counts them down. A new Draw()
    // replaces the running count with a fresh one.
    second = ChargeRebate::GetRemainMinutes() * 60.0;
    chargeRebates->SetOn(second > 0);
    firstChargeObject->SetOn(!OwnsHero(Offers::kYorren));
    androidOnly->SetOn(!OwnsHero(Offers::kIsembar));
    // Either condition is enough: a month card already bought, or the CM gift type together with a
    // server value of exactly 1.
    membersGiftButton->SetOn(MembersGift::GetIsBuyMonthCard() ||
                             (LMonthGiftManager::MonthGiftType() == MonthGiftTypeEnum::CM &&
                              LBaseData::GetServerParamI("IsShowCMMonthlyGift", 0) == 1));
}

bool MainPanelManager::CanShowTeamPanelDot() { return TeamDots::CanShowRedpoint(); }
bool MainPanelManager::CanShowWelfareCenterDot() { return WelfareCenterWindow::CanShowRedDot(); }
bool MainPanelManager::CanShowdailyTaskDot() { return DailyTask_Window::CanShowRedpoint(); }

/// Offers and events also call it during battles, when the town is not there.
void MainPanelManager::SetRedPoint() {
    // One try covers all dots. If a check throws, the dots before it are already new, while its
    // own and those after it keep their old state.
    try {
        giftCenterDot->SetOn(GiftCenterWindow::CanShowRedDot());
        welfareCenterDot->SetOn(CanShowWelfareCenterDot());
        // The summon stage needs the 3D scene, so its mark is left out when there is none.
        if (Scene3DManager::Instance()) Owner().Get<SummonStage>()->SetShowFreeCallHero();
        dailyTaskRedDot->SetOn(CanShowdailyTaskDot());
        teamPanelRedDot->SetOn(CanShowTeamPanelDot());
        backpackRedDot->SetOn(GiftDataManager::Instance()->HavePackToOpen());
        memberDot->SetOn(Memberships::kMember.IsDue());
        legendDot->SetOn(Memberships::kLegend.IsDue());
        festivalRedPoint->SetOn(FestivalActivity_CenterManager::CanShowRedDot() &&
                                FestivalActivity_CenterManager::HaveActivity());
    } catch (const std::exception& error) {
        MDebug::Log("the town's red points stay as they are", error);
    }
}

// ---- For other panels

void MainPanelManager::GotoPVP() { Owner().Get<TownWays>()->Run("GotoPVP"); }
void MainPanelManager::GotoPlot() { Owner().Get<TownWays>()->Run("GotoPlot"); }
void MainPanelManager::OpenHomeScene() { TownWays::OpenHomeScene(); }
void MainPanelManager::CloseChatwindow() { Close(PanelName::Chat_Window); }
void MainPanelManager::OpenAllTrigger(bool Open) { Owner().Get<TownLessons>()->OpenAllTrigger(Open); }
