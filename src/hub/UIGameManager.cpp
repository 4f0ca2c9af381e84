/*
 * Holds the state that outlives single scenes and leads the way between town and battle. At its
 * creation it hooks itself to the SDK's events; the parameters that arrive later bring the
 * server's time. Entering and leaving a level both put their changes into an action that they give
 * to the loading panel, so that the game type, level and flags change together. The back key and
 * the app's pause look at these same flags before they open or close a panel. Icons are looked up
 * once and then kept.
 */
#include "hub/UIGameManager.h"

#include "battle/actors/PlayerManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/storage/Preferences.h"
#include "events/FestivalActivity_CenterManager.h"
#include "events/VipTowerSys.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "items/GoodsInfo.h"
#include "modes/WSetTeamManager.h"
#include "modes/WorldBossRedyPanel.h"
#include "recharge/ui/ChargingPanel.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/DefaultSDKInfImpl.h"
#include "sdk/LChannelID.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLog.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/SceneLoadingManager.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/LoadingManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(UIGameManager, SingleMono<UIGameManager>) {
    FIELD(isVIPVersion);
    FIELD_AS("AllowTestButton", TestButtons);
    FIELD(ConsumeAndSetting);
    FIELD(LoadingPanel);
    FIELD(SceneLoadingPanel);
    FIELD_OPTIONAL(SDK);
    FIELD(SpriteOfQuality);
    FIELD(AllowLog);
    FIELD(AllowLogWarning);
    FIELD(AllowLogError);
}
ENUM(GameType, UI, Tutorial, SkillShow, Normal, PVP, Guard, Other, MultiPvp, DoubleBoss, Sabreth, 冥渊兽挑战);

static constexpr const char* kQuality = "GameQualityInt";

void UIGameManager::OnCreated() {
    // The layout's value is only the start; OnFirstFrame may still raise it.
    AllowTestButton = TestButtons;
    // Has to be known before LoadPrePanel at the end, which loads nothing on such a device.
    isLowDevice = Device::MemoryMegabytes() < 1200;
    LTolvane::OnInit.Add(this, [] {
        LTolvane::Instance()->RegisterSDKInf(MakeShared<DefaultSDKInfImpl>());
        LLog::SetPrintLogTypes(PrintLogLevel::NONE);
    });
    LTolvane::OnActivityJumpEvent.Add(this, [](const std::string&) {
        UIManagerBase::Instances->OpenPanel(PanelName::DailyActivity_Window, true, true);
    });
    LTolvane::OnGotPackageListData.Add(this, [this] { GotPackageList(); });
    VipTowerSys::OnVipUpgradeEvent.Add(this, [] { ChargingPanel::AddExchangeRemainTimes(); });
    WSetTeamManager::OnVIPUp();
    ZRVSDK::Init(nullptr);
    LoadPrePanel();
}
void UIGameManager::OnFirstFrame() {
    Device::KeepScreenOn(true);
    CurrentLevel = PlayerDataManager::Instance()->Player.Scene;
    MDebug::AllowLog = AllowLog;
    MDebug::AllowLogWarning = AllowLogWarning;
    MDebug::AllowLogError = AllowLogError;
    // The SDK object is optional in the layout and is switched on only away from mobile devices.
    if (SDK && !Device::IsMobile()) SDK->SetOn(true);
    // A test channel switches the test buttons on even when the layout does not; no channel
    // switches them off.
    if (!AllowTestButton) AllowTestButton = LChannelID::IsTest();
}
void UIGameManager::OnDestroyed() { isInGame = false; }

bool UIGameManager::IsEditor() { return Device::IsEditor(); }

void UIGameManager::ChangeGameQuality() {
    int quality = Preferences::GetInt(kQuality);
    if (!Preferences::Has(kQuality)) {
        int memory = Device::MemoryMegabytes();
        // Low memory decides first, then the kind of device: 1000 MB gives 0 on any device, 1500
        // MB gives 1 on a phone but 2 elsewhere, and a phone needs 2100 MB for 2.
        quality = memory < 1200 ? 0 : memory > 2099 || !Device::IsPhone() ? 2 : 1;
        // Stored at the first call, so later ones use this value and no longer measure the device.
        Preferences::SetInt(kQuality, quality);
    }
    // The choice is stored even when no GameManager is there yet to take it.
    if (GameManager::Instance) GameManager::Instance->QualitySet(static_cast<GameQuilty>(quality));
}

