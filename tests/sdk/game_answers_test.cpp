/*
 * Checks the answers the SDK gets from the real game state: DefaultSDKInfImpl is called directly,
 * and the results are read from the player's data, the item store and the phone's log calls. The
 * tests set static game state first and then change it step by step, so within a test the order of
 * the lines matters.
 */
#include "SdkTest.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "sdk/DefaultSDKInfImpl.h"
#include "sdk/log/LogManager.h"
#include "sdk/pay/LItemManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"

namespace {

class GameAnswers : public StartedSdkTest {
protected:
    DefaultSDKInfImpl answers;
};

TEST_F(GameAnswers, TheStageDependsOnWhereThePlayerIs) {
    PlayerDataManager::Instance()->Player.Scene = 10;
    UIGameManager::CurrentLevel = 12;
    EXPECT_EQ(answers.GetGameLevel(true), 10);
    EXPECT_EQ(answers.GetGameLevel(false), -9999);
    // Outside a battle the current stage is -9999, even with CurrentLevel set. Elite mode adds
    // 1000 to the stage, so 12 becomes 1012, and the tutorial answers -100 even when progress is
    // asked for.
    BattleOrder::Lay({.stage = 12});
    EXPECT_EQ(answers.GetGameLevel(false), 12);
    UIGameManager::tollgateMode = TOLLGATE_MODE::Elite;
    EXPECT_EQ(answers.GetGameLevel(false), 1012);
    UIGameManager::gameType = GameType::Tutorial;
    EXPECT_EQ(answers.GetGameLevel(true), -100);
}

TEST_F(GameAnswers, StagesOpenUpToTheLastOne) {
    // Type 0 opens up to a stage, type 1 adds stages, type 2 opens all. From 10, five more give 15
    // and fifty stop at 54; INT32_MAX must not overflow in the sum. Stage 3 is already behind, and
    // type 9 is unknown, so both leave 10.
    const std::tuple<int, int, int> cases[] = {{3, 0, 10}, {5, 1, 15},         {50, 1, 54}, {99, 0, 54},
                                               {0, 2, 54}, {INT32_MAX, 1, 54}, {7, 9, 10}};
    for (auto [count, type, expected] : cases) {
        PlayerDataManager::Instance()->Player.Scene = 10;
        answers.OpenLevel(count, static_cast<LOpenLevelType>(type));
        EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, expected) << count << " " << type;
    }
    PlayerDataManager::Instance()->Player.Scene = 10;
    // Id 99999 stands for the stages here, not for an item, and opens them all although its amount
    // is 0.
    answers.OnGotServerItemReward(R"({"status":1,"data":["2_99999_0"]})");
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, 54);
}

TEST_F(GameAnswers, TheStoreFollowsTheGameUnlessItHasTheChangeAlready) {
    // With true the store is left alone, as it has the change already. With false the change is
    // written through, and the upgrade replaces the entry of item 7 instead of adding another.
    EXPECT_TRUE(answers.ChangeItemCount(7, 4, true));
    EXPECT_EQ(answers.getPackageData(), "");
    EXPECT_TRUE(answers.ChangeItemCount(7, 4, false));
    EXPECT_EQ(answers.getPackageData(), "7_5_1,");
    answers.UpgradeItem(7, 3, false);
    EXPECT_EQ(answers.getPackageData(), "7_1_3,");
}

TEST_F(GameAnswers, ABrokenRewardCostsOnlyItself) {
    // Four broken rows give four log lines, and the loop still reaches the fifth.
    answers.OnGotServerItemReward(R"({"status":1,"data":["1_x_1",null,"","1_5","1_90025_1"]})");
    EXPECT_EQ(std::count_if(log.begin(), log.end(),
                            [](auto& l) { return l.find("not a whole number") != std::string::npos; }),
              4);
    EXPECT_EQ(VipTowerSys::VipLevel(), 5) << "the last one is granted";
    answers.OnGotServerItemReward("{\"data\":");
}

TEST_F(GameAnswers, OnlyTrackedItemsAreReported) {
    EXPECT_EQ(LogManager::needOutputItemsId.size(), 94u);
    LogManager::SendOutputGoods(OUTPUTTYPE::Mail, 3, 5);
    LogManager::SendConsumeLog(2046, 1, LPayReason::BuyItem, 5, 1);
    EXPECT_EQ(phone->Count("initLogT"), 0);
    LogManager::SendOutputGoods(OUTPUTTYPE::Mail, 200, 5);
    EXPECT_EQ(LastCall("setOutPutType") + LastCall("setOutPutItems") + LastCall("setOutPutParam") +
                  LastCall("setOutPutParam2"),
              "#320051");
}

}  // namespace
