// Into battles and out of them, and the panels that follow a win or a defeat.
#include "battle/actors/PlayerManager.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"
#include "events/VipTowerSys.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "items/GoodsInfo.h"
#include "items/shop/ui/AllValuePromotionManager.h"
#include "modes/WorldBoss.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "pvp/ui/PVPEndPanelManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/MonthCardGift.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/GameManager.h"
#include "shell/SceneLoadingManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/LoadingManager.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/ui/TestSkinEndManager.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"
#include "stages/ui/FightingPanelManager.h"

// The stages after which an offer comes before the win panel.
static constexpr int kZirelOfferStage = 4, kMorgrathOfferStage = 6, kMonthCardOfferStage = 8;
static constexpr int kSkinTrialPercent = 30;

// ---- Entering and leaving

void UIGameManager::StartLoadingPanel(Callback<> action) {
    // Marks the game as loading at once, while `action` waits with LoadingManager. Both callers
    // switch the panel on only after this call, so the callback is in place before the panel
    // shows.
    GameManager::Instance->gamestate = GameState::Loading;
    GameManager::Instance->isLoading = true;
    LoadingPanel->Get<LoadingManager>()->OnShow(std::move(action));
}

void UIGameManager::EnterLevel(const std::optional<std::string>& LevelName, GameType type, bool recordPanel) {
    // The body runs later, when the loading panel calls back, so the arguments are captured by
    // value; EnterChallengeTowerLevel passes a local string that would be gone by then.
    StartLoadingPanel(Weak(this, [=, this] {
        gameType = type;
        if (LevelName) EnterLoadingManager::SceneName = *LevelName;
        EnterLoadingManager::recordPanel = recordPanel;
        // Scene name and recordPanel are set before the loader is enabled, so it never starts with
        // those of the battle before.
        LoadingPanel->Get<EnterLoadingManager>()->SetEnabled(true);
        isInGame = true;
        PlayerManager::RoleID = 0;
        // The tutorial's own stage replaces CurrentLevel, and the old one waits in
        // saveCurrentLevel until ExitLevel. The tower and the skill show do this before they call
        // EnterLevel.
        if (type == GameType::Tutorial) saveCurrentLevel = std::exchange(CurrentLevel, kTutorialStage);
    }));
    UIManagerBase::Instances->HidePanel(PanelName::PVPReadyFightPanel);
    LoadingPanel->SetOn(true);
}

void UIGameManager::EnterSpecialLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList,
                                      GameType type) {
    // Works on a copy in which each hero is swapped for the roster's record. Null entries stay, so
    // the positions in the team do not shift. No list at all is passed on as such and keeps the
    // current team.
    auto own = roleList;
    if (own)
        for (auto& role : *own)
            if (role) role = RoleDataManager::Instance()->FindRoleInRolelist(role);
    EnterChallengeTowerLevel(Level, own, type);
}

void UIGameManager::EnterChallengeTowerLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList,
                                             GameType type) {
    // The stage must have a row in the map data, as the result is used unchecked.
    std::string scene = MapDataManager::getMapData(Level)->Scene1;
    if (roleList) RoleDataManager::Instance()->FightRoleList = *roleList;
    // With stage 12 current and tower stage 40 entered, 12 is parked and 40 becomes current.
    // ExitLevel brings 12 back and sets the parked value to -1, which stands for nothing parked.
    saveCurrentLevel = std::exchange(CurrentLevel, Level);
    EnterLevel(scene, type, true);
}

void UIGameManager::EnterSkillShow(Shared<HeroData> role, PanelName) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // The team becomes a single new hero at top quality and break level, so the record passed in
    // is not altered. ExitLevel restores the team from ToPlayRole.
    roster->FightRoleList.assign(
        1, roster->CreateRole(role->RoleID, HeroData::kTopQuality, HeroData::kBreakLevel));
    saveCurrentLevel = std::exchange(CurrentLevel, kSkillShowStage);
    EnterLevel("SkillShow", GameType::SkillShow, true);
}

void UIGameManager::ExitLevel(bool ToMianPanel, DoSthExitComplete sth, PanelName JumpToPanel) {
    StartLoadingPanel(Weak(this, [=, this] {
        // -1 means no stage was parked, and CurrentLevel then stays as it is.
        if (saveCurrentLevel != -1) CurrentLevel = std::exchange(saveCurrentLevel, -1);
        FightingPanelManager::GetItemInGame.clear();  // or each later sweep would grant them again
        AdsSkinManager::IsTryRole_Ads = false;        // a lent skin stays behind after a defeat too
        // The hero panels lead into battles past the main panel, which would hand the team over again.
        if (gameType == GameType::SkillShow) RoleDataManager::Instance()->FightRoleList = ToPlayRole;
        // gameType still names the battle being left. A tutorial overrides the caller: it goes to
        // SelectDefaultRole, not to the main panel, and the caller's callback is dropped.
        bool tutorial = gameType == GameType::Tutorial;
        ExitLoadingManager::ToMainPanel = ToMianPanel && !tutorial;
        ExitLoadingManager::JumpPanelName = tutorial ? PanelName::SelectDefaultRole : JumpToPanel;
        ExitLoadingManager::sth = tutorial ? DoSthExitComplete() : sth;
        LoadingPanel->Get<ExitLoadingManager>()->SetEnabled(true);
        isInGame = false;
    }));
    LoadingPanel->SetOn(true);
}

void UIGameManager::EnterSceondScene(const std::string& LevelName) {
    ResourcePool::Instance()->HideAll();
    // Must be set before the panel is switched on, so that the loader finds the new name.
    SceneLoadingManager::SceneName = LevelName;
    SceneLoadingPanel->SetOn(true);
}

