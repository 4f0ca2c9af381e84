/*
 * Runs the title screen from its first frame until the game is entered. A mask covers the screen
 * while LoadBackdrop works; Draw shows the start button once the backdrop, the archive check and
 * the server's time are settled, and the delayed UpdateUID shows it in any case. BtnOfStartGame
 * then tests the network, and EnterGame picks the way by the "FirstCG" tutorial. The static flags
 * outlive the panel, so steps meant for one run aren't repeated by a later title screen.
 */
#include "title/ui/CoverManager.h"

#include "chat/MailSystem.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "hub/ui/MainPanelManager.h"
#include "net/ui/GameArchiveManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/SendData.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LPaymentSDK.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"
#include "shell/ui/DOAlpha.h"
#include "title/CloudCheck.h"
#include "title/WelcomeGifts.h"

FIELDS(CoverManager, BasePanel<CoverManager>) {
    FIELD(uid);
    FIELD(mailNum);
    FIELD(BtnStartGame);
    FIELD(cdkeyObj);
    FIELD(CDKeyWindow);
    FIELD(inputCDKey);
    FIELD(gameArchiveButton);
    FIELD(restoreButton);
    FIELD(exitButton);
    FIELD(gameRemind);
    FIELD(loadingMask);
    FIELD(normalBG);
    FIELD(vipBG);
    FIELD(Buttons);
    FIELD(ButtonImage);
    FIELD(LinkLineGift);
    FIELD(BtnMoreGame);
    FIELD(AboutBox);
    FIELD(HelpBox);
    FIELD(AboutText);
    FIELD(HelpText);
    FIELD_OPTIONAL(btnQHLogin);
    FIELD_OPTIONAL(btnMomoLogin);
    FIELD(showLoading);
    OPERATION(BtnOfStartGame);
    OPERATION(OpenButtons);
    OPERATION(OpenKefu);
    OPERATION(OpenMail);
    OPERATION(OpenActivityPage);
    OPERATION(SureGetOnlineGift);
    OPERATION(CancelOnlineGift);
    OPERATION(StartMoreGame);
    OPERATION(GetAbout);
    OPERATION(GetHelp);
    OPERATION(CloseBox);
    OPERATION(ExitGame);
    OPERATION(ChannelLogin);
    OPERATION(BtnOfCloseGameRemind);
    OPERATION(BtnTestOpenAirport);
    OPERATION(OnRestoreTransaction);
    OPERATION(BtnOfOpenArchivePanel);
    OPERATION(ShowCDKeyWindow);
    OPERATION(GetCDKey);
}

// Done once in a run, however many title screens there are.
static bool showLoadingMask, yetOpenADPage, showGameRemind, initOperator, isOpen;

// Null when there is no payment object or it has no SDK, so test the result at each use.
LPaymentSDK* CoverManager::Payment() {
    Ref<LPayment> payment = LPayment::Instance();
    return payment && payment->paySDK ? &*payment->paySDK : nullptr;
}

void CoverManager::ReadOldData() {
    MPlayerPrefs::GetString(CloudCheck::SAVE_YET_CHECK_ARCHIVE);
    // The values read here are dropped; the calls matter only for what MPlayerPrefs does on a
    // read. This key has to stay the same as the one in WelcomeGifts::VIPVersionRewards.
    MPlayerPrefs::GetInt("isvipfirstcomein");
    MPlayerPrefs::GetInt("Restore_Transcation");
}

// ---- Start

void CoverManager::_Awake() {
    if (!showLoadingMask) loadingMask->SetOn(true);
    showLoadingMask = true;
    ButtonImage->SetLocalAngles({0, 0, 180});  // as when it was folded in
    StartRoutine(LoadBackdrop());
}

Routine CoverManager::LoadBackdrop() {
    if (UIGameManager::Instance()->isVIPVersion) {
        // The VIP build loads no scene, but waits a frame so that Draw doesn't run from inside
        // _Awake.
        co_await NextFrame();
    } else {
        auto load = World::LoadScene("start");
        // `load` lives in the routine's own frame, so the lambda can hold it by reference across
        // the wait.
        co_await Until([&] { return load->done; });
    }
    backdropIsThere_ = true;
    Draw();
    if (auto fade = loadingMask->Get<DOAlpha>()) fade->SetEnabled(true);
    // From here touches pass through the mask, so the buttons work during the 0.8 s before it is
    // turned off.
    loadingMask->GetOrAdd<FadeGroup>()->takesTouch = false;
    co_await Seconds(0.8f);
    loadingMask->SetOn(false);
}

