#include "events/AchievementDataManager.h"

#include "data/DataManager.h"
#include "events/rows/Achievement.h"
#include "save/SaveDatas.h"

FIELDS(AchievementDataManager, SingleMono<AchievementDataManager>) {}

void AchievementDataManager::OnCreated() { SaveDatas::Instance()->ReadAchievementList(); }

Rows<Achievement>& AchievementDataManager::getAchievementList() {
    DataManager::FinishLoading();
    return DataManager::Instance()->Achievements;
}
void AchievementDataManager::setShowComplete() {
    for (auto& achievement : getAchievementList())
        if (achievement->isReached) achievement->isShow = true;
}
void AchievementDataManager::ClearData() { UNBUILT("AchievementDataManager.ClearData"); }

void AchievementDataManager::CountEquipmentNumber(bool) {
    UNBUILT("AchievementDataManager.CountEquipmentNumber");
}
void AchievementDataManager::CountEquipmentQualityNumber(const Shared<EquipmentData>&, bool) {
    UNBUILT("AchievementDataManager.CountEquipmentQualityNumber");
}
void AchievementDataManager::CountZecterNumber() { UNBUILT("AchievementDataManager.CountZecterNumber"); }
void AchievementDataManager::CountZecterQualityNumber(const Shared<ZectersData>&) {
    UNBUILT("AchievementDataManager.CountZecterQualityNumber");
}
void AchievementDataManager::CountCardNumber() { UNBUILT("AchievementDataManager.CountCardNumber"); }
void AchievementDataManager::CountCardQualityNumber(const Shared<CardData>&) {
    UNBUILT("AchievementDataManager.CountCardQualityNumber");
}
