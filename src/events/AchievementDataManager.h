// Achievements and the hero's journey: counts what the player does, tells which rows are reached, and pays
// them. The progress of a row lives on the table's own row.
#pragma once
#include "events/rows/Achievement.h"
#include "shell/base/KeptMoment.h"
#include "shell/base/SingleMono.h"

struct CardData;
struct EquipmentData;
struct RunesData;
struct ZectersData;

class AchievementDataManager : public SingleMono<AchievementDataManager> {
public:
    using Row = Shared<Achievement>;
    using ByQuality = Array<int, 5>;  ///< things obtained so far, from quality 1

    ServerMoment currentTime;              ///< the day that the counters of today belong to
    int CurrentDailyAchievementCount = 0;  ///< daily plays reached today
    int FinishStoryModeTimesTotal = 0, FinishStoryModeTimesToday = 0;
    int EnterPVPTimesTotal = 0, EnterPVPTimesToday = 0;
    int WinPVPTimesTotal = 0, WinPVPTimesToday = 0;
    int FinishPrisionTimesTotal = 0, FinishPrisionTimesToday = 0;
    int FinishPSTowerTimesTotal = 0, FinishPSTowerTimesToday = 0;
    int EquipmentNumber = 0, EquipmentLevelUpTimesTotal = 0, EquipmentLevelUpTimesToday = 0;
    int RuneNumber = 0, CardNumber = 0, ZecterNumber = 0;
    ByQuality EquipmentQualityNumber{}, RuneQualityNumber{}, CardQualityNumber{}, ZecterQualityNumber{};
    bool endJoureny = false;
    int selectRoleId = 0;  ///< base id of the journey's hero, 0: none yet

    // ---- counting; each saves
    void CountStoryMode();
    void CountEnterPVPTimes();
    void CountWinPVPTimes();
    void CountFinishPrisionTimes();
    void CountFinishPSTowerTimes();
    void CountEquipmentLevelUpTimes(int key);
    void CountEquipmentNumber(bool send);
    void CountEquipmentQualityNumber(const Shared<EquipmentData>& equ, bool send);
    void CountRuneNumber();
    void CountRuneQualityNumber(const Shared<RunesData>& rune);
    void CountZecterNumber();
    void CountZecterQualityNumber(const Shared<ZectersData>& zec);
    void CountCardNumber();
    void CountCardQualityNumber(const Shared<CardData>& card);

    // ---- the journey; only its current step counts
    /// A battle of a mode of JourneyLevel is over. `mapID` is 0 for all but the story.
    void FinishLevel(int Type, int mapID);
    /// A piece of equipment was raised (1), a rune blessed (3) or a card raised (4).
    void FinishIntensify(int type);
    void FinishTeach(int TeachID);
    void SaveSelectHeroId(int skinsid);
    int GetSelectHeroId() const { return selectRoleId; }
    void SaveEndJoureny();
    bool IsEndJoureny() const { return endJoureny; }
    /// The steps that are not claimed yet.
    List<Row> getHeroJourneyList();
    /// None when all are claimed.
    Row getCurrentHeroJourney();
    /// The current step is reached, and its reward waits.
    bool IsStepDone();
    /// Marks the current step as reached when it is. Does not save.
    void CheckHeroJourney();

    // ---- reaching and claiming
    void CheckMissionAchievement();
    /// One kind only; saves the list.
    void CheckMissionAchievement(AchievementType type);
    /// The lasting achievements of a kind that are not reached yet.
    List<Row> ScreenMissionList(int type);
    // Heroes of the roster, owned or not, that are at least that far.
    int getRoleNumberOfLevel(int level);
    int getRoleNumberOfQuality(int quality);
    /// Marks the row and pays. False when it isn't reached, or has been claimed.
    bool Claim(const Row& ach);
    void AddAchievementAward(const Row& ach);
    void setAwardGot(Row ach);
    /// False when it was announced before.
    bool Announce(const Row& ach);
    /// Every one that was reached counts as announced.
    void setShowComplete();
    /// To be claimed first, claimed last.
    List<Row>& getAchievementList();
    void sortAchievementList();

    // ---- the counters' record
    void SaveAchievementData(bool send);
    void ReadAchievementData();
    /// Takes over the counters as older versions kept them.
    void InitOld();
    /// Daily reset: daily achievements and their counters.
    void ClearData();

private:
    void OnCreated() override;
    void Count(std::initializer_list<int*> counters, int by, bool send);
    void CountQuality(ByQuality& counts, int quality, bool send);
    void Check(AchievementType type);
    bool IsMet(const Achievement& row);
    bool IsHeroGoalMet(const Achievement& row);
    bool IsDailyPlayMet(const Achievement& row) const;
    bool IsStepMet(const Achievement& step);
    void ParseCounters(const std::string& text);
    void ClearDailyRows();
    void StartNewDay();
};