void CoverManager::_OnEnable() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    normalBG->SetOn(!hub->isVIPVersion);
    vipBG->SetOn(hub->isVIPVersion);
    UIGameManager::ShowConsumeAndSetting(false);
    hub->SetCover_MainMask(false);
    if (backdropIsThere_) loadingMask->SetOn(false);  // the title may have been left while it faded
    // UpdateUID shows the start button without Draw's conditions, so that a missing archive answer
    // or server time doesn't keep it hidden.
    CallLater("UpdateUID", 2, 0, [this] { UpdateUID(); });
    restoreButton->SetOn(false);
    exitButton->SetOn(true);
    if ((LChannelID::IsCU() || LChannelID::IsCT()) && !showGameRemind) {
        gameRemind->SetOn(true);
        showGameRemind = true;
    }
}

void CoverManager::OnFirstFrame() {
    LLog::SetPrintLogTypes(PrintLogLevel::NONE);
    AudioManager::Instance()->PlayBGM(AudioName::TownOpening);
    // Until the server's parameters arrive the default 0 hides the entry; UpdateUID looks again
    // later.
    cdkeyObj->SetOn(LBaseData::GetServerParamI("iscode", 0) == 1);
    if (btnQHLogin) btnQHLogin->SetOn(LBaseData::gameChannel == LGameChannel::奇虎360);
    if (btnMomoLogin) btnMomoLogin->SetOn(LBaseData::gameChannel == LGameChannel::陌陌包);
    uid->SetText("UID:" + UID());
    BtnMoreGame->SetOn(Payment() && Payment()->HaveMoreGame());
    if (Device::IsMobile()) {
        SetIsOpenMusic();
        InitOperator();
    }
    restoreButton->SetOn(false);
    // The flag is raised even when there is no SDK, so the ad page is asked for at most once in a
    // run.
    if (!std::exchange(yetOpenADPage, true) && LTolvane::Instance()) LTolvane::Instance()->GetAdPage();
    if (OnStart) Guard("title screen's start action", OnStart);
    // Has to be read before LookForArchive sets its mark: from then on HasAsked is true while the
    // answer may still be on its way.
    archiveIsSettled_ = CloudCheck::HasAsked();
    DelayAction(1, [this] { DelayCheckArchive(); });
}

bool TitleScreen::IsThere() { return CoverManager::Instance() != nullptr; }

void CoverManager::DelayCheckArchive() {
    // A found archive leaves archiveIsSettled_ false, so Draw doesn't bring up the start button
    // while the question is put. When the service is closed or the save was asked for before, the
    // answer false comes at once and settles it.
    CloudCheck::LookForArchive(Weak(this, [this](bool found) {
        if (found) return DelayAction(0.5f, [this] { OpenGameArchive(); });
        archiveIsSettled_ = true;
        Draw();
    }));
}

void CoverManager::OpenGameArchive() {
    // The new game button carries no action, so the present save simply goes on. LookForArchive
    // has marked the save, so the question isn't put again for it.
    Ask("Discover Cloud Archives\n We have found an archive that is already associated with your account. Do "
        "you want to continue the game with your existing archive or start a new game?",
        {"恢复存档", Weak(this,
                          [this] {
                              GameArchiveManager::OnShow(true);
                              ShowPanel(PanelName::GameArchive_Window, true);
                          })},
        {"新游戏"});
}

std::string CoverManager::UID() {
    // Without an SDK the id is empty, and the label reads just "UID:".
    std::string id = LTolvane::Instance() ? LTolvane::Instance()->UID() : "";
    Log::Info("UID >>> :" + id);
    return id;
}

void CoverManager::UpdateUID() {
    uid->SetText("UID:" + UID());
    BtnStartGame->SetOn(true);
    // The server's parameters may have come only now.
    cdkeyObj->SetOn(LBaseData::GetServerParamI("iscode", 0) == 1);
}

void CoverManager::Draw() {
    int unread = MailSystem::Instance()->GetNotReadMailNum();
    mailNum->SetText(std::to_string(unread));
    mailNum->Owner().Parent()->SetOn(unread > 0);
    gameArchiveButton->SetOn(CloudCheck::IsOpen());
    // Draw only turns the button on; it doesn't hide it again if a condition lapses.
    if (backdropIsThere_ && archiveIsSettled_ && TimeDataManager::isServerTime) BtnStartGame->SetOn(true);
}

