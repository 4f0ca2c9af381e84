/*
 * Runs the shell around the battles: start-up, the back key, pausing, the return to the title and
 * web activities that open by themselves. OnCreated hooks the manager to events and loads panels
 * ahead; OnFirstFrame fills the battle order from the save and settles the debug and pay switches.
 * The back key reaches Return, which refuses while a scene loads or a tutorial plays and passes to
 * ReturnInBattle during a battle. Lost focus and an app pause meet in PauseBattle. The activity
 * rules and the pages already opened are kept in lists private to this code.
 */
#include "shell/UIGameManager.h"

#include "battle/stage/ui/NormalFailPanel.h"
#include "engine/core/StopsTime.h"
#include "engine/platform/AppFocus.h"
#include "engine/platform/Device.h"
#include "engine/platform/Program.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Presses.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/missions/EpicMissions.h"
#include "events/web/ActivitySystem.h"
#include "heroes/RoleDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/LoadingManager.h"
#include "hub/ui/ReNamePanelManager.h"
#include "items/GearHint.h"
#include "items/VipTowerSys.h"
#include "modes/ChaseOrders.h"
#include "modes/GuardDuty.h"
#include "modes/WorldBoss.h"
#include "recharge/ui/ChargingPanel.h"
#include "save/PlayerDataManager.h"
#include "sdk/DefaultSDKInfImpl.h"
#include "sdk/LChannelID.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LPayment.h"
#include "shell/AudioManager.h"
#include "shell/BattleOrder.h"
#include "shell/GameManager.h"
#include "shell/TeamPower.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/SuccessManager.h"

FIELDS(UIGameManager, SingleMono<UIGameManager>) {
    FIELD(isVIPVersion);
    FIELD(gameVersion);
    // Goes by the name AllowTestButton but fills TestButtons, since OnCreated works out
    // AllowTestButton itself from this field and a setting.
    FIELD_AS("AllowTestButton", TestButtons);
    FIELD(OpenBuy);
    FIELD(IsInfinite);
    FIELD(SkipTorialStep);
    FIELD(SupportLargePay);
    FIELD(AllowLog);
    FIELD(AllowLogWarning);
    FIELD(AllowLogError);
    FIELD(DemoRoleID);
    FIELD(CanUseHeroList);
    FIELD(UIScene);
    FIELD(Canvas0);
    FIELD(Canvas1);
    FIELD(UICamera);
    FIELD(ConsumeAndSetting);
    FIELD(ReturnButton);
    FIELD(FinalMask);
    FIELD(LoadingPanel);
    FIELD(SceneLoadingPanel);
    FIELD(SweepLoad);
    FIELD(MoveEnergy);
    FIELD_OPTIONAL(SDK);
    FIELD(TutorialParent);
    FIELD(dialogueParent);
    FIELD(Teach);
    FIELD(Tags);
    FIELD(Races);
    FIELD(SpriteOfAttackType);
    FIELD(SpriteOfQuality);
    FIELD(SpriteOfBackpackBox);
    FIELD(ConsumablesIcon);
    FIELD(StarIcon);
    FIELD(_CardQualityIcon);
    FIELD(GreyMaterial);
    FIELD(RankDescrib);
    FIELD(RaceName);
    FIELD(EquipPartAttribute);
}
ENUM(GameType, UI, Tutorial, SkillShow, Normal, PVP, Guard, Other, MultiPvp, DoubleBoss, Sabreth, 冥渊兽挑战);

static constexpr int kLowMemory = 1200, kHighMemory = 2100;  // megabytes
static constexpr PanelName prePanel[] = {PanelName::HerosPanel};

bool UIGameManager::IsAndroid() { return Device::IsPhone(); }
bool UIGameManager::IsiOS() { return Device::Kind() == DeviceKind::IPhone; }
bool UIGameManager::IsEditor() { return Device::IsEditor(); }

bool UIGameManager::isSpecialChannel() {
    return LChannelID::IsCM() || LChannelID::IsCMMM() || LChannelID::IsCT() || LChannelID::IsCU();
}

// ---- Start-up

static void PauseBattle();

