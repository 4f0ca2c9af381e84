#include "events/FestivalActivity_CenterManager.h"

#include "engine/core/Log.h"

void FestivalActivity_CenterManager::GetActivityTime() {
    UNBUILT("FestivalActivity_CenterManager.GetActivityTime");
}