void CoverManager::SetIsOpenMusic() {
    if (!Payment()) return;
    bool on = Payment()->IsOpenMusic();
    // The store may silence the game, but doesn't overrule a player who has.
    if (!on || !Preferences::Has("MusicControl")) AudioManager::Instance()->SetMusic(on);
    if (!on || !Preferences::Has("SoundControl")) AudioManager::Instance()->SetSound(on);
}

void CoverManager::InitOperator() {
    if (initOperator) return;
    // Offline, the first call only shows the offer and leaves initOperator false. The next call
    // finds isOpen set and does initialise, online or not; SureGetOnlineGift makes that call 3 s
    // after the player agrees.
    if (!LTolvane::IsOnline() && !isOpen) {
        isOpen = true;
        LinkLineGift->SetOn(true);
        return;
    }
    if (Payment()) Payment()->InitOperator();
    Log::Info("运营商初始化成功");
    initOperator = true;
}

void CoverManager::SureGetOnlineGift() {
    WelcomeGifts::GiveForGoingOnline();
    LinkLineGift->SetOn(false);
    if (Payment()) Payment()->SetMobileNet(true);
    CallLater("InitOperator", 3, 0, [this] { InitOperator(); });
}
void CoverManager::CancelOnlineGift() {
    LinkLineGift->SetOn(false);
    if (Payment()) Payment()->InitOperator();
}

// ---- Into the game

void CoverManager::BtnOfStartGame() {
    // UpdateUID may show the button before the server's time is there, so both conditions are
    // tested at the press.
    if (LTolvane::IsOnline() && TimeDataManager::isServerTime) return EnterGame();
    MDebug::Log(LTolvane::IsOnline());
    Tell(
        "Currently there is no network or the network is not smooth, please confirm the network connection "
        "and try again!");
}

/// One who is past the first chapter is no new player, whatever has become of the tutorials' record.
static void MendTutorials() {
    constexpr int kLastGuidedStage = 9;
    if (PlayerDataManager::Instance()->Player.Scene <= kLastGuidedStage) return;
    // Unlike the lessons below, this one is raised to 2 from any other value, so a 1 is mended as
    // well.
    if (MainPanelManager::GetTutorial("FirstCG") != 2) MainPanelManager::SetTutorial("FirstCG", 2);
    for (auto [lesson, done] :
         {std::pair{"teach22", 2}, {"Teach11", 2}, {"Teach12", 3}, {"Teach18", 2}, {"Teach20", 2}})
        if (MainPanelManager::GetTutorial(lesson) == 0) MainPanelManager::SetTutorial(lesson, done);
    // This one waits for the first look at the team, however late that is. It teaches to add a second hero.
    const auto& team = UIGameManager::Instance()->ToPlayRoleID;
    // A negative id is an empty place: {4, -1, 7} counts 2 heroes, and the lesson is marked as
    // done.
    if (std::ranges::count_if(team, [](int id) { return id >= 0; }) > 1 &&
        !MainPanelManager::IsCompleteTutorial("TeamTeach"))
        MainPanelManager::SetTutorial("TeamTeach", 1);
}

void CoverManager::EnterGame() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    // With pooled asset bundles the role template has to be loaded before the game is entered;
    // until then each press ends in the message.
    if (GameManager::Instance->isAssetbundlePool &&
        !Assets::HasTemplate(Settings::Text("roleBundle", "role_prefab")))
        return Tell("Loading resources!");
    // Comes before "FirstCG" is read, since it may raise the value to 2 and so send an advanced
    // player to the hub and not to the opening.
    MendTutorials();
    // 0 plays the opening level, 1 goes to the choice of the default role, and other values lead
    // to the hub.
    int firstCG = MainPanelManager::GetTutorial("FirstCG");
    if (firstCG == 0) {
        SendPageJumpManager::Instance()->SendPageJump("初始CG场景");
        hub->EnterLevel("CGtest_G", GameType::UI, true);
        HidePanelSelf();
        return;
    }
    if (firstCG == 1) {
        StartRoutine(ToHub(PanelName::SelectDefaultRole));
        return;
    }
    if (std::exchange(showLoading, false))
        hub->ExitLevel(true, {}, PanelName::Null);
    else
        StartRoutine(ToHub(PanelName::MainPanel));
    SendData::SendDatas(50);
}

Routine CoverManager::ToHub(PanelName target) {
    // The main mask goes up before the load, and the title is hidden only when the scene is there.
    // _OnEnable takes the mask down when the title is shown again.
    UIGameManager::Instance()->SetCover_MainMask(true);
    AudioManager::Instance()->StopBGM();
    auto load = World::LoadScene("0-0");
    co_await Until([&] { return load->done; });
    HidePanelSelf();
    ShowPanel(target, true);
}
