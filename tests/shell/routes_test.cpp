// The ways through the game's first screens.
#include "battle/actors/PlayerManager.h"
#include "data/DataManager.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/DialogueSystem.h"
#include "hub/ui/LoadingManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"
#include "title/ui/SettingWindowManager.h"

using P = PanelName;

// Without a save the way leads through the scenes CGtest_G and jiaoxue before the hub scene 0-0 is
// reached. The hero is chosen there, and only then does the main panel appear.
TEST_F(GameRun, ANewPlayerSeesTheOpeningFightsAndChoosesAHero) {
    ToTitle();
    Press("START");
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "CGtest_G");
    EXPECT_FALSE(IsShown(P::FightPanel));
    Press("Skip");
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "jiaoxue");
    EXPECT_TRUE(IsShown(P::FightPanel));
    EXPECT_EQ(UIGameManager::CurrentLevel, 300);
    EXPECT_FALSE(GameManager::Instance->isLoading);
    while (DialogueSystem::isPlayingDialogue) ASSERT_EQ(ScreenDriver::Press("NextLine"), "");
    // However it is left, the first battle ends at the choice of a hero.
    bool ran = false;
    // The call asks for the main panel and hands over a callback, yet neither takes effect: the
    // choice of a hero comes instead and `ran` stays false. Level and game type are set back from
    // the first battle, 300 becoming 1.
    UIGameManager::Instance()->ExitLevel(true, [&] { ran = true; }, P::MainPanel);
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_TRUE(IsShown(P::SelectDefaultRole));
    EXPECT_FALSE(ran);
    EXPECT_EQ(UIGameManager::CurrentLevel, 1);
    EXPECT_EQ(UIGameManager::gameType, GameType::Normal);
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::SelectDefaultRole)) << "there is nothing to go back to";
    Press("SelectDefaultRole/BtnSure");
    // The key comes in the middle of the show and must not end it. The longer wait afterwards lets
    // the exit button appear before it is pressed.
    Wait(0.6f);
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::GetHero)) << "the show goes on to its end, where the button is";
    Wait(4);
    Press("GetHero/BtnExit");
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Wrong(), "");
}

