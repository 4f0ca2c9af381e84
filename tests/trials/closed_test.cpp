// The game may be closed at any moment: what it holds of the player must be what the next start finds. It is
// played under the watch of Watch.cpp: a day of purchases and battles, random hands, and days of the whole
// playthrough (tests/whole).
#include "engine/storage/Files.h"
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

// ---- The long form

struct LongClosedGame : ClosedGame, testing::WithParamInterface<int> {};

/// As in the trial of random play: a middling player, a rich one.
TEST_P(LongClosedGame, InRandomPlay) {
    constexpr int kActions = 2000, kMiddling = 1;
    const int seed = 60 + GetParam();
    Files::Write(data + "/clock.txt", DateTimeText(DateTime(2025, 3, 1 + seed * 11 % 28, 9)));
    EXPECT_TRUE(RunPart(
        "MonkeySitting.DISABLED_Plays", data + "/player",
        {kWatched, {"START", kMiddling + seed % 2}, {"SEED", seed}, {"SITTING", 0}, {"ACTIONS", kActions}}));
}

INSTANTIATE_TEST_SUITE_P(, LongClosedGame, testing::Range(0, 4), ShareName);

}  // namespace
