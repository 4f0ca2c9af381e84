// The game may be closed at any moment: what it holds of the player must be what the next start finds. It is
// played under the watch of Watch.cpp: a day of purchases and battles, random hands, and days of the whole
// playthrough (tests/whole).
#include <unistd.h>

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "items/ItemsManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "trials/Held.h"
#include "trials/TrialRun.h"

namespace {

const Variable kWatched{"WATCHED", 1};

class ClosedGame : public TrialRun {};

TEST_F(ClosedGame, ARestartFindsWhatWasHeld) {
    EXPECT_EQ(Attempt("ClosedGame.DISABLED_Plays", MakePlayer(false), {kWatched}), "");
}

TEST_F(ClosedGame, DISABLED_Plays) {
    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    ASSERT_EQ(Play(kToTown), "");
    for (const Flow& flow : DailyFlows()) {
        EXPECT_EQ(Play(flow.steps), "") << flow.name;
        ASSERT_EQ(Play({"home"}), "") << flow.name;
    }
    World::ReportQuit();
}

/// The new process: writes down what the game holds as soon as it knows the time.
TEST_F(ClosedGame, DISABLED_Reads) {
    DateTime now;
    ASSERT_TRUE(ParseDateTime(PartText("DATE"), now));
    Time::SetDate(now);
    World::LoadSceneNow("First");
    constexpr int kFramesAtMost = 600;
    for (int frame = 0; frame < kFramesAtMost && !TimeDataManager::isServerTime; frame++) Frames();
    ASSERT_TRUE(TimeDataManager::isServerTime);
    Frames(2);
    std::string text;
    for (auto& [key, value] : Held(true)) text += key + "\t" + value + "\n";
    Files::Write(data + "/held.txt", text);
}

/// Two codes that bring the same are answered at once, and the game is killed so many frames later. By the
/// time that both were tried again, each must have given its goods once.
TEST_F(ClosedGame, ACodeIsSpentTogetherWithItsGoods) {
    const std::string player = MakePlayer(false), folder = data + "/life";
    for (int frames : {1, 2, 3, 40}) {
        CopyPlayer(player, folder);
        EXPECT_EQ(Attempt("ClosedGame.DISABLED_Redeems", folder, {{"FRAMES", frames}}), "");
        EXPECT_EQ(Attempt("ClosedGame.DISABLED_Redeems", folder, {{"FRAMES", 40}}), "");
        std::string grants;
        Files::Read(folder + "/grants.txt", grants);
        EXPECT_EQ(grants, "2") << "closed after " << frames << " frames";
    }
}

TEST_F(ClosedGame, DISABLED_Redeems) {
    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    constexpr int kCores = 1000;  // more than the player has
    const std::string goods =
        R"(["1_)" + NumberText(IdOf(AllItems::TieCore)) + "_" + NumberText(kCores) + "\"]";
    local->React("getCDKeyT", {.change = [=](const std::string& answer) {
                     JsonValue json = JsonValue::Parse(answer);
                     return json["status"].Int() == 1 ? json.Set("data", JsonValue::Parse(goods)).ToString()
                                                      : answer;
                 }});
    for (const char* code : {"WELCOME", "CHIPS"}) LTolvane::Instance()->GetCDKeyData(code, {});
    Frames(PartNumber("FRAMES"));
    Files::Write(data + "/grants.txt", NumberText(ItemsManager::GetItems(AllItems::TieCore) / kCores));
    _exit(0);
}

// ---- The long form

struct LongClosedGame : ClosedGame, testing::WithParamInterface<int> {};

/// As in the trial of random play: a middling player, a rich one.
TEST_P(LongClosedGame, InRandomPlay) {
    constexpr int kActions = 2000, kMiddling = 1;
    const int seed = 60 + GetParam();
    Files::Write(data + "/clock.txt", DateTimeText(DateTime(2025, 3, 1 + seed * 11 % 28, 9)));
    for (int sitting : {0, 1})  // chance may end the first one at the title
        EXPECT_TRUE(RunPart("MonkeySitting.DISABLED_Plays", data + "/player",
                            {kWatched,
                             {"START", kMiddling + seed % 2},
                             {"SEED", seed},
                             {"SITTING", sitting},
                             {"ACTIONS", kActions}}));
}

INSTANTIATE_TEST_SUITE_P(, LongClosedGame, testing::Range(0, 4), ShareName);

}  // namespace