/// The server's parameters are here: among them the time.
void UIGameManager::GotPackageList() {
    Log::Info("获取服务器参数");
    Guard("festival dates", [] { FestivalActivity_CenterManager::GetActivityTime(); });
    // Parameters stay until they are sent again, but a time is only good at once.
    std::string now = LBaseData::GetServerParamS("datetimes", "");
    LBaseData::serverDynamicData.erase("datetimes");
    // With test buttons the device's clock stands in, and the server's time is not read at all.
    if (AllowTestButton) {
        TimeDataManager::SetNowTime(Time::LocalDate());
        MDebug::Log("使用本地时间校正");
        return;
    }
    // The time is taken once: a list that is sent again later does not set the clock anew.
    if (TimeDataManager::isServerTime || TimeDataManager::TellIfBarred()) return;
    DateTime time;
    // The server's dashes become slashes before parsing, as in 2020-01-02 to 2020/01/02. A text
    // that does not parse leaves the time unset, so the next list gets another try.
    if (ParseDateTime(Replace(now, "-", "/"), time)) {
        TimeDataManager::SetNowTime(time);
        // Reads only after the clock is set.
        WorldBossRedyPanel::ReadData();
    }
}

// ---- The back key and the pause

static bool IsPlainBattle() {
    GameType type = UIGameManager::gameType;
    // Tutorials and both kinds of PVP may not be interrupted: Return and OnAppPaused do nothing to
    // them.
    return type != GameType::Tutorial && type != GameType::PVP && type != GameType::MultiPvp;
}

void UIGameManager::OnFrame() {
    if (Input::KeyPressed("Escape")) Return();
}

void UIGameManager::Return() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // While a scene changes, a panel that opened now would end the change half-way.
    if (!isCanReturn || !panels || LoadingPanel->IsOn() || SceneLoadingPanel->IsOn()) return;
    if (TutorialStepAnaly::TutorialPlaying) return MDebug::Log("教程中不执行");
    if (!IsPlainBattle()) return;
    // Outside a level the panels handle the key themselves; what follows is for battles only.
    if (!isInGame) return panels->MyReturn();
    Ref<Object> hud = panels->Find(PanelName::FightPanel);
    // Without the battle's own panel on screen, the key does nothing.
    if (!hud || !hud->IsOn()) return;
    PanelName name;
    std::string window = panels->JudgeHavePopUpWindow();
    // An open pop-up is closed first, and only the next press brings the settings. A window whose
    // name is not a PanelName cannot be closed here, so the settings open in that case too.
    if (!window.empty() && ParseEnum(window, name))
        panels->HidePanel(name);
    else
        panels->OpenPanel(PanelName::Setting_Window, true, true);
}

void UIGameManager::OnAppPaused(bool paused) {
    MDebug::LogError("IsCUEnter");
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // Only a running battle is paused; when one is loading or over, the app's pause changes
    // nothing.
    if (!panels || !GameManager::Instance || GameManager::Instance->gamestate != GameState::GameRun) return;
    // The settings open only over the bare battle panel and never a second time.
    if (paused && isCanReturn && IsPlainBattle() && !panels->PanelOpen(PanelName::Setting_Window) &&
        panels->GetCurrentOpenPanel() == PanelName::FightPanel)
        panels->OpenPanel(PanelName::Setting_Window, true, true);
    MDebug::LogError("IsCUExit");
}

// ---- Scenes

void UIGameManager::StartLoadingPanel(Callback<> action) {
    // The state leaves GameRun at once, before the action runs, so an app pause during loading
    // opens no settings.
    GameManager::Instance->gamestate = GameState::Loading;
    GameManager::Instance->isLoading = true;
    LoadingPanel->Get<LoadingManager>()->OnShow(std::move(action));
}

void UIGameManager::EnterLevel(const std::optional<std::string>& SceneName, GameType type, bool recordPanel) {
    // Copies the arguments, because the action may run after this method has returned.
    StartLoadingPanel([=, this] {
        gameType = type;
        // Without a name, the scene of the level before stays set.
        if (SceneName) EnterLoadingManager::SceneName = *SceneName;
        EnterLoadingManager::recordPanel = recordPanel;
        LoadingPanel->Get<EnterLoadingManager>()->SetEnabled(true);
        isInGame = true;
        PlayerManager::RoleID = 0;
        if (type == GameType::Tutorial) {
            // A tutorial borrows the level number: from level 12, 12 is put aside and 300 is
            // played until ExitLevel brings 12 back.
            saveCurrentLevel = CurrentLevel;
            CurrentLevel = 300;
        }
    });
    UIManagerBase::Instances->HidePanel(PanelName::PVPReadyFightPanel);
    // Comes after the action was handed over, so the panel has its work when it is switched on.
    LoadingPanel->SetOn(true);
}

void UIGameManager::ExitLevel(bool ToMianPanel, DoSthExitComplete sth, PanelName JumpToPanel) {
    StartLoadingPanel([=, this] {
        // -1 says that nothing was put aside. The exchange also resets it, so a later exit does
        // not bring back an old level.
        if (saveCurrentLevel != -1) CurrentLevel = std::exchange(saveCurrentLevel, -1);
        // After a tutorial the caller's wishes are dropped: the way leads to the choice of the
        // first hero, not to the main panel, and nothing is done afterwards.
        bool tutorial = gameType == GameType::Tutorial;
        ExitLoadingManager::ToMainPanel = ToMianPanel && !tutorial;
        ExitLoadingManager::JumpPanelName = tutorial ? PanelName::SelectDefaultRole : JumpToPanel;
        ExitLoadingManager::sth = tutorial ? DoSthExitComplete() : sth;
        LoadingPanel->Get<ExitLoadingManager>()->SetEnabled(true);
        isInGame = false;
    });
    LoadingPanel->SetOn(true);
}

