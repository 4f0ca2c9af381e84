#include "hub/ui/MainPanelManager.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/festival/ui/NewYearPages.h"
#include "events/web/ActivitySystem.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "hub/TutorialStepAnaly.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/AllChectManager.h"
#include "items/shop/ui/WShopManager.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "sdk/LChannelID.h"
#include "sdk/LTolvane.h"
#include "sdk/SendData.h"
#include "sdk/ZRVSDK.h"
#include "shell/NewFunction.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Settings.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(MainPanelManager, BasePanel<MainPanelManager>) {
    FIELD(isTest);
    FIELD(HeadImage);
    FIELD(headBoxBG);
    FIELD(EXP);
    FIELD(Name);
    FIELD(Level);
    FIELD(vipLevel);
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
    FIELD(vipRedPoint);
    FIELD(giftCenterDot);
    FIELD(welfareCenterDot);
    FIELD(dailyTaskRedDot);
    FIELD(teamPanelRedDot);
    FIELD(backpackRedDot);
    FIELD(festivalRedPoint);
    FIELD(newSkinTip);
    FIELD(newUnionTip);
    FIELD(ActivityScroll);
    FIELD(pointZirel);
    FIELD(pointInfinityChallenge);
    FIELD(cdText1);
    FIELD(cdText2);
    FIELD(Teach22);
    FIELD(Teach33_1);
    FIELD(SecondStarTeach);
    FIELD(Teach34_1);
    FIELD(Teach25_2_1);
    FIELD(teach_gonghui1);
    FIELD(teach_gonghui2);
    FIELD(teach_hangkong);
    FIELD(TutorialUITrigger);
    FIELD(TouchArea);
    FIELD(POS_X);
    FIELD(CameraPos);
    FIELD(CameraRot);
    FIELD(CameraSmall_Width);
    FIELD(FCPos);
    FIELD(FCRot);
    FIELD(DesPos);
    FIELD(lightVariationName);
    FIELD(callHeroName);
    OPERATION(ThisReturn);
    OPERATION(Teach_gonghui1);
    OPERATION(GotoPVP);
    OPERATION(GotoPlot);
    OPERATION(ClickChioceHeadImg);
    OPERATION(BtnGoHeroMapPanel);
    OPERATION(BtnGoShopPanel);
    OPERATION(EnterPVPModle);
    OPERATION(ShowChatwindow);
    OPERATION(CloseChatwindow);
    OPERATION(BtnOfShowRankList);
    OPERATION(BtnOfOpenUnionScene);
    OPERATION(BtnOfHomeEnter);
    OPERATION(BtnOfShowActivity);
    OPERATION(BtnOfOpenZiRelMain);
    OPERATION(BtnOfOpenInfinityChallenge);
    OPERATION(BtnOfDayWelfare);
    OPERATION(BtnOfDayCharging);
    OPERATION(BtnToChargingGift);
    OPERATION(BtnOf136Charging);
    OPERATION(BtnToChargingDouble);
    OPERATION(BtnOfOpenGiftCenter);
    OPERATION(BtnOfOpenWelfareCenter);
    OPERATION(BtnOfOpenDailyTask);
    OPERATION(BtnOfFirstCharge);
    OPERATION(BtnOpenIsembarGift);
    OPERATION(BtnToFestivalActivityCenter);
    OPERATION(BtnOfToMembersGift);
    OPERATION(BtnOfToIOSLengendGift);
    OPERATION(BtnOfTo4399);
    OPERATION(BtnOfToOppo);
    OPERATION(BtnForJiangsheng);
    OPERATION(BtnOfFreeGold);
    OPERATION(BtnOfFreeDiamond);
    OPERATION(OpneHerosHeroTourism);
    OPERATION(Test);
    OPERATION(BtnAddExp);
    OPERATION(BtnOfTestClearFiveStar);
    OPERATION(EnterTutorial);
    OPERATION(DeleteKey);
    OPERATION(TouchDown);
    OPERATION(TouchDrag);
    OPERATION(SwapModel);
    OPERATION(CameraEffect);
    OPERATION(CloseEffect);
}