// Unlike a new player, this one has a save and so skips the opening fights: a second after START
// the hub scene is there, with the title and the loading panel gone.
TEST_F(GameRun, APlayerWithoutAHeroChoosesOne) {
    Player(1);
    ToTitle();
    Press("START");
    Wait(1);
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_TRUE(IsShown(P::SelectDefaultRole));
    EXPECT_FALSE(IsShown(P::Cover));
    EXPECT_FALSE(UIGameManager::Instance()->LoadingPanel->IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(GameRun, AKnownPlayerGoesToTheHubAndBack) {
    ToHub();
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_FALSE(IsShown(P::Cover));
    EXPECT_FALSE(UIGameManager::Instance()->LoadingPanel->IsOn());
    // This bar belongs to the hub: it is on here and has to be off again on the title.
    EXPECT_TRUE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    // By the back key, and by the settings.
    ScreenDriver::PressKey("Escape");
    EXPECT_NE(Question(), "");
    ScreenDriver::PressKey("Escape");
    EXPECT_EQ(Question(), "");
    EXPECT_TRUE(IsShown(P::MainPanel)) << "the second press takes the first back";
    // The second press closed the question, so it has to be asked again before its right button
    // can be pressed.
    ScreenDriver::PressKey("Escape");
    Press("GameWindow/Right");
    Wait(3);
    EXPECT_EQ(World::SceneName(), "start");
    EXPECT_TRUE(IsShown(P::Cover));
    EXPECT_FALSE(IsShown(P::MainPanel));
    EXPECT_FALSE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    Press("START");
    Wait(1);
    ASSERT_TRUE(IsShown(P::MainPanel));
    UIManagerBase::Instances->OpenPanel(P::Setting_Window, true, true);
    Frames();
    Press("Back to the title");
    Wait(3);
    EXPECT_EQ(World::SceneName(), "start");
    EXPECT_TRUE(IsShown(P::Cover));
    EXPECT_FALSE(IsShown(P::Setting_Window));
    // The settings window stops the time when it opens in a battle, so a way out that leads
    // through it must end with the time running at 1.
    EXPECT_EQ(Time::Scale(), 1);
    // From the title it leads out of the game, after a question.
    asked.clear();
    ScreenDriver::PressKey("Escape");
    Frames(2);
    EXPECT_TRUE(IsShown(P::Cover));
    // `asked` was emptied before the key was pressed, so the one entry belongs to this question
    // and not to those in the hub.
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_TRUE(World::QuitAsked());
    EXPECT_EQ(Wrong(), "");
}

// Network and server time are taken away one after the other. Either one missing keeps the player
// on the title with the same message; START works only with both.
TEST_F(GameRun, TheStartNeedsTheNetworkAndTheTime) {
    ToTitle();
    Device::SetNetwork(false);
    Press("START");
    // Only the first 30 characters are compared, up to and including the space after "network", so
    // the rest of the message may change.
    EXPECT_EQ(Toast().substr(0, 30), "Currently there is no network ");
    // The first toast gets time to go, so that the check after the next press doesn't read the old
    // one.
    Wait(3);
    Device::SetNetwork(true);
    TimeDataManager::isServerTime = false;
    Press("START");
    EXPECT_EQ(Toast().substr(0, 30), "Currently there is no network ");
    EXPECT_TRUE(IsShown(P::Cover));
    TimeDataManager::isServerTime = true;
    Press("START");
    // Checked without a frame in between: the loading panel has to be up as soon as the button is
    // pressed.
    EXPECT_TRUE(UIGameManager::Instance()->LoadingPanel->IsOn());
}

// On a slow machine the next scene comes before the tables are there.
TEST_F(GameRun, NothingIsLostWhenTheTablesComeLate) {
    // The text written below replaces the player's part of this save, so it has to come second,
    // and both have to be stored before the scene "First" starts to load.
    Player(2);
    PlayerData player;
    player.PlayerName = "Ada";
    player.Scene = 7;
    Preferences::SetText(SaveKey::SAVE_PLAYER_DATA, player.ToString());
    World::LoadSceneNow("First");
    // A single frame leaves the tables unfinished, which is the state this test needs.
    Frames(1);
    EXPECT_EQ(TextAt("Percent"), "0%");
    EXPECT_FALSE(DataManager::LoadOver);
    // The order of these checks matters. LoadOver is still false before the player is asked for
    // and true right after, with no frame between them: asking for the player finishes the
    // loading.
    EXPECT_EQ(PlayerDataManager::Instance()->Player.PlayerName, "Ada");
    EXPECT_TRUE(DataManager::LoadOver);
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, 7);
    // Few but long frames, as on a slow machine. The level then has to be the saved 7, and the
    // stored text must still begin with "Ada", so no blank player was written over it.
    for (int i = 0; i < 20; i++) World::Frame(1);
    EXPECT_EQ(UIGameManager::CurrentLevel, 7);
    EXPECT_EQ(Preferences::GetText(SaveKey::SAVE_PLAYER_DATA).substr(0, 3), "Ada");
    EXPECT_EQ(Wrong(), "");
}

// ---- Battles

TEST_F(GameRun, ABattleLeadsBackToWhereItBegan) {
    ToHub();
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    UIGameManager::Instance()->ChangeToPlayList(0, RoleDataManager::Instance()->FindRoleInRolelist(5001),
                                                false);
    panels->OpenPanel(P::TollgatePanel, true, true);
    // Panels named here are left out when the way back is rebuilt. The sweep panel is the last of
    // the stages' panels opened, yet the one beneath it, TollgatePanel, is what returns.
    UIManagerBase::beDestroyPanel = {P::WSweepPanel};
    panels->OpenPanel(P::WSweepPanel, true, true);
    panels->OpenPanel(P::Chat_Window, true, true);
    panels->HidePanel(P::Chat_Window);
    // The references are taken before the battle and show afterwards which objects outlived the
    // change of scene: the main panel and the chat did, the map did not and has to be built anew
    // on return.
    Ref<Object> main = panels->Find(P::MainPanel), chat = panels->Find(P::Chat_Window),
                map = panels->Find(P::TollgatePanel);
    ToBattle();
    std::string arena = World::SceneName();
    EXPECT_NE(arena, "0-0");
    EXPECT_TRUE(UIGameManager::isInGame());
    EXPECT_FALSE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    EXPECT_TRUE(main && chat);
    EXPECT_FALSE(map);
    EXPECT_EQ(panels->Panel.size(), 3u) << "the main panel, the chat and the battle's own";

    // The same stage once more, from inside of the battle.
    UIGameManager::Instance()->EnterLevel(std::nullopt, GameType::Normal, false);
    AwaitScene();
    EXPECT_EQ(World::SceneName(), arena);

    int calls = 0;
    // The try flag and the open settings are set up so that leaving has something to undo: the
    // flag must be false and the time must run at 1 afterwards.
    UIGameManager::isTry = true;
    panels->OpenPanel(P::Setting_Window, true, true);
    // P::Null names no target, so the panel recorded before the battle is shown. The callback has
    // to run exactly once, even with a key pressed during the loading.
    UIGameManager::Instance()->ExitLevel(false, [&] { calls++; }, P::Null);
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::Loading);
    Wait(0.2f);
    ScreenDriver::PressKey("Escape");  // changes nothing now
    AwaitScene();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(IsShown(P::TollgatePanel)) << "the sweep panel is not kept";
    EXPECT_FALSE(IsShown(P::FightPanel));
    EXPECT_FALSE(IsShown(P::MainPanel));
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(UIGameManager::isInGame() || UIGameManager::isTry || GameManager::Instance->isLoading);
    EXPECT_TRUE(UIGameManager::Instance()->ConsumeAndSetting->IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(GameRun, SomethingIsAlwaysShownAfterABattle) {
    ToHub();
    Ref<UIGameManager> hub = UIGameManager::Instance();
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // With the record emptied and P::Null as target, nothing tells where to go back to, and the
    // main panel has to step in.
    panels->UIPanel.clear();
    ToBattle();
    int calls = 0;
    hub->ExitLevel(false, [&] { calls++; }, P::Null);
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "nothing was recorded";
    EXPECT_EQ(calls, 1);

    ToBattle();
    local->React("getPacksListT", {.copies = 0});  // the game asks for the time as long as it has none
    // Set only after the reply has been turned off; otherwise an answer could set the flag again
    // before the exit is through.
    TimeDataManager::isServerTime = false;
    // The callback is empty here, and leaving has to work without one.
    hub->ExitLevel(false, {}, P::WPrisonPanel);
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "the target needs the server's time";
}

TEST_F(GameRun, ASmallPhoneKeepsNoMainPanel) {
    // The memory has to be set before the game starts, as the quality is chosen on the way to the
    // hub. 1000 lies below the limit of 1200 and gives Low.
    Device::SetMemoryMegabytes(1000);
    ToHub();
    EXPECT_EQ(GameManager::Instance->Quilty, GameQuilty::Low);
    EXPECT_TRUE(UIManagerBase::panelResources.count(P::HerosPanel) == 0);
    Ref<Object> main = UIManagerBase::Instances->Find(P::MainPanel);
    ToBattle();
    // In low quality the main panel is destroyed for the battle, while in
    // ABattleLeadsBackToWhereItBegan it lives on.
    EXPECT_FALSE(main);
}

TEST_F(GameRun, TheLoadingPictureDependsOnAHero) {
    ToHub();
    Ref<LoadingManager> panel = UIGameManager::Instance()->LoadingPanel->Get<LoadingManager>();
    auto hero = RoleDataManager::Instance()->FindRoleInRolelist(5008);
    ASSERT_TRUE(hero);
    for (bool own : {false, true}) {
        hero->isOwn = own;
        // The draw is set to 0 anew in each round, so only owning hero 5008 can move the picture
        // from 0 to 1.
        Draws({0});
        panel->OnShow({});
        EXPECT_EQ(LoadingManager::random, own ? 1 : 0);
        EXPECT_TRUE(panel->BG->texture);
    }
}

TEST_F(GameRun, TheBackKeyAndThePauseInABattle) {
    ToHub();
    ToBattle();
    // Set by hand so that the key meets a running battle; closing the settings has to bring back
    // this very state.
    GameManager::Instance->gamestate = GameState::GameRun;
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::Setting_Window));
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::Pause);
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::Setting_Window));
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::GameRun);

    // Leaving the app and coming back opens the settings as the back key does, so the player
    // returns to a paused battle.
    World::ReportPause(true);
    World::ReportPause(false);
    EXPECT_TRUE(IsShown(P::Setting_Window));
    Press("Continue");
    // Only the type is changed, the battle stays the same. In these three types neither leaving
    // the app nor the back key may open the settings.
    for (GameType type : {GameType::Tutorial, GameType::PVP, GameType::MultiPvp}) {
        UIGameManager::gameType = type;
        World::ReportPause(true);
        ScreenDriver::PressKey("Escape");
        EXPECT_FALSE(IsShown(P::Setting_Window));
    }
    UIGameManager::gameType = GameType::Normal;
    // This switch alone blocks the back key, also in a normal battle. It has to be on again for
    // the last press, which opens the way out.
    UIGameManager::Instance()->isCanReturn = false;
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::Setting_Window));
    UIGameManager::Instance()->isCanReturn = true;

    ScreenDriver::PressKey("Escape");
    Press("Leave battle");
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(GameRun, AStageGoesOnInAnotherScene) {
    ToHub();
    ToBattle();
    // Set by hand so that the check at the end shows that the change of scene clears it. The
    // battle's panel has to survive the change.
    GameManager::Instance->isLoading = true;
    UIGameManager::Instance()->EnterSceondScene("SkillShow");
    EXPECT_TRUE(UIGameManager::Instance()->SceneLoadingPanel->IsOn());
    Wait(1);
    EXPECT_EQ(World::SceneName(), "SkillShow");
    EXPECT_FALSE(UIGameManager::Instance()->SceneLoadingPanel->IsOn());
    EXPECT_FALSE(GameManager::Instance->isLoading);
    EXPECT_TRUE(IsShown(P::FightPanel));
}

