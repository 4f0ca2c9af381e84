#include "events/ActivitySystem.h"

#include "engine/core/Log.h"

FIELDS(ActivitySystem, SingleMono<ActivitySystem>) {}

void ActivitySystem::GetGetActivityList() { UNBUILT("ActivitySystem.GetGetActivityList"); }
