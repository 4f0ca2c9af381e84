#include "events/AchievementDataManager.h"

#include "data/DataManager.h"
#include "events/Achievement.h"

FIELDS(AchievementDataManager, SingleMono<AchievementDataManager>) {}

const std::vector<std::shared_ptr<Achievement>>& AchievementDataManager::getAchievementList() {
    DataManager::FinishLoading();
    return DataManager::Instance()->Achievements;
}
void AchievementDataManager::setShowComplete() {
    for (auto& achievement : getAchievementList())
        if (achievement->isReached) achievement->isShow = true;
}
void AchievementDataManager::ClearData() { UNBUILT("AchievementDataManager.ClearData"); }