void UIGameManager::OnCreated() {
    // Either source is enough. OnFirstFrame can still turn it on for a test channel, and
    // GotPackageList reads it to choose between the local clock and the server's.
    AllowTestButton = TestButtons || Settings::Int("AllowTestButton") == 1;
    // With this off, ToCover loads the scene "start" instead of waiting a single frame.
    if (IsAndroid()) isVIPVersion = false;
    // Has to be set before LoadPrePanel below, which loads nothing on a low device. 1199 megabytes
    // count as low, 1200 do not.
    isLowDevice = Device::MemoryMegabytes() < kLowMemory;
    MDebug::Log("sdkinit end");
    LTolvane::OnInit.Add(this, [] {
        LTolvane::Instance()->RegisterSDKInf(MakeShared<DefaultSDKInfImpl>());
        LLog::SetPrintLogTypes(PrintLogLevel::NONE);
    });
    LTolvane::OnActivityJumpEvent.Add(this, [](const std::string&) {
        UIManagerBase::Instances->OpenPanel(PanelName::DailyActivity_Window, true, true);
    });
    LTolvane::OnGotPackageListData.Add(this, [this] { GotPackageList(); });
    VipTowerSys::OnVipUpgradeEvent.Add(this, [] { ChargingPanel::AddExchangeRemainTimes(); });
    RoleDataManager::OnStarRaised.Add(
        this, [](int form) { EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::RaiseStars, form, 0); });
    GuardDuty::OnVIPUp();
    VipTowerSys::OnVipUpgradeEvent.Add(this, [] { ChaseOrders::GetTodayRemainCount(); });  // it grows
    wayBack.Add(this, [this] { Return(); });
    // Another window in front pauses a battle as leaving the app does on a phone.
    AppFocus::changed.Add(this, [](bool hasKeyboard) {
        if (!hasKeyboard) PauseBattle();
    });
    ZRVSDK::Init(nullptr);
    LoadPrePanel();
}

void UIGameManager::OnFirstFrame() {
    Device::KeepScreenOn(true);
    // Found while they are on: windows that close with the game still reach them.
    TipsWindow::Instance();
    GearHint::Instance();
    for (auto& frame : _CardQualityIcon) CardQualityIcon[frame->name] = frame;
    BattleOrder::Story().fighters = ToPlayRole = ReadToPlayList();
    // CurrentLevel is a reference to BattleOrder::Top.stage, so this writes the saved stage into
    // the order on top.
    CurrentLevel = PlayerDataManager::Instance()->Player.Scene;
    ChaseOrders::GetTodayWin();  // reads its record before the VIP level can rise, which brings more of them
    MDebug::AllowLog = AllowLog;
    MDebug::AllowLogWarning = AllowLogWarning;
    MDebug::AllowLogError = AllowLogError;
    if (SDK && !Device::IsMobile()) SDK->SetOn(true);
    // Can be narrowed here but not turned on: it stays true if a payment object exists and has a
    // large charge. The object is tested before it is used.
    SupportLargePay = SupportLargePay && LPayment::Instance() && LPayment::Instance()->HasLargeCharge();
    TeamPower::Note();
    TeamPower::Send();  // another version may have counted it otherwise
    if (!AllowTestButton) AllowTestButton = LChannelID::IsTest();
    ReNamePanelManager::CheckName();
}

void UIGameManager::OnDestroyed() { BattleOrder::TakeOff(); }

// Picks a quality once and keeps it in the preferences; later calls apply what is stored, so a
// player's choice is not overwritten. 1100 megabytes give Low on a phone or elsewhere, 1600 give
// Middle on a phone and High elsewhere, 2100 give High.
void UIGameManager::ChangeGameQuality() {
    constexpr const char* kKey = "GameQualityInt";
    if (!Preferences::Has(kKey)) {
        int memory = Device::MemoryMegabytes();
        GameQuilty fitting = memory >= kHighMemory || !IsAndroid() ? GameQuilty::High : GameQuilty::Middle;
        Preferences::SetInt(kKey, static_cast<int>(memory < kLowMemory ? GameQuilty::Low : fitting));
    }
    if (GameManager::Instance)
        GameManager::Instance->QualitySet(static_cast<GameQuilty>(Preferences::GetInt(kKey)));
}

/// The server's parameters are here: among them the time.
void UIGameManager::GotPackageList() {
    Log::Info("获取服务器参数");
    Guard("festival dates", [] { FestivalActivity_CenterManager::GetActivityTime(); });
    // Parameters stay until they are sent again, but a time is only good at once.
    std::string now = LBaseData::GetServerParamS("datetimes", "");
    // Erased ahead of the returns below, so a time that goes unused now is not taken for a fresh
    // one later.
    LBaseData::serverDynamicData.erase("datetimes");
    if (AllowTestButton) {
        TimeDataManager::SetNowTime(Time::LocalDate());
        MDebug::Log("使用本地时间校正");
        return;
    }
    MDebug::Log("获取服务器参数:", TimeDataManager::isServerTime);
    if (TimeDataManager::isServerTime || TimeDataManager::TellIfBarred()) return;
    MDebug::Log("获取服务器的时间dateTimes" + now);
    DateTime time;
    // Dashes become slashes for the parser, y-m-d turning into y/m/d. If that fails, the clock
    // stays as it is and the boss data is not read.
    if (ParseDateTime(Replace(now, "-", "/"), time)) {
        TimeDataManager::SetNowTime(time);
        WorldBoss::ReadData();
    }
}

