// Not a test but a gauge, for whoever tunes the stages: docs/playthrough.md.
#include "support/BattleTest.h"
#include "support/Processes.h"

namespace {

using Gauge = BattleTest;

/// Prints for each stage from FIRST to LAST the level at which teams of three stars without gear win it.
TEST_F(Gauge, DISABLED_LevelThatWinsEachStage) {
    constexpr int kStars = 3, kHighest = 160;
    const List<List<int>> teams{{5016, 5004, 5002}, {5015, 5005, 5002}, {5017, 5003, 5002}};
    for (int stage = PartNumber("FIRST"); stage <= PartNumber("LAST"); stage++) {
        std::printf("stage %2d:", stage);
        for (auto& team : teams) {
            int loses = 1, wins = kHighest;
            while (wins - loses > std::max(1, wins / 10)) {
                int level = RoundToInt(std::sqrt(static_cast<float>(loses * wins)) + 0.5f);
                level = std::clamp(level, loses + 1, wins - 1);
                seed++;
                EnterStage(stage, team, level, kStars);
                (FightToTheEnd() ? wins : loses) = level;
            }
            std::printf(" %3d", wins);
        }
        std::printf("\n");
        std::fflush(stdout);
    }
}

}  // namespace