namespace {

constexpr int kActivityPage = 1;
constexpr int kSnapshotPercent = 10;
constexpr int kLeaderboardProgress = 18;
constexpr int kSummonTab = 0;
constexpr const char* kNoConnection = "There is currently no internet connection!";

constexpr float kBannerSeconds = 10, kBannerSlideSeconds = 1;
constexpr float kBannerOffset = 150, kBannerDotFrom = 40;

/// Numbers in UIGameManager::Teach.
constexpr int kJourneyTutorial = 13, kSummonTutorial = 19, kSuperSummonTutorial = 20;

void Ask(const std::string& text) { TipsWindow::Instance()->CreatPopWindow(text, {}, {}, true); }

/// For a player who left between the first win and the summon that it pays for.
constexpr int kHesker = IdOf(AllItems::HeskerHero);

void SummonSecondHero() {
    constexpr int kFragments = 10;
    if (MainPanelManager::GetTutorial("autoGet") == 0) {
        // The win panel's own summon has taken them already when the hero is owned.
        if (!RoleDataManager::Instance()->IsOwnRole(kHesker))
            ItemsManager::UseItem(
                AllItems::HeskerFragment, kFragments, {}, [] {}, LPayReason::BuyItem, 0, 1, true);
        MainPanelManager::SetTutorial("autoGet", 1);
    }
    RoleDataManager::Instance()->RoleActivation(kHesker, 1, 1);
}

}  // namespace

int MainPanelManager::Progress() { return PlayerDataManager::Instance()->Player.Scene; }
bool MainPanelManager::HasPopUp() { return !UIManagerBase::Instances->JudgeHavePopUpWindow().empty(); }
bool MainPanelManager::OwnsHero(int id) { return RoleDataManager::Instance()->IsOwnRole(id); }

// ---- Showing and hiding

void MainPanelManager::_Awake() { JudegeCamreaPos(); }

/// Pop-ups and tutorials hold each other back, so their order matters.
void MainPanelManager::_OnEnable() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    SetCd(kGoldVideo, -1);
    SetCd(kDiamondVideo, -1);
    if (!isPassedThrough) hub->IsOpenActivityWindow(kActivityPage);
    hub->SetCover_MainMask(false);
    ShowChannelButtons();
    HeadImage->Owner().Get<Button>()->SetInteractable(false);
    CallLater("SetHeadImageButton", 1, 0, [this] { SetHeadImageButton(); });
    ShowTown();
    hub->ShowConsumeAndSetting(true);
    if (!isPassedThrough) hub->JudgeOpenNFuntion();
    UIManagerBase::Instances->CleanUIPanel();
    hub->SetReturnButton(false);

    if (HasPopUp())
        StartRoutine(TeachWhenAlone());
    else
        PlayDueTutorial();
    IsFromGetHeroPanel = false;
    IsMainPanel = true;
    ShowJourenyHint();
    IsExistence = true;
    LightVariation();
    OpenFiveStar();
    if (!OpenMianAds() && !hub->isSpecialChannel()) OpenFirstActivity();
    OfferMonthCard();
    SendData::SendDatas(kSnapshotPercent);
    CallLater("ShowActivityButton", 0, 2 * kBannerSeconds, [this] { ShowActivityButton(); });
    CallLater("ShowActivityButton2", kBannerSeconds, 2 * kBannerSeconds, [this] { ShowActivityButton2(); });
    NewYearLuckyBagManager::DailyAddBless();
    NewYearDiamondReturnManager::UpdateLoginDayNum();
    if (TimeDataManager::isServerTime && !HasPopUp() && Settings::Int("signInPopUp", 1)) AutoPopUpDaySign();
}

void MainPanelManager::Draw() {
    ShowProfile();
    ShowHints();
    ShowOffers();
    activityIcon->SetOn(ActivitySystem::HaveActivity().has_value());
    tournament->SetOn(IsOpenAt(NewFunction::PVP, Progress()));
    dailyTaskButton->SetOn(TimeDataManager::Instance()->GetTotalGameDay() > 0);
    second = ChargeRebate::GetRemainMinutes() * 60.0;
    chargeRebates->SetOn(second > 0);
}

