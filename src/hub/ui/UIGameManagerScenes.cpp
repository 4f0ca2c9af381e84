// Into battles and out of them, and the panels that follow a win or a defeat.
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/stage/Item.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/PvPManager.h"
#include "battle/stage/ResourcePool.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "hub/ui/LoadingManager.h"
#include "hub/ui/SceneLoadingManager.h"
#include "items/GoodsInfo.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/AllValuePromotionManager.h"
#include "modes/GuardDuty.h"
#include "modes/WorldBoss.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/MonthCardGift.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/BattleOrder.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/ui/TestSkinEndManager.h"
#include "stages/MapDataManager.h"
#include "stages/Settlement.h"
#include "stages/rows/MapData.h"

// The stages after which an offer comes before the win panel.
static constexpr int kZirelOfferStage = 4, kMorgrathOfferStage = 6, kMonthCardOfferStage = 8;
static constexpr int kSkinTrialPercent = 30;

// ---- Entering and leaving

int& UIGameManager::CurrentLevel = BattleOrder::Top.stage;
// Like CurrentLevel above, these names are references into BattleOrder::Top, bound once. They show
// whatever order lies there, and a write to gameType changes that order.
const int& UIGameManager::saveCurrentLevel = BattleOrder::Top.storyStage;
GameType& UIGameManager::gameType = BattleOrder::Top.type;
TOLLGATE_MODE& UIGameManager::tollgateMode = BattleOrder::Top.mode;
bool& UIGameManager::isTry = BattleOrder::Top.isTry;
bool UIGameManager::isInGame() { return BattleOrder::IsInBattle(); }

/// The team goes as copies, each beside its own hero of the roster.
static void SendTeam(BattleOrder& battle) {
    const Rows<HeroData>& roster = RoleDataManager::Instance()->RoleList;
    battle.own.clear();
    for (Shared<HeroData>& hero : battle.fighters) {
        // own runs parallel to fighters and takes the pointer before the next line swaps it for a
        // copy. Roster hero A, an empty slot and an outsider B give own as A, null, null and
        // fighters as copy of A, null, copy of B.
        battle.own.push_back(hero && roster.Contains(hero) ? hero : nullptr);
        if (hero) hero = MakeShared<HeroData>(*hero);
    }
}

// The Loading state keeps PauseBattle from opening the settings. The callers here switch the panel
// on themselves, after the action has been handed over.
void UIGameManager::StartLoadingPanel(Callback<> action) {
    GameManager::Instance->gamestate = GameState::Loading;
    GameManager::Instance->isLoading = true;
    LoadingPanel->Get<LoadingManager>()->OnShow(std::move(action));
}

/// `scene` none: that of the battle before.
void UIGameManager::LoadBattle(const std::optional<std::string>& scene, bool recordPanel) {
    BattleOrder::Top.day = ServerMoment::Now();
    // The action may run after this call has returned, so it captures copies of scene and
    // recordPanel.
    StartLoadingPanel(Weak(this, [=, this] {
        if (scene) EnterLoadingManager::SceneName = *scene;
        EnterLoadingManager::recordPanel = recordPanel;
        LoadingPanel->Get<EnterLoadingManager>()->SetEnabled(true);
        PlayerManager::RoleID = 0;
    }));
    UIManagerBase::Instances->HidePanel(PanelName::PVPReadyFightPanel);
    LoadingPanel->SetOn(true);
}

// Copies stage, mode and team from the story order, which stays as it is when the result is
// changed. A tutorial gets its own stage and a wayBack, which later overrules the caller of
// ExitLevel.
BattleOrder UIGameManager::NewBattle(GameType type) {
    const BattleOrder& story = BattleOrder::Story();
    BattleOrder battle{.stage = story.stage, .type = type, .mode = story.mode, .fighters = story.fighters};
    if (type != GameType::Tutorial) return battle;
    battle.stage = kTutorialStage;
    battle.wayBack = PanelName::SelectDefaultRole;
    return battle;
}

// The steps depend on their order: the scene is looked up while battle still holds its stage, the
// copies go in before the order is laid, and LoadBattle writes the day into the new order. An
// empty scene means Scene1 of the stage's map row, which has to exist.
void UIGameManager::Enter(BattleOrder battle, const std::string& scene, bool recordPanel) {
    const std::string first = scene.empty() ? MapDataManager::getMapData(battle.stage)->Scene1 : scene;
    SendTeam(battle);
    BattleOrder::Lay(std::move(battle));
    LoadBattle(first, recordPanel);
}

