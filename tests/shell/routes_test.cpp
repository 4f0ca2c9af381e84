// The ways through the game's first screens.
#include "battle/actors/PlayerManager.h"
#include "data/DataManager.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/MainPanelManager.h"
#include "hub/UIGameManager.h"
#include "shell/GameManager.h"
#include "shell/GameRun.h"
#include "shell/LoadingManager.h"
#include "shell/TipsWindow.h"
#include "shell/UIManagerBase.h"

using P = PanelName;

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
    // However it is left, the first battle ends at the choice of a hero.
    bool ran = false;
    UIGameManager::Instance()->ExitLevel(true, [&] { ran = true; }, P::MainPanel);
    AwaitScene();
    EXPECT_EQ(World::SceneName(), "0-0");
    EXPECT_TRUE(IsShown(P::SelectDefaultRole));
    EXPECT_FALSE(ran);
    EXPECT_NE(UIGameManager::CurrentLevel, 300);
    EXPECT_EQ(UIGameManager::gameType, GameType::Normal);
    Press("Go on");
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_TRUE(errors.empty()) << Errors();
}
