// Achievements and the hero's journey.
#include "equipment/GearTest.h"
#include "events/AchievementDataManager.h"
#include "heroes/rows/RunesData.h"
#include "shell/TimeDataManager.h"

// Reports deeds to the achievement model through its counters, runs its checks, and compares the
// rows and the stored record. The clock is set before a restart, because the saved day decides
// whether the counters of today are kept or begin at zero while the totals go on. Row searches by
// name at each use, so no test holds a row across a restart.
class Achievements : public GearTest {
protected:
    static Ref<AchievementDataManager> Model() { return AchievementDataManager::Instance(); }
    static void Today(int month, int day) { TimeDataManager::SetNowTime(DateTime(2025, month, day)); }
    static Shared<Achievement> Row(const std::string& name) {
        return DataManager::FindRow(Model()->getAchievementList(), &Achievement::Name, name);
    }
};

TEST_F(Achievements, DailyGoalsAreReachedPaidAndGoneTheNextDay) {
    Today(3, 4);
    Model()->ClearData();
    // Five stages and three level-ups reach two goals. A third goal counts reached goals, so it
    // has to be looked at after them within the same check.
    for (int i = 0; i < 5; i++) Model()->CountStoryMode();
    Model()->CountEquipmentLevelUpTimes(3);
    Model()->CheckMissionAchievement();
    EXPECT_TRUE(Row("Good Start")->isReached) << "in the same check as the two goals that it counts";
    // The record begins with the day, the number of daily goals reached, and the story total
    // beside today's count. The five groups at the end have five places each.
    EXPECT_EQ(Stored("16"),
              "2025/03/04 "
              "00:00:00_2_5_5_0_0_0_0_0_0_0_0_0_3_3_0_0_0_False_0;0_0_0_0_0;0_0_0_0_0;0_0_0_0_0;0_0_0_0_0");
    int gold = Gold();
    Model()->AddAchievementAward(Row("Smith"));
    // Paying and marking are separate calls, and the mark is what moves the row to the back of the
    // list.
    Model()->setAwardGot(Row("Smith"));
    EXPECT_EQ(Gold() - gold, Row("Smith")->AwardGold);
    Model()->setShowComplete();

    StartAgain();
    EXPECT_TRUE(Row("Good Start")->isShow) << "it is announced once, not at each start";
    // A repeated check must not count the same two goals again.
    Model()->CheckMissionAchievement();
    EXPECT_EQ(Model()->CurrentDailyAchievementCount, 2);
    EXPECT_EQ(Model()->getAchievementList().back(), Row("Smith"));
    Today(3, 5);
    StartAgain();
    EXPECT_EQ(std::pair(Model()->FinishStoryModeTimesToday, Model()->FinishStoryModeTimesTotal),
              std::pair(0, 5));
    Model()->ClearData();
    EXPECT_FALSE(Row("Smith")->isAwardGet || Row("Patrol")->isReached);
}

TEST_F(Achievements, EveryStepOfTheJourneyCanBeDoneInItsTurn) {
    Model()->SaveSelectHeroId(Hero()->BaseID());
    Hero()->Level = Hero()->Quality = 1;
    int last = 0;
    while (Shared<Achievement> step = Model()->getCurrentHeroJourney()) {
        // This check comes before the step's work and must leave it unreached, although the
        // earlier steps have already reported deeds of their own.
        Model()->CheckHeroJourney();
        ASSERT_FALSE(step->isReached) << step->Name << ": what was done before its turn does not count";
        // The larger value is kept, so a step that asks for less, or for nothing, does not lower
        // the hero.
        Hero()->Level = std::max(Hero()->Level, step->RoleLevel);
        Hero()->Quality = std::max(Hero()->Quality, step->RoleQuality);
        for (int i = 0; i < step->LevelPassedTimes; i++) Model()->FinishLevel(step->LevelType, step->LevelID);
        // The three amounts are added so that one loop serves each kind of step, with MissionType
        // telling the model what was done.
        for (int i = 0; i < step->EquipmentLevelUpTimes + step->RuneAmount + step->CardAmount; i++)
            Model()->FinishIntensify(step->MissionType);
        Model()->FinishTeach(step->Teach);
        Model()->CheckHeroJourney();
        ASSERT_TRUE(step->isReached) << step->Name;
        // This moves the journey on. Without it the same step would come back and fail the check
        // at the top of the loop.
        Model()->setAwardGot(step);
        last = step->ID;
    }
    EXPECT_EQ(last, 125);
}

TEST_F(Achievements, ADamagedRecordKeepsWhatComesBeforeTheDamage) {
    // The fourth number cannot be read. The total of 7 before it is kept, and the 9 behind it is
    // not taken for another counter.
    Store("16", "2025/03/04 00:00:00_1_7_2_x_9");
    StartAgain();
    EXPECT_EQ(std::pair(Model()->FinishStoryModeTimesTotal, Model()->EnterPVPTimesToday), std::pair(7, 0));
    auto odd = MakeShared<RunesData>();
    // There are places for five qualities, so a sixth has to be left out and not written past the
    // end.
    odd->Quality = 6;
    Model()->CountRuneQualityNumber(odd);
    EXPECT_EQ(Model()->RuneQualityNumber, AchievementDataManager::ByQuality{});
}

TEST_F(Achievements, TheCountersOfAnOldVersionAreTakenOverOnce) {
    Today(1, 10);
    Store("ACH_CURRENTDATA", "9");
    Preferences::SetInt("WinPVPTimesTotal", 12);
    Preferences::SetInt("WinPVPTimesToday", 2);
    Preferences::SetInt("dsa43132had4f", 5004);
    StoreOld("CardQualityNumber", "[4,3,0,0,1]");
    // The first start takes the old values over and the second must find them unchanged. The total
    // of 12 survives while the 2 wins of today are dropped, and the old day mark is replaced so
    // that the move is not made again.
    for (int start = 0; start < 2; start++) {
        StartAgain();
        EXPECT_EQ(std::pair(Model()->WinPVPTimesTotal, Model()->WinPVPTimesToday), std::pair(12, 0));
        EXPECT_EQ(Model()->CardQualityNumber, (AchievementDataManager::ByQuality{{4, 3, 0, 0, 1}}));
        EXPECT_EQ(Model()->GetSelectHeroId(), 5004);
        EXPECT_EQ(Stored("ACH_CURRENTDATA"), "nothing");
    }
}