void MainPanelManager::_OnDisable() {
    CancelAllCalls();
    StopAllRoutines();
    HideTown();
    UIGameManager::SetReturnButton(true);
    IsExistence = false;
}

void MainPanelManager::OnFrame() {
    if (SaveDataManager::returnUpdate) return;
    ClickModel();
    if (second > 0) second -= Time::RealDelta();
    if (second <= 0) chargeRebates->SetOn(false);
    if (float x = ActivityScroll->LocalPosition().x; std::abs(x) > kBannerDotFrom) ShowBannerDot(x > 0);
    ShowCd1();
    ShowCd2();
}

void MainPanelManager::ShowChannelButtons() {
    bool editor = UIGameManager::IsEditor();
    rankPanelButton->SetOn(LBaseData::GetServerParamI("OpenRank", 0) == 0);
    FestivalButton->SetOn(FestivalActivity_CenterManager::HaveActivity());
    if (editor)
        androidOnly2->SetOn(true);
    else
        ZRVSDK::checkIsVideoReady(Weak(this, [this](bool ready) { androidOnly2->SetOn(ready); }));
    iosOnly->SetOn(false);
    sign4399Button->SetOn(editor ||
                          (LChannelID::Is4399() && LBaseData::GetServerParamI("4399CDKey", 0) == 1));
    if (LChannelID::IsOppo()) signOppoButton->SetOn(true);
}

void MainPanelManager::ShowProfile() {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    HeadImage->sprite = UIGameManager::RoleIcon[profile->Player.icon];
    Name->SetText(profile->Player.PlayerName);
    int needed = profile->getLevelUpExp();
    EXP->fillAmount = needed > 0 ? static_cast<float>(profile->Player.Exp) / static_cast<float>(needed) : 1;
    Level->SetText(NumberText(profile->Player.Level));
    vipLevel->SetText(NumberText(VipTowerSys::VipLevel()));
    MyExtendScript::SetSprite(headBoxBG,
                              UIGameManager::headBoxSprite(VipTowerSys::GetCurrentVipInfo().headBox));
}

void MainPanelManager::SetHeadImageButton() { HeadImage->Owner().Get<Button>()->SetInteractable(true); }

void MainPanelManager::ShowActivityButton() {
    Tween::MoveLocalX(ActivityScroll, kBannerOffset, kBannerSlideSeconds);
    ShowBannerDot(true);
}

void MainPanelManager::ShowActivityButton2() {
    Tween::MoveLocalX(ActivityScroll, -kBannerOffset, kBannerSlideSeconds);
    ShowBannerDot(false);
}

void MainPanelManager::ShowBannerDot(bool first) {
    pointZirel->SetOn(first);
    pointInfinityChallenge->SetOn(!first);
}

// ---- Tutorials

/// A speech below a window can't be read.
Routine MainPanelManager::TeachWhenAlone() {
    co_await Until([] { return !HasPopUp(); });
    PlayDueTutorial();
}

/// The first test that starts a tutorial stops the rest.
void MainPanelManager::PlayDueTutorial() {
    auto due = [](const char* key, int value) {
        return !TutorialStepAnaly::TutorialPlaying && GetTutorial(key) == value;
    };
    if (due("teach22", 0)) TutorialStepAnaly::BeginTutorial(Teach22);
    if (due("Teach15", 1)) {
        SetTutorial("Teach15", 2);
        const auto& team =
            UIGameManager::Instance()->ToPlayRole;  // the lesson points at Hesker's place in it
        if (team.back() && team.back()->BaseID() == kHesker)
            TutorialStepAnaly::BeginTutorial(SecondStarTeach);
    }
    if (due("Teach18", 1)) {
        UIGameManager::ToPlayTutorial(kSummonTutorial);
        AllChectManager::ResetTeach();
        SetTutorial("Teach18", 2);
    }
    if (due("Teach20", 1)) {
        SetTutorial("Teach20", 2);
        UIGameManager::ToPlayTutorial(kSuperSummonTutorial);
    }
    if (due("teach22", 1) && due("Teach12", 0)) TutorialStepAnaly::BeginTutorial(Teach33_1);
    if (due("Teach12", 2)) TutorialStepAnaly::BeginTutorial(Teach34_1);
    if (due("Teach11", 1) && GetTutorial("Teach12") != 1) {
        SummonSecondHero();
        TutorialStepAnaly::BeginTutorial(Teach25_2_1);
    }
    if (due("teach22", 1) && due("Teach12", 3) && due("Teach11", 2)) {
        MDebug::Log("点击卢玛之旅成就");
        UIGameManager::ToPlayTutorial(kJourneyTutorial);
    }
}

