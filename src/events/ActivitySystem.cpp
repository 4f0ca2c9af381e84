/*
 * Answers HaveActivity with nullopt, the value that stands for no list having come, so callers
 * must test it before reading.
 */
#include "events/ActivitySystem.h"

#include "engine/core/Log.h"

FIELDS(ActivitySystem, SingleMono<ActivitySystem>) {}

void ActivitySystem::GetGetActivityList() { UNBUILT("ActivitySystem.GetGetActivityList"); }
std::optional<List<ActivityClass>> ActivitySystem::HaveActivity() {
    UNBUILT("ActivitySystem.HaveActivity");
    return std::nullopt;
}