// Fills panelResources ahead of use. The template is looked up by the text of the enum value, so
// the two names must agree; one that is not found leaves no entry.
void UIGameManager::LoadPrePanel() {
    if (isLowDevice) return;
    for (PanelName name : prePanel)
        if (Ref<Object> source = Assets::WholeTemplate(EnumText(name)))
            UIManagerBase::panelResources[name] = source;
}

void UIGameManager::ClearPrePanel() { UIManagerBase::panelResources.clear(); }

// ---- The back key and the pause

static bool CanBeInterrupted() {
    GameType type = UIGameManager::gameType;
    // In these three types neither the back key nor a loss of focus opens the settings, as Return
    // and PauseBattle both ask here.
    return type != GameType::Tutorial && type != GameType::PVP && type != GameType::MultiPvp;
}

static bool IsShown(PanelName name) {
    Ref<Object> panel = UIManagerBase::Instances->Find(name);
    return panel && panel->IsOn();
}

bool UIGameManager::IsSuccessPanel() { return IsShown(PanelName::SuccessPanel); }
bool UIGameManager::IsFailPanel() { return IsShown(PanelName::NormalFailPanel); }
bool UIGameManager::IsSweep() { return IsSuccessPanel() || IsShown(PanelName::SweepResults_Window); }

/// What covers the screen for some seconds of game time lets the player reach a window that stops this time.
/// One that has stopped the time itself, as while the store works, stays.
static bool IsCoverHeld(const Ref<Object>& cover) {
    if (!cover || !cover->IsOn() || Time::Scale() != 0) return false;
    const Ref<StopsTime> own = cover->Get<StopsTime>();
    // An enabled StopsTime on the cover itself means that the cover stopped the time, so it does
    // not give way.
    return !own || !own->IsEnabled();
}

/// No panel must be made of another version's layout; but a fight that has begun is fought out, and its end
/// is read.
static void FollowUpdate() {
    const bool isFightOpen = UIGameManager::isInGame() && !UIGameManager::Instance()->LoadingPanel->IsOn();
    // The check runs with each frame, so a tips window that is already up has to hold the notice
    // back.
    if (TipsWindow::isHaveWindow || !Program::IsUpdated() || isFightOpen) return;
    Inform("The game has been updated, and starts again now. Your progress is saved.",
           [] { LTolvane::Instance()->RestartGame(); });
}

void UIGameManager::OnFrame() {
    FollowUpdate();
    // Only the picture is switched off; the object stays on. Once time runs again, IsCoverHeld
    // turns false and the picture returns. A cover that is off keeps its picture enabled for its
    // next use.
    for (const Ref<Object>& cover : {FinalMask, SweepLoad})
        if (cover) cover->Get<Image>()->SetEnabled(!IsCoverHeld(cover));
}

void UIGameManager::Return() {
    // While a scene changes, a panel that opened now would end the change half-way.
    const bool mayReturn = isCanReturn || IsCoverHeld(FinalMask) || IsCoverHeld(SweepLoad);
    // The two loading panels refuse the key even when a held cover would have allowed it.
    if (!mayReturn || !UIManagerBase::Instances || LoadingPanel->IsOn() || SceneLoadingPanel->IsOn()) return;
    if (TutorialStepAnaly::TutorialPlaying) return MDebug::Log("教程中不执行");
    if (!CanBeInterrupted()) return;
    if (isInGame()) return ReturnInBattle();
    AudioManager::Instance()->PlayButton(AudioName::Back);
    UIManagerBase::Instances->MyReturn();
}