void UIGameManager::EnterSceondScene(const std::string& scene) {
    // Pooled objects are hidden before the scene changes.
    ResourcePool::Instance()->HideAll();
    SceneLoadingManager::SceneName = scene;
    SceneLoadingPanel->SetOn(true);
}

void UIGameManager::SetCover_MainMask(bool active) {
    // An empty action: the panel serves as a cover only and has nothing to run.
    if (active) LoadingPanel->Get<LoadingManager>()->OnShow({});
    LoadingPanel->SetOn(active);
}

Routine UIGameManager::ToCover(Callback<> action) {
    // On the cover itself there is nothing to hide, so the mask stays off.
    if (UIManagerBase::Instances->GetCurrentOpenPanel() != PanelName::Cover) SetCover_MainMask(true);
    AudioManager::Instance()->StopBGM();
    if (isVIPVersion) {
        co_await NextFrame();
    } else {
        auto load = World::LoadScene("start");
        // Waits for the whole scene, so that the cover or the action finds it loaded.
        co_await Until([&] { return load->done; });
    }
    // An action takes the place of opening the cover, so it has to bring up a panel of its own.
    if (action)
        action();
    else
        UIManagerBase::Instances->OpenPanel(PanelName::Cover, true, true);
}

void UIGameManager::LoadPrePanel() {
    if (isLowDevice) return;
    // A panel without a template is left out and gets no entry.
    for (PanelName name : {PanelName::HerosPanel})
        if (Ref<Object> source = Assets::Template(EnumText(name)))
            UIManagerBase::panelResources[name] = source;
}
void UIGameManager::ClearPrePanel() { UIManagerBase::panelResources.clear(); }
void UIGameManager::JudgeOpenNFuntion() { UNBUILT("UIGameManager.JudgeOpenNFuntion"); }

void UIGameManager::ShowConsumeAndSetting(bool on) {
    Ref<UIGameManager> hub = Instance();
    if (hub->ConsumeAndSetting) hub->ConsumeAndSetting->SetOn(on);
}

bool UIGameManager::OpenGiftPanel(PanelName panel) {
    int vip = VipTowerSys::VipLevel();
    // An offer is pointless once its level is reached: at VIP level 2 VipTwo_Window is refused,
    // while VipThree_Window still opens. The result says whether a panel was opened.
    if (panel == PanelName::Null || (panel == PanelName::VipThree_Window && vip > 2) ||
        (panel == PanelName::VipTwo_Window && vip > 1))
        return false;
    UIManagerBase::Instances->OpenPanel(panel, true, true);
    return true;
}

// ---- Icons

SpritePtr UIGameManager::GetSprite(const std::string& key) {
    if (key.empty()) return nullptr;
    // A key that finds no sprite is kept as well, so it is searched for and reported only once,
    // and later calls return null at once.
    auto [entry, fresh] = spriteDic.try_emplace(key);
    if (fresh) entry->second = Assets::GetSprite(key, true);
    if (fresh && !entry->second) MDebug::LogError("出错的key", key);
    return entry->second;
}
SpritePtr UIGameManager::headBoxSprite(int intKey) { return GetSprite("kuang" + std::to_string(intKey)); }
bool UIGameManager::HaveActivityHeadImage(int index) {
    return MPlayerPrefs::GetInt("hahi" + std::to_string(index), 0) == 1;
}

// ---- Rewards

void UIGameManager::AddAllData(int, int, OUTPUTTYPE, int, bool) { UNBUILT("UIGameManager.AddAllData"); }
void UIGameManager::SetPlayData(int, bool) { UNBUILT("UIGameManager.SetPlayData"); }
void UIGameManager::SetGetWindowUI(const List<GoodsInfo>&, Callback<>) {
    UNBUILT("UIGameManager.SetGetWindowUI");
}
int UIGameManager::GetTotalPower() const {
    int sum = 0;
    // Empty slots and heroes without a positive RoleID add nothing.
    for (auto& hero : ToPlayRole)
        if (hero && hero->RoleID > 0) sum += hero->currentPower;
    return sum;
}
void UIGameManager::OpenPopWindow(const std::string& content, Callback<> Sure, Callback<> Cancel) {
    TipsWindow::Instance()->CreatPopWindow(content, std::move(Sure), std::move(Cancel), true);
}
void UIGameManager::CreatTips(const std::string& Tips) { TipsWindow::Instance()->CreatTips(Tips); }
// Indexed by quality, from 0 to 6. From 10 on, each step adds twice as much as the one before: 10,
// 20, 40, 80, 160, 320.
const List<int> UIGameManager::RoleDebrisOfQuality{0, 10, 30, 70, 150, 310, 630};