void MainPanelManager::OpenAllTrigger(bool Open) {
    for (auto& trigger : TutorialUITrigger) trigger->SetOn(Open);
    if (!Open && IsExistence) CalculCameraSamllVB();  // the hero comes back onto the summon stage
}

void MainPanelManager::ToPlayTutorial(Ref<Object> teach) {
    TutorialStepAnaly::BeginTutorial(teach->Get<TutorialSystem>());
}
void MainPanelManager::Teach_gonghui1() { TutorialStepAnaly::BeginTutorial(teach_gonghui1); }
void MainPanelManager::StartHomeTeach() { TutorialStepAnaly::BeginTutorial(teach_hangkong); }

// ---- Ways to the features

PanelName MainPanelManager::CheckCondition(PanelName name) {
    return CheckGates(name, isTest ? std::numeric_limits<int>::max() : Progress());
}

/// The touch that pressed the button must not also act on a building behind it.
void MainPanelManager::OpenFromButton(PanelName name, bool openMask) {
    isClick = false;
    ShowPanel(name, openMask);
}

void MainPanelManager::ThisReturn() {
    MDebug::Log(222);
    auto leave = [] {
        Ref<UIGameManager> hub = UIGameManager::Instance();
        hub->StartRoutine(hub->ToCover({}));
    };
    TipsWindow::Instance()->CreatPopWindow("Leave the town for the title screen?", leave, {}, true);
}

void MainPanelManager::GotoPVP() { ShowPanel(PanelName::PvpSelectPanel); }
void MainPanelManager::GotoPlot() { ShowPanel(PanelName::TollgatePanel); }
void MainPanelManager::ClickChioceHeadImg() { ShowPanel(PanelName::PlayerHeadPanel_Window); }
void MainPanelManager::BtnOfOpenZiRelMain() { ShowPanel(PanelName::QuorlenMissionSelect); }
void MainPanelManager::BtnOfOpenInfinityChallenge() { ShowPanel(PanelName::UniverseChaseOrdersPanel); }
void MainPanelManager::BtnOfShowActivity() { OpenFromButton(PanelName::DailyActivity_Window); }
void MainPanelManager::BtnOfOpenGiftCenter() { OpenFromButton(PanelName::GiftCenter_Window); }
void MainPanelManager::BtnOfOpenWelfareCenter() { OpenFromButton(PanelName::WelfareCenter_Window); }
void MainPanelManager::BtnOfOpenDailyTask() { OpenFromButton(PanelName::DailyTask_Window); }
void MainPanelManager::BtnOfFirstCharge() { OpenFromButton(PanelName::YorrenGift_Window, false); }
void MainPanelManager::BtnOpenIsembarGift() { OpenFromButton(PanelName::IsembarGift_Window, false); }
void MainPanelManager::BtnOfToMembersGift() { OpenFromButton(PanelName::MembersGift_Window); }
void MainPanelManager::BtnOfToIOSLengendGift() { OpenFromButton(PanelName::IOSLegendMemberGift_Window); }
void MainPanelManager::BtnOfTo4399() { OpenFromButton(PanelName::Sign4399_Window); }
void MainPanelManager::BtnOfToOppo() {
    LTolvane::Instance()->jumpOPPOGameCenter([](bool) {});
}

void MainPanelManager::BtnGoHeroMapPanel() {
    ShownHero::allOnMap = true;
    ShowPanel(PanelName::HerosMapPanel);
}