// ---- Quality

TEST_F(GameRun, TheQualityFitsTheDevice) {
    struct Case {
        DeviceKind kind;
        int memory;
        GameQuilty wanted;
    };
    World::LoadSceneNow("First");
    Wait(2);
    // The manager comes with the scene "First". Everything below goes through it, so the test ends
    // here if it is missing.
    ASSERT_TRUE(GameManager::Instance);
    // The phone cases stand on both sides of each limit: below 1200 is Low, 1200 to 2099 Middle,
    // from 2100 High. An iPhone is High at 1200 already, where another phone is only Middle.
    for (Case c : {Case{DeviceKind::Phone, 1199, GameQuilty::Low},
                   {DeviceKind::Phone, 1200, GameQuilty::Middle},
                   {DeviceKind::Phone, 2099, GameQuilty::Middle},
                   {DeviceKind::Phone, 2100, GameQuilty::High},
                   {DeviceKind::IPhone, 1200, GameQuilty::High},
                   {DeviceKind::Editor, 1000, GameQuilty::Low}}) {
        // A stored quality wins over the device, and each round stores one, so it has to go before
        // the next case is measured.
        Preferences::Delete("GameQualityInt");
        Device::SetKind(c.kind);
        Device::SetMemoryMegabytes(c.memory);
        UIGameManager::ChangeGameQuality();
        EXPECT_EQ(GameManager::Instance->Quilty, c.wanted) << c.memory;
        EXPECT_EQ(Preferences::GetInt("GameQualityInt", -1), static_cast<int>(c.wanted));
    }
    // What was stored holds, and what is out of range is low.
    for (int stored : {1, 7, -100}) {
        // The device is still the last one above, which gives Low by itself, so Middle for 1 can
        // only come from the stored value.
        Preferences::SetInt("GameQualityInt", stored);
        UIGameManager::ChangeGameQuality();
        EXPECT_EQ(GameManager::Instance->Quilty, stored == 1 ? GameQuilty::Middle : GameQuilty::Low);
    }
}