// ---- Results

/// A full panel takes the place of the battle's controls.
static void ShowOverBattle(PanelName name, bool openMask = true) {
    FightingPanelManager::Instance()->ShowPanel(name, openMask);
}

static void ShowWinPanel() { ShowOverBattle(PanelName::SuccessPanel); }

/// The win panel opens when the offer is closed. Carriers' channels get no offers.
static void ShowOffer(PanelName offer, void (*setCloseAction)(Callback<>), bool openMask) {
    if (UIGameManager::isSpecialChannel()) return ShowWinPanel();
    setCloseAction(ShowWinPanel);
    ShowOverBattle(offer, openMask);
}

static void ShowStoryWin() {
    int stage = UIGameManager::CurrentLevel;
    // Stage offers come first, and at most one offer is shown per win. When a stage's conditions
    // fail, control falls through to the skin discount and then to the plain win panel.
    if (stage == kZirelOfferStage && VipTowerSys::VipLevel() == 0 &&
        !RoleDataManager::Instance()->IsOwnRole(HeroIds::kZirel))
        return ShowOffer(PanelName::ZirelGift_Window, ZIrelGiftManager::OnShow, false);
    if (stage == kMorgrathOfferStage && !AllValuePromotionManager::isBuyMgtGift())
        return ShowOffer(PanelName::MorgrathGift_Window, MorgrathGift_Window::OnShow, false);
    if (stage == kMonthCardOfferStage && MonthCardGift::CanShowGift() && !UIGameManager::IsiOS())
        return ShowOffer(PanelName::MonthCardGift_Window, MonthCardGift::OnShow, true);
    // Reading the flag clears it, so the discount comes up once. If a stage offer returned
    // earlier, the flag is untouched and waits for a later win.
    if (std::exchange(UIGameManager::showSkinDiscount, false)) {
        // Fits the two-argument OnShow to the one-argument function pointer ShowOffer takes. It
        // must capture nothing, or it could not convert to a plain pointer.
        auto setCloseAction = [](Callback<> onClose) {
            TestSkinEndManager::OnShow(nullptr, std::move(onClose));
        };
        return ShowOffer(PanelName::TestSkinEnd_Window, setCloseAction, true);
    }
    ShowWinPanel();
}

static void ShowResult(bool won) {
    // The mode comes from the static gameType; the argument given to OpenSuccessPanel or
    // OpenFailPanel is not used. Guard shows the same panel for a win and a defeat, and modes not
    // listed open none.
    switch (UIGameManager::gameType) {
        case GameType::PVP:
        case GameType::MultiPvp:
            // Set before the panel opens, since one panel serves both results.
            PVPEndPanelManager::isWin = won ? 1 : 0;
            return ShowOverBattle(PanelName::PVPEndPanel);
        case GameType::Guard:
            return ShowOverBattle(PanelName::PoliceSuccessPanel);
        case GameType::冥渊兽挑战:
            return won ? ShowWinPanel() : ShowOverBattle(PanelName::NormalFailPanel);
        case GameType::Normal:
            return won ? ShowStoryWin() : ShowOverBattle(PanelName::NormalFailPanel);
        default:
            return;
    }
}

void UIGameManager::OpenSuccessPanel(GameType) {
    LevelManger::Instance->isOpen = true;
    ShowResult(true);
}

void UIGameManager::OpenFailPanel(GameType) { ShowResult(false); }

// True on stages 4, 6 and 8, whether or not their offer would really appear. ShowAdsSkinPanel uses
// it to keep the skin trial off those stages.
bool UIGameManager::IsMonthCardDemo() {
    return CurrentLevel == kZirelOfferStage || CurrentLevel == kMorgrathOfferStage ||
           CurrentLevel == kMonthCardOfferStage;
}

void UIGameManager::ShowAdsSkinPanel() {
    // A draw from 0 to 29 goes on; 30 or more ends here.
    if (Random::Range(0, 100) >= kSkinTrialPercent || TutorialStepAnaly::TutorialPlaying ||
        !AdsSkinManager::HaveReaminNum() || IsMonthCardDemo())
        return;
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // FightRoleList must not be empty here, though its first entry may be null.
    Shared<HeroData> hero = roster->FightRoleList[0];
    // The order matters: the null test guards the rest, and the size test guards skins[0] at the
    // end.
    if (!hero || hero->RoleID > HeroIds::kLastHero || hero->skins.size() < 2 ||
        roster->GetNoBuySkinList(hero).empty() || DialogueSystem::isPlayingDialogue ||
        hero->skins[0] == HeroIds::kZirel)
        return;
    AdsSkinManager::DemoRole = hero;
    ShowOverBattle(PanelName::AdsSkin_Window);
}

void UIGameManager::SendDeathLog(bool Pass, int coins) {
    // A failure while building or sending the log is only written down, so it cannot break off the
    // end of the battle.
    try {
        auto level = static_cast<float>(PlayerDataManager::Instance()->Player.Level);
        int seconds = ToInt(Time::RealNow() - FightingPanelManager::GameTime);
        // -1 for `coins` means take the battle's own count; 0 is sent as a real zero.
        LTolvane::Instance()->logSender.sendPlayLog(Pass, FightingPanelManager::ReviveNum, level, 0, seconds,
                                                    coins == -1 ? PlayerManager::coins : coins);
    } catch (const std::exception& error) {
        MDebug::Log(error);
    }
}

List<Shared<SkillData>> UIGameManager::GetWorldBossHelpSkill() {
    return gameType == GameType::冥渊兽挑战 ? WorldBossTeam::GetHelpSkillData() : List<Shared<SkillData>>();
}
