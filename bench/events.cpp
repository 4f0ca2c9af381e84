// Opening the achievements and the centres, and counting for the events.
#include "bench/Played.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// Each panel is opened once, in a process that has not shown it before, so the one-time work is in
// the number.
struct FirstOpening : Played<GameRun> {
    double Measure() {
        ToHub();
        double slowest = 0;
        for (PanelName panel :
             {PanelName::WelfareCenter_Window, PanelName::FestivalCenter_Window, PanelName::AchievementPanel})
            slowest =
                std::max(slowest, 60 * ProcessorSeconds([&] {
                                      // A panel that refuses to open would look very quick. The
                                      // failed expectation makes Play return no number instead.
                                      EXPECT_TRUE(UIManagerBase::Instances->OpenPanel(panel, true, true));
                                      Frames();
                                  }));
        return slowest;
    }
};
const Compare opening("achievements, welfare or festival, the slowest first opening",
                      "one frame at 60 a second", AtMost(2), Play<FirstOpening>);

struct Counting : Played<GameRun> {
    double Measure() {
        ToHub();
        constexpr int kTimes = 500;
        // The whole loop is timed at once, since a single win is too short to measure well. The
        // limit of 0.01 frames is about 0.17 milliseconds for each, or 0.083 seconds for all 500.
        return 60 * ProcessorSeconds([] {
                   for (int i = 0; i < kTimes; i++) {
                       AchievementDataManager::Instance()->CountFinishPrisionTimes();
                       *EpicMissions::saveData = EpicMissionSaveData::Starting(0);
                       EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages,
                                                           EPIC_MISSION_CONDITION_TYPE::SpacePrison, 0);
                   }
               }) /
               kTimes;
    }
};
const Compare counting("a win counted for achievements and the epic mission, and saved",
                       "one frame at 60 a second", AtMost(0.01), Play<Counting>);

}  // namespace
