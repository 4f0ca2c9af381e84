// An hour of play in one drawn program: battles of every chapter, the day's outings, then screens at random.
#include <cstdio>
#include <fstream>

#include "devtools/RandomHand.h"
#include "engine/platform/Device.h"
#include "engine/render/Graphics.h"
#include "items/EnergysManager.h"
#include "support/GameRun.h"
#include "support/Players.h"
#include "whole/Diary.h"
#include "whole/Errand.h"
#include "whole/Hands.h"
#include "whole/Story.h"

namespace {

constexpr double kHour = 3600, kAtRandom = 900;  // seconds
/// Drawing all frames of an hour in software would take several, and need no other memory.
constexpr int kFramesForOneDrawn = 90;

/// A line of the kernel's account of this process.
double Megabytes(const std::string& name) {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == name + ":") status >> kilobytes;
    return kilobytes / 1024;
}

class LongMemory : public GameRun {
protected:
    void OpenDisplay() {
        Device::KeepFreedMemory();  // as the program does
        ASSERT_TRUE(Graphics::Open(Display::Offscreen, 1280, 720, "test"));
        World::OnPhase(World::Phase::Draw, -1, [frame = 0]() mutable {
            Graphics::Finish();  // a window would have waited for the last one
            if (frame++ % kFramesForOneDrawn) Graphics::SkipNextFrame();
        });
    }

    void PlayErrands() {
        Diary::Today().day = 1;
        for (const Errand* errand : Errand::All()) {
            if (errand->time != Errand::Outing) continue;
            hands::ToTown();
            errand->play();
            Tell(errand->name);
        }
    }

    void PlayStagesUntil(double time) {
        constexpr int kStride = 7;  // shares no factor with the number of stages
        for (int stage = story::kStages; Time::RealNow() < time; stage += kStride) {
            EnergysManager::Instance()->AddEnergys(20, 0);
            story::PlayStage(stage % story::kStages + 1);
            Tell("stage " + NumberText(stage % story::kStages + 1));
        }
    }

    void PlayAtRandomUntil(double time) {
        RandomHand hand(1);
        hand.passesTime = false;
        while (Time::RealNow() < time) {
            hand.Move();
            Frames();
            log.clear();
        }
    }

    /// The fixture's own copy of the log is no part of the game.
    void Tell(const std::string& what) {
        EXPECT_EQ(Wrong(), "") << what;
        ClearLog();
        hands::Tell(what + ": " + FixedText(Megabytes("VmRSS"), 0) + " MB after " +
                    FixedText(Time::RealNow(), 0) + " s");
    }
};

TEST_F(LongMemory, AnHourOfPlayNeedsAtMostHalfAgainThatOfTheMainScreen) {
    OpenDisplay();
    Player(2);
    ToTitle();
    Players::OwnEverything();
    Press("START");
    hands::Await(PanelName::MainPanel);
    hands::ToTown();
    Wait(5);
    const double mainScreen = Megabytes("VmRSS"), end = Time::RealNow() + kHour;
    Tell("the main screen");

    PlayErrands();
    PlayStagesUntil(end - kAtRandom);
    PlayAtRandomUntil(std::max(end, Time::RealNow() + kAtRandom));
    Tell("at random");

    const double peak = Megabytes("VmHWM");
    std::printf("main screen %.0f MB, peak %.0f MB: %.2f times\n", mainScreen, peak, peak / mainScreen);
    EXPECT_LE(peak, 1.5 * mainScreen);
}

}  // namespace