void MainPanelManager::BtnGoShopPanel() {
    WShopManager::OnShow(kSummonTab);
    ShowPanel(PanelName::WShopPanel);
}

void MainPanelManager::BtnOfDayWelfare() {
    WelfareCenterWindow::OnShow(WELFARE_ENUM::Daily);
    BtnOfOpenWelfareCenter();
}

void MainPanelManager::BtnOfDayCharging() {
    GiftCenterWindow::OnShow(GIFT_ENUM::ChargeGift);
    BtnOfOpenGiftCenter();
}

void MainPanelManager::BtnOf136Charging() {
    GiftCenterWindow::OnShow(GIFT_ENUM::SmallPacks);
    BtnOfOpenGiftCenter();
}

void MainPanelManager::BtnToChargingDouble() {
    GiftCenterWindow::OnShow(GIFT_ENUM::TwoForOne);
    BtnOfOpenGiftCenter();
}

void MainPanelManager::BtnToFestivalActivityCenter() {
    FestivalActivity_CenterManager::OnShow(FESTIVAL_ENUM::GoldenEggs);
    OpenFromButton(PanelName::FestivalCenter_Window);
}

void MainPanelManager::BtnForJiangsheng(int mapID) {
    UIGameManager::Instance()->EnterSpecialLevel(mapID, std::nullopt, GameType::Normal);
}

void MainPanelManager::EnterPVPModle() {
    if (!TutorialStepAnaly::TutorialPlaying) {
        if (!LTolvane::IsOnline() || !TimeDataManager::isServerTime)
            return UIGameManager::CreatTips(
                "The battle function needs to connect to the network, please open the network and try "
                "again!");
        if (LTolvane::Instance()->UID().empty())
            return Ask(
                "The current state can not enter the arena, \n Please restart the game in the connected "
                "network state and try again!\n[Error code:10008]");
        if (std::ranges::any_of(UIGameManager::Instance()->ToPlayRoleID, [](int id) { return id < 0; }))
            return Ask("Less than three characters can't enter the battle");
    }
    GotoPVP();
}

void MainPanelManager::ShowChatwindow() {
    if (!LTolvane::IsOnline()) return UIGameManager::CreatTips(kNoConnection);
    if (!IsOpenAt(NewFunction::Guild, Progress()))
        return UIGameManager::CreatTips("Can be opened after pass 3-9");
    OpenFromButton(PanelName::Chat_Window);
}

void MainPanelManager::BtnOfShowRankList() {
    isClick = false;
    if (Progress() < kLeaderboardProgress)
        return UIGameManager::CreatTips("Pass 2-9 to open the leaderboard!");
    ShowPanel(PanelName::RankManagerPanel_Window);
}

// ---- The hometown, which has a scene of its own

void MainPanelManager::OpenHomeScene() {
    if (!IsRunning(homeCoroutline)) homeCoroutline = StartRoutine(OpenHome());
}

Routine MainPanelManager::OpenHome() {
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene("jiayuan");
    co_await Until([&] { return load->done; });
    ShowPanel(PanelName::HomeDisplayPanel);
}

// ---- For developers

void MainPanelManager::Test() {
    if (UIGameManager::AllowTestButton) UIGameManager::ToPlayTutorial(0);
}

void MainPanelManager::BtnAddExp() {
    if (UIGameManager::AllowTestButton) UIGameManager::SetPlayData(100000, true);
}

void MainPanelManager::BtnOfTestClearFiveStar() {
    if (!UIGameManager::AllowTestButton) return;
    MPlayerPrefs::DeleteKey(Five_Star_Str);
    MDebug::Log("清除五星好评存档");
}

void MainPanelManager::EnterTutorial() {
    if (UIGameManager::AllowTestButton)
        UIGameManager::Instance()->EnterLevel("CGtest_G", GameType::Tutorial, true);
}

void MainPanelManager::DeleteKey() {
    if (!UIGameManager::AllowTestButton) return;
    MPlayerPrefs::DeleteKey(FIRST_ENTER_UNION);
    MPlayerPrefs::DeleteKey(FIRST_Search_UNION);
}
