/*
 * Answers false both for a running festival and for a red dot, after handing the name to UNBUILT.
 * The two checks read nothing that GetActivityTime or OnShow sets here.
 */
#include "events/FestivalActivity_CenterManager.h"

#include "engine/core/Log.h"

void FestivalActivity_CenterManager::GetActivityTime() {
    UNBUILT("FestivalActivity_CenterManager.GetActivityTime");
}
bool FestivalActivity_CenterManager::HaveActivity() {
    UNBUILT("FestivalActivity_CenterManager.HaveActivity");
    return false;
}
bool FestivalActivity_CenterManager::CanShowRedDot() {
    UNBUILT("FestivalActivity_CenterManager.CanShowRedDot");
    return false;
}
void FestivalActivity_CenterManager::OnShow(FESTIVAL_ENUM tab) {
    UNBUILT("FestivalActivity_CenterManager.OnShow");
}
