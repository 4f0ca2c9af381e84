/*
 * Takes pictures of chosen stages for someone to look at, and checks little besides errors. STAGES
 * lists the stages, Q may set the stars, and the letters in AT pick the moments.
 */
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "support/BattleTest.h"

TEST_F(BattleTest, DISABLED_Look) {
    for (auto& text : Split(getenv("STAGES"), ',')) {
        int stage = std::stoi(text);
        // The level grows with the stage and stops at 60: stage 12 gives 14, stage 1103 gives 60.
        EnterStage(stage, {5001, 5004, 5007}, std::min(60, stage % 1000 + 2),
                   getenv("Q") ? atoi(getenv("Q")) : 4);
        Wait(1);
        std::string want = getenv("AT") ? getenv("AT") : "";
        if (want.find('s') != want.npos) Shot("b" + text + "-start");
        PlayerManager::Instance->ChangeAutoMod(true);
        // The letters are handled in the battle's order, whatever their order in AT.
        if (want.find('d') != want.npos) {
            PlayUntil([] { return Level()->curAreaIndex == 1; }, 200);
            Wait(1.0f);
            Shot("b" + text + "-door");
        }
        if (want.find('b') != want.npos) {
            PlayUntil([] { return Level()->bossCamera->IsOn(); }, 300);
            Wait(1.5f);
            Shot("b" + text + "-boss");
        }
        if (want.find('f') != want.npos) {
            PlayUntil([] { return Level()->bossCout > 0 && State() == GameState::GameRun; }, 300);
            Wait(2.5f);
            Shot("b" + text + "-fight");
        }
        if (want.find('w') != want.npos) {
            EXPECT_TRUE(FightToTheEnd());
            Wait(3.5f);
            Shot("b" + text + "-win");
        }
    }
    EXPECT_EQ(Wrong(), "");
}
