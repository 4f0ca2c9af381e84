// The player's achievements.
#pragma once
#include "shell/SingleMono.h"

struct Achievement;
struct CardData;
struct EquipmentData;
struct ZectersData;

class AchievementDataManager : public SingleMono<AchievementDataManager> {
public:
    /// The rows of the table, which carry the player's state.
    const std::vector<std::shared_ptr<Achievement>>& getAchievementList();
    /// Every one that was reached counts as announced.
    void setShowComplete();
    /// Daily reset: daily achievements and their counters.
    void ClearData();

    // Counters of what was obtained.
    void CountEquipmentNumber(bool send);
    void CountEquipmentQualityNumber(const std::shared_ptr<EquipmentData>& equ, bool send);
    void CountZecterNumber();
    void CountZecterQualityNumber(const std::shared_ptr<ZectersData>& zec);
    void CountCardNumber();
    void CountCardQualityNumber(const std::shared_ptr<CardData>& card);

private:
    void OnCreated() override;
};
