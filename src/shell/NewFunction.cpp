/*
 * Turns the stage number of a feature into the map's chapter and stage, nine stages to a chapter.
 */
#include "shell/NewFunction.h"

#include "shell/base/Prelude.h"

ENUM(NewFunction, Prison, TechBureau, PVP, SparkTower, Ranks, GuardDuty, Airport, Guild, Chat);

std::string StageOf(NewFunction function) {
    constexpr int kPerChapter = 9;
    // Counting from zero keeps a chapter's last stage in it: 9 gives "1-9", 14 gives "2-5".
    const int before = static_cast<int>(function) - 1;
    return NumberText(before / kPerChapter + 1) + "-" + NumberText(before % kPerChapter + 1);
}
