// The player's achievements.
#pragma once
#include "shell/base/SingleMono.h"

struct Achievement;
struct CardData;
struct EquipmentData;
struct ZectersData;

class AchievementDataManager : public SingleMono<AchievementDataManager> {
public:
    /// The rows of the table, which carry the player's state.
    const List<Shared<Achievement>>& getAchievementList();
    /// Every one that was reached counts as announced.
    void setShowComplete();
    /// Daily reset: daily achievements and their counters.
    void ClearData();

    // Counters of what was obtained.
    void CountEquipmentNumber(bool send);
    void CountEquipmentQualityNumber(const Shared<EquipmentData>& equ, bool send);
    void CountZecterNumber();
    void CountZecterQualityNumber(const Shared<ZectersData>& zec);
    void CountCardNumber();
    void CountCardQualityNumber(const Shared<CardData>& card);

private:
    void OnCreated() override;
};
