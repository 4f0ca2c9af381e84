// What entering a stage costs, and whether stages leave anything behind.
#include <malloc.h>

#include "bench/Played.h"
#include "support/BattleTest.h"

namespace {

constexpr const char* kFrame = "one frame at 60 a second";
const List<int> kTeam{5015, 5004, 5002};

struct Entry : Played<BattleTest> {
    /// The first entry of a run, which finds nothing loaded. Its waits cost next to nothing on the virtual
    /// clock.
    double Measure() {
        BeginStage(48, kTeam, 60, 6);
        return 60 * ProcessorSeconds(
                        [&] { EXPECT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })); });
    }
};
const Compare entry("work from \"fight\" to the first running frame", kFrame, AtMost(20), Play<Entry>);

struct ManyStages : Played<BattleTest> {
    /// The same five stages again and again, so that what grows is no cache of new templates.
    void Fight(int count) {
        for (int i = 0; i < count; i++) {
            EnterStage(1 + i % 5, kTeam, 60, 6);
            EXPECT_TRUE(FightToTheEnd());
        }
        LeaveStage();
        ClearLog();
    }
    /// Objects or memory, whichever has grown more.
    double Measure() {
        auto bytes = [] { return static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd); };
        Fight(5);
        double objects = World::ObjectCount(), memory = bytes();
        Fight(45);
        return std::max(World::ObjectCount() / objects, bytes() / memory);
    }
};
const Compare many("objects and memory after 50 stages", "the same after 5", AtMost(1.05), Play<ManyStages>);

}  // namespace
