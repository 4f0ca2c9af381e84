// A skin on trial, from the offer before the battle to the offer after it.
#include "battle/stage/ui/FightingPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "items/DailyCount.h"
#include "items/ItemsManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "shell/UIGameManager.h"
#include "skins/ui/TestSkinEndManager.h"
#include "support/BattleTest.h"

namespace {

using SkinTrial = BattleTest;

// Plays one stage with a skin on trial: an offer opens before the battle, Play starts the fight,
// and after the win a second offer has to appear ahead of the success panel. Buying there lets the
// success panel follow.
TEST_F(SkinTrial, IsOfferedAtHalfPriceBeforeTheWinIsShown) {
    BeginStage(2, {5004}, 30, 3);
    FightingPanelManager::IsNormalModel = true;  // as from the map
    DailyKey::BeginDay();
    Draws({});
    ASSERT_TRUE(PlayUntil([&] { return IsShown(PanelName::AdsSkin_Window); }));
    Random::SetSource(nullptr);
    Wait(2);
    Press("AdsSkin_Window/Play");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    ASSERT_TRUE(FightToTheEnd());
    ASSERT_TRUE(PlayUntil([&] { return IsShown(PanelName::TestSkinEnd_Window); }));
    EXPECT_FALSE(IsShown(PanelName::SuccessPanel));

    // Exactly half the price is held, so the purchase can succeed only if the discount is really
    // applied.
    const int half = UIGameManager::GetSkinMoney(TestSkinEndManager::showHero) / 2;
    ItemsManager::SetItems(AllItems::Diamond, half);
    Wait(0.5f);
    Shot("skin-trial-won");
    Press("TestSkinEnd_Window/Buy");
    EXPECT_TRUE(RoleDataManager::Instance()->FindSkin(TestSkinEndManager::showHero->RoleID)->isOwn);
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::SuccessPanel); }));
    EXPECT_EQ(Wrong(), "");
}

}  // namespace