void UIGameManager::EnterLevel(const std::optional<std::string>& LevelName, GameType type, bool recordPanel) {
    if (!LevelName) {  // the same order once more
        // Cleared so that the repeat can book a result of its own. SendTeam is not run again and
        // type is ignored, so the fighters are those the order holds now.
        BattleOrder::Top.isBooked = false;
        BattleOrder::Top.won = nullptr;
        BattleOrder::Top.markedBlows = 0;
        return LoadBattle({}, recordPanel);
    }
    Enter(NewBattle(type), *LevelName, recordPanel);
}

void UIGameManager::EnterSpecialLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList,
                                      GameType type) {
    auto own = roleList;
    if (own) own = RoleDataManager::Instance()->FindRoleInRolelist(*own);
    EnterChallengeTowerLevel(Level, own, type);
}

void UIGameManager::EnterChallengeTowerLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList,
                                             GameType type) {
    // This is a copy: with the story at stage 12, a Level of 3 is fought as stage 3 and the story
    // order still says 12. A list given empty replaces the team; no list keeps it.
    BattleOrder battle = NewBattle(type);
    battle.stage = Level;
    if (roleList) battle.fighters = *roleList;
    Enter(std::move(battle));
}

// Takes just the RoleID from role, which must not be null; the hero shown is made anew at top
// quality and break level.
void UIGameManager::EnterSkillShow(Shared<HeroData> role, PanelName) {
    BattleOrder show = NewBattle(GameType::SkillShow);
    show.stage = kSkillShowStage;
    show.fighters = {
        RoleDataManager::Instance()->CreateRole(role->RoleID, HeroData::kTopQuality, HeroData::kBreakLevel)};
    Enter(std::move(show), "SkillShow");
}

void UIGameManager::ExitLevel(bool ToMianPanel, DoSthExitComplete sth, PanelName JumpToPanel) {
    StartLoadingPanel(Weak(this, [=, this] {
        // Read when the action runs. A wayBack fixes the exit: leaving a tutorial with ToMianPanel
        // true still sets ToMainPanel to false, jumps to SelectDefaultRole and drops sth.
        const PanelName only = BattleOrder::Top.wayBack;
        const bool free = only == PanelName::Null;
        ExitLoadingManager::ToMainPanel = ToMianPanel && free;
        ExitLoadingManager::JumpPanelName = free ? JumpToPanel : only;
        ExitLoadingManager::sth = free ? sth : DoSthExitComplete();
        LoadingPanel->Get<ExitLoadingManager>()->SetEnabled(true);
    }));
    LoadingPanel->SetOn(true);
}

// Stays within the same battle: no new order is laid. Return refuses the back key while
// SceneLoadingPanel is on.
void UIGameManager::EnterSceondScene(const std::string& LevelName) {
    ResourcePool::Instance()->HideAll();
    SceneLoadingManager::SceneName = LevelName;
    SceneLoadingPanel->SetOn(true);
}

// The hero fights alone and goes in as passed, not as a copy. own is emptied, so no roster hero
// stands beside it.
void UIGameManager::LendHero(Shared<HeroData> hero) {
    BattleOrder& battle = BattleOrder::Top;
    battle.isTry = true;
    battle.fighters = {hero, nullptr, nullptr};
    battle.own.clear();
    ChangeFighters();
}

void UIGameManager::LendSkin(Shared<HeroData> dressed) {
    BattleOrder::Top.fighters[0] = MakeShared<HeroData>(*dressed);  // its own hero stays beside it
    ChangeFighters();
    TestSkinEndManager::OnShow(dressed, {});
}

// To be called after fighters has changed. Either part may be absent and is then passed over.
void UIGameManager::ChangeFighters() {
    if (auto hud = FightingPanelManager::Instance()) hud->RebuildTeam();
    if (auto heroes = PlayerManager::Instance) heroes->NewCreatFightRole();
}

// ---- Results

/// A full panel takes the place of the battle's controls.
static void ShowOverBattle(PanelName name) { FightingPanelManager::Instance()->ShowPanel(name); }

static void ShowWinPanel() { ShowOverBattle(PanelName::SuccessPanel); }

/// The win panel opens when the offer is closed. Carriers' channels get no offers.
static void ShowOffer(void (*open)(Callback<> close)) {
    UIGameManager::isSpecialChannel() ? ShowWinPanel() : open(ShowWinPanel);
}

static void ShowStoryWin(int stage) {
    // The first offer that fits returns, so a win brings one at most. If its condition fails, the
    // skin discount is still tried, as for stage 4 at VIP level 1.
    if (stage == kZirelOfferStage && VipTowerSys::VipLevel() == 0 &&
        !RoleDataManager::Instance()->IsOwnRole(HeroIds::kZirel))
        return ShowOffer(ZIrelGiftManager::OnShow);
    if (stage == kMorgrathOfferStage && !AllValuePromotionManager::isBuyMgtGift())
        return ShowOffer(MorgrathGift_Window::OnShow);
    if (stage == kMonthCardOfferStage && MonthCardGift::CanShowGift() && !UIGameManager::IsiOS())
        return ShowOffer(MonthCardGift::OnShow);
    if (UIGameManager::showSkinDiscount())
        return ShowOffer([](Callback<> close) { TestSkinEndManager::OnShow(nullptr, std::move(close)); });
    ShowWinPanel();
}

