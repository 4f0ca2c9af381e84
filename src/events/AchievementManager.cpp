/*
 * Hands each call's name to UNBUILT; the check then answers false whatever its arguments.
 */
#include "events/AchievementManager.h"

bool AchievementManager::CheckAch(bool IsAll, int MissionTag) {
    UNBUILT("AchievementManager.CheckAch");
    return false;
}
void AchievementManager::CheckAchievement() { UNBUILT("AchievementManager.CheckAchievement"); }
