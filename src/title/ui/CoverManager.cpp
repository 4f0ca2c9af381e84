#include "title/ui/CoverManager.h"

#include "chat/MailSystem.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "hub/ui/MainPanelManager.h"
#include "items/GoodsInfo.h"
#include "net/SendData.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LPaymentSDK.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"
#include "shell/ui/DOAlpha.h"
#include "shell/ui/TipsWindow.h"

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

CoverManager::CoverManager() = default;
CoverManager::~CoverManager() = default;

// Done once in a run, however many title screens there are.
static bool showLoadingMask, yetOpenADPage, showGameRemind, initOperator, isOpen;

static LPaymentSDK* Payment() {
    Ref<LPayment> payment = LPayment::Instance();
    return payment && payment->paySDK ? &*payment->paySDK : nullptr;
}
static bool IsChannel(int number) { return static_cast<int>(LBaseData::gameChannel) == number; }
constexpr int kQihoo = 1, kMomo = 16;

void CoverManager::ReadOldData() {
    MPlayerPrefs::GetString("3fa2ds1f2");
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
        co_await NextFrame();
    } else {
        auto load = World::LoadScene("start");
        co_await Until([&] { return load->done; });
    }
    if (auto fade = loadingMask->Get<DOAlpha>()) fade->SetEnabled(true);
    co_await Seconds(0.8f);
    loadingMask->SetOn(false);
}

void CoverManager::_OnEnable() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    normalBG->SetOn(!hub->isVIPVersion);
    vipBG->SetOn(hub->isVIPVersion);
    UIGameManager::ShowConsumeAndSetting(false);
    hub->SetCover_MainMask(false);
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
    AudioManager::Instance()->PlayBGM(AudioName::主界面开场);
    cdkeyObj->SetOn(LBaseData::GetServerParamI("iscode", 0) == 1);
    if (btnQHLogin) btnQHLogin->SetOn(IsChannel(kQihoo));
    if (btnMomoLogin) btnMomoLogin->SetOn(IsChannel(kMomo));
    uid->SetText("UID:" + UID());
    BtnMoreGame->SetOn(Payment() && Payment()->HaveMoreGame());
    if (Device::IsMobile()) {
        SetIsOpenMusic();
        InitOperator();
    }
    restoreButton->SetOn(false);
    if (!std::exchange(yetOpenADPage, true) && LTolvane::Instance()) LTolvane::Instance()->GetAdPage();
    if (OnStart) Guard("title screen's start action", OnStart);
    DelayAction(1, [this] { DelayCheckArchive(); });
}

std::string CoverManager::UID() {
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
    Ref<UIGameManager> hub = UIGameManager::Instance();
    hub->SetGetWindowUI({{2, 1, 100}});
    hub->AddAllData(2, 100, OUTPUTTYPE::不发送, 1, true);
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
    if (LTolvane::IsOnline() && TimeDataManager::isServerTime) return EnterGame();
    MDebug::Log(LTolvane::IsOnline());
    TipsWindow::Instance()->CreatTips(
        "Currently there is no network or the network is not smooth, please confirm the network connection "
        "and try again!");
}

/// One who is past the first chapter is no new player, whatever has become of the tutorials' record.
static void MendTutorials() {
    constexpr int kLastGuidedStage = 9;
    if (PlayerDataManager::Instance()->Player.Scene <= kLastGuidedStage) return;
    if (MainPanelManager::GetTutorial("FirstCG") != 2) MainPanelManager::SetTutorial("FirstCG", 2);
    for (auto [lesson, done] :
         {std::pair{"teach22", 2}, {"Teach11", 2}, {"Teach12", 3}, {"Teach18", 2}, {"Teach20", 2}})
        if (MainPanelManager::GetTutorial(lesson) == 0) MainPanelManager::SetTutorial(lesson, done);
    // This one waits for the first look at the team, however late that is. It teaches to add a second hero.
    const auto& team = UIGameManager::Instance()->ToPlayRoleID;
    if (std::ranges::count_if(team, [](int id) { return id >= 0; }) > 1 &&
        !MainPanelManager::IsCompleteTutorial("TeamTeach"))
        MainPanelManager::SetTutorial("TeamTeach", 1);
}

void CoverManager::EnterGame() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (GameManager::Instance->isAssetbundlePool &&
        !Assets::HasTemplate(Settings::Text("roleBundle", "role_prefab")))
        return TipsWindow::Instance()->CreatTips("Loading resources!");
    MendTutorials();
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
    UIGameManager::Instance()->SetCover_MainMask(true);
    AudioManager::Instance()->StopBGM();
    auto load = World::LoadScene("0-0");
    co_await Until([&] { return load->done; });
    HidePanelSelf();
    ShowPanel(target, true);
}

// ---- Side menu

void CoverManager::OpenButtons() {
    List<Ref<Object>> shown;
    for (auto& button : Buttons)
        if (button->IsOn()) shown.push_back(button);
    for (size_t i = 0; i < shown.size(); i++) {
        auto number = static_cast<float>(i + 1);
        Tween::MoveLocalX(shown[i], isOpenButton_ ? 50 * number : 0, 0.05f * number);
    }
    if (!shown.empty())
        Tween::RotateLocal(ButtonImage, {0, 0, isOpenButton_ ? 0.0f : 180.0f},
                           0.05f * static_cast<float>(shown.size()), true);
    isOpenButton_ = !isOpenButton_;
}

void CoverManager::OpenKefu() { LTolvane::Instance()->OpenKefu(); }
void CoverManager::OpenMail() { ShowPanel(PanelName::MailShow_Window, true); }
void CoverManager::OpenActivityPage() {
    if (LTolvane::Instance()->ShowActivityPage(false)) return;
    TipsWindow::Instance()->CreatTips(LTolvane::IsOnline()
                                          ? "The event has not been opened yet, so stay tuned"
                                          : "Data is abnormal, please check your network");
}
void CoverManager::StartMoreGame() {
    if (Payment()) Payment()->StartMoreGame();
}
void CoverManager::GetAbout() {
    AboutBox->SetOn(true);
    if (Payment()) AboutText->SetText(Payment()->GetAbout());
}
void CoverManager::GetHelp() {
    HelpBox->SetOn(true);
    if (Payment()) HelpText->SetText(Payment()->GetHelp());
}
void CoverManager::CloseBox() {
    AboutBox->SetOn(false);
    HelpBox->SetOn(false);
}
void CoverManager::BtnOfCloseGameRemind() { gameRemind->SetOn(false); }
void CoverManager::BtnTestOpenAirport() { ShowPanel(PanelName::AirportPanel, true); }

void CoverManager::ExitGame() {
    if (gameRemind->IsOn()) return gameRemind->SetOn(false);
    MDebug::Log("exit");
    ZRVSDK::user.exitGame();
}

void CoverManager::ChannelLogin() {
    if (IsChannel(kQihoo))
        LTolvane::OnChannelLoginListener.Add(this, [this](bool) {
            if (btnQHLogin) btnQHLogin->SetOn(false);
        });
    if (auto sdk = KXSDKManager::Instance()) sdk->sdkInstance->Login();
}
