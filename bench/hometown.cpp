// What it costs the hometown to catch up.
#include "bench/Played.h"
#include "hometown/HometownTest.h"

namespace {

// Times the hometown's return after a year away, as the quickest turn against a sixtieth of a
// second. The town is built up and its timers started once; each turn then restores that save and
// wakes the town anew.
struct YearAway : Played<HometownTest> {
    double Measure() {
        StartWith(List<int>(kHomeBuildings, HomeBuildingData::kTopLevel));
        Home().StartSFTimer();
        for (int box = 1; box <= HometownDataManager::kCoreBoxes; box++) Home().SetBuildRCReward(box, kHour);
        const std::string saved = Saved();
        MoveClock(365 * kDay);
        Wait(6);  // the daily reset is not the hometown's
        // Each turn puts back the same saved text, so a later turn has the whole year to catch up
        // again.
        auto comeBack = [&] {
            Home().Owner().DestroyNow();
            HometownDataManager::SaveGame(saved);
            double seconds = ProcessorSeconds([&] {
                Home();
                Frames();
            });
            EXPECT_TRUE(Home().CheckCCRewardFilled() && Home().GetBuildSFReward()->isFull);
            return seconds;
        };
        return RatioByTurns(comeBack, [] { return 1.0 / 60; });
    }
};
const Compare yearAway("the hometown after a year away", "one frame at 60 a second", AtMost(1),
                       Play<YearAway>);

}  // namespace