void UIGameManager::ReturnInBattle() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    PanelName window = PanelName::Null;
    bool popUp = ParseEnum(panels->JudgeHavePopUpWindow(), window);
    const bool won = IsSuccessPanel();
    if (IsShown(PanelName::FightPanel)) {
        if (popUp)
            panels->HidePanel(window);
        else
            panels->OpenPanel(PanelName::Setting_Window, true, true);
    } else if (won || IsFailPanel()) {
        // On a result panel the key acts as its exit button, unless a pop-up is open, which is
        // then dealt with first.
        if (popUp)
            panels->MyReturn();
        else if (won)
            SuccessManager::Instance()->BtnExit();
        else
            NormalFailPanel::Instance()->BtnExit();
    } else if (popUp) {
        panels->HidePanel(window);  // the fight was won as it opened
    }
}

static void PauseBattle() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    if (!panels || !GameManager::Instance || GameManager::Instance->gamestate != GameState::GameRun) return;
    // Losing focus and pausing can both be reported for one departure; the test for Setting_Window
    // keeps the second call from opening it again. FightPanel must be the current panel, so result
    // panels are left alone.
    if (UIGameManager::Instance()->isCanReturn && CanBeInterrupted() &&
        !panels->PanelOpen(PanelName::Setting_Window) &&
        panels->GetCurrentOpenPanel() == PanelName::FightPanel)
        panels->OpenPanel(PanelName::Setting_Window, true, true);
}

void UIGameManager::OnAppPaused(bool paused) {
    MDebug::LogError("IsCUEnter");
    if (paused) PauseBattle();
    MDebug::LogError("IsCUExit");
}

// ---- Back to the title

void UIGameManager::SetCover_MainMask(bool active) {
    if (active) LoadingPanel->Get<LoadingManager>()->OnShow({});
    LoadingPanel->SetOn(active);
}

// Puts the loading panel up but does not take it down. An action replaces the opening of Cover, so
// a caller that passes one has to show a panel itself.
Routine UIGameManager::ToCover(Callback<> action) {
    if (UIManagerBase::Instances->GetCurrentOpenPanel() != PanelName::Cover) SetCover_MainMask(true);
    AudioManager::Instance()->StopBGM();
    if (isVIPVersion) {
        co_await NextFrame();
    } else {
        auto load = World::LoadScene("start");
        // The lambda may hold load by reference, because load lives in the routine's frame for as
        // long as the wait lasts.
        co_await Until([&] { return load->done; });
    }
    if (action)
        action();
    else
        UIManagerBase::Instances->OpenPanel(PanelName::Cover, true, true);
}

// ---- Web activities that open by themselves

namespace {

struct ActivityRule {
    enum Kind { VipAtMost = 1, ProgressAtLeast, LevelAtLeast };
    int pageId = 0, kind = 0, threshold = 0;

    bool Holds() const {
        const PlayerData& player = PlayerDataManager::Instance()->Player;
        switch (kind) {
            // The one upper limit of the three: a threshold of 2 holds for VIP levels 0 to 2, but
            // for player levels from 2 up.
            case VipAtMost:
                return VipTowerSys::VipLevel() <= threshold;
            case ProgressAtLeast:
                return player.Scene >= threshold;
            case LevelAtLeast:
                return player.Level >= threshold;
            default:
                return false;
        }
    }
};

List<ActivityRule> openDataList;
// Nothing empties this list, so a page opens by itself at most once in a run of the program.
List<int> yetOpenPageId;

}  // namespace

void UIGameManager::GetAvtivityData() {
    auto activities = ActivitySystem::HaveActivity();
    // Without an answer the rules of the last call stay in force.
    if (!activities) return;
    openDataList.clear();
    for (auto& activity : *activities)
        for (auto& text : Split(activity.site, ',')) {
            // Rules are parted by commas, their numbers by underscores: 5_1_0,7_2_30 makes page 5
            // due at VIP level 0 and page 7 from Scene 30. A rule with fewer than three parts, or
            // with one of these three not a number, is dropped.
            List<std::string> parts = Split(text, '_');
            ActivityRule rule;
            if (parts.Count() >= 3 && ParseInt(parts[0], rule.pageId) && ParseInt(parts[1], rule.kind) &&
                ParseInt(parts[2], rule.threshold))
                openDataList.push_back(rule);
        }
}

// Rules for the same page are alternatives: one that holds is enough.
void UIGameManager::IsOpenActivityWindow(int pageId) {
    if (IsEditor()) return;
    GetAvtivityData();
    auto due = [&](const ActivityRule& rule) { return rule.pageId == pageId && rule.Holds(); };
    if (yetOpenPageId.Contains(pageId) || std::ranges::none_of(openDataList, due)) return;
    Bring(PanelName::DailyActivity_Window);
    yetOpenPageId.push_back(pageId);
}