void UIGameManager::BookResult(bool won) {
    switch (gameType) {
        case GameType::PVP:
        case GameType::MultiPvp:
            return PvPManager::Book(won);
        case GameType::Guard:
            // The exchange sets the flag and gives back its old value, so a second call books
            // nothing until EnterLevel clears the flag for a repeat.
            if (!std::exchange(BattleOrder::Top.isBooked, true)) {
                // Falling bosses and items in reach are dealt with before Settle is given its
                // sums; this order must stay.
                EnemyDead::EndFallingBosses();
                Item::CreditInReach();
                GuardDuty::Settle(FightingPanelManager::GetItemInGame, PlayerManager::Instance->bossmoney);
            }
            return;
        case GameType::WorldBoss:
        case GameType::Normal:
            // ShowResult asks OfThisWin again for the stage, so a second call has to give the same
            // win without booking it twice.
            if (won)
                Settlement::OfThisWin();
            else
                Settlement::BookDefeat();
            return;
        default:
            return;
    }
}

static void ShowResult(bool won) {
    UIGameManager::BookResult(won);
    switch (UIGameManager::gameType) {
        case GameType::PVP:
        case GameType::MultiPvp:
            return ShowOverBattle(PanelName::PVPEndPanel);
        case GameType::Guard:
            return ShowOverBattle(PanelName::PoliceSuccessPanel);
        case GameType::Normal:
            return won ? ShowStoryWin(Settlement::OfThisWin()->stage)
                       : ShowOverBattle(PanelName::NormalFailPanel);
        case GameType::WorldBoss:
            return ShowOverBattle(won ? PanelName::SuccessPanel : PanelName::NormalFailPanel);
        default:
            return;
    }
}

// The argument is ignored, as in OpenFailPanel; ShowResult takes the type from the order on top.
void UIGameManager::OpenSuccessPanel(GameType) {
    LevelManger::Instance->isOpen = true;
    ShowResult(true);
}

void UIGameManager::OpenFailPanel(GameType) { ShowResult(false); }

bool UIGameManager::showSkinDiscount() { return TestSkinEndManager::IsDue(); }

// True for stages 4, 6 and 8, where an offer may follow the win; ShowAdsSkinPanel opens nothing
// there.
bool UIGameManager::IsMonthCardDemo() {
    return CurrentLevel == kZirelOfferStage || CurrentLevel == kMorgrathOfferStage ||
           CurrentLevel == kMonthCardOfferStage;
}

void UIGameManager::ShowAdsSkinPanel() {
    if (isSpecialChannel() || Random::Range(0, 100) >= kSkinTrialPercent ||
        TutorialStepAnaly::TutorialPlaying || !AdsSkinManager::HaveReaminNum() || IsMonthCardDemo())
        return;
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Shared<HeroData> hero = roster->FightRoleList[0];
    // The order counts: null is ruled out before the fields are read, and the size is tested
    // before skins[0] is looked at.
    if (!hero || hero->RoleID > HeroIds::kLastHero || hero->skins.size() < 2 ||
        roster->GetNoBuySkinList(hero).empty() || DialogueSystem::isPlayingDialogue ||
        hero->skins[0] == HeroIds::kZirel)
        return;
    AdsSkinManager::DemoRole = hero;
    ShowOverBattle(PanelName::AdsSkin_Window);
}

void UIGameManager::SendDeathLog(bool Pass, int coins) {
    try {
        auto level = static_cast<float>(PlayerDataManager::Instance()->Player.Level);
        // Measured in real time, so pauses count too: a start at 380 and an end at 500 give 120
        // seconds.
        int seconds = ToInt(Time::RealNow() - FightingPanelManager::GameTime);
        // A coins value of -1 means that none was given and sends PlayerManager::coins; 0 is sent
        // as 0.
        LTolvane::Instance()->logSender.sendPlayLog(Pass, FightingPanelManager::ReviveNum, level, 0, seconds,
                                                    coins == -1 ? PlayerManager::coins : coins);
    } catch (const std::exception& error) {
        MDebug::Log(error);
    }
}

List<Shared<SkillData>> UIGameManager::GetWorldBossHelpSkill() {
    // Other types get an empty list, so a caller can go through it without asking for the type.
    return gameType == GameType::WorldBoss ? WorldBossTeam::GetHelpSkillData() : List<Shared<SkillData>>();
}
