// The hometown's rules, without its scene.
#include <set>

#include "hometown/AirportMissions.h"
#include "hometown/ExpeditionList.h"
#include "hometown/HometownTest.h"
#include "hometown/MissionOutcome.h"
#include "items/VipTowerSys.h"
#include "items/rows/ItemData.h"

namespace {

using Model = HometownDataManager;
constexpr auto kPort = HomeBuildingType::FirstPort;

// Checks what the hometown model yields, charges and saves as the clock moves, without opening its
// scene. The helpers pay for a step, send out an expedition or start one job of each kind; the
// tests then let time pass, reload the save or damage it, and compare the state.
class HometownRules : public HometownTest {
protected:
    // Id 0 marks an empty box, so {5, 0, 7} counts as 2.
    static int Filled(const Shared<TaskReward>& reward) {
        return static_cast<int>(std::ranges::count_if(reward->itemId, [](int id) { return id != 0; }));
    }
    // Hold sets amounts, so the player has exactly the price and nothing is left once it is paid.
    static void Afford(const BuildAdvance& step) {
        for (int i = 0; i < step.ItemId.Count(); i++) Hold(step.ItemId[i], step.ItemNum[i]);
        Hold(step.PriceType, step.Price);
    }
    static Shared<AirPortTask> Send(float chance) {
        // A new list is drawn only when one is due. The search below takes the first idle mission
        // without checking for the end, so the list must contain one.
        if (Home().IsNeedRefresh(kPort)) ExpeditionList::RefreshData(kPort);
        ExpeditionList::CheckTaskDurationTime(kPort);
        auto task = *std::ranges::find_if(Home().GetAirPortTasks(kPort),
                                          [](auto& t) { return !t->done && !t->IsGoing(); });
        Home().SetAirPortTaskRole(MakeShared<TaskRole>(TaskRole{task->id, chance, 0, {kLeader}}));
        Home().StartAirPortTask(task->id);
        return task;
    }
    // Sets one job of each kind going: the furnace timer, core box 1 for an hour, the tower's next
    // level and an expedition with chance 1.
    static void StartEverything() {
        Home().StartSFTimer();
        Home().SetBuildRCReward(1, kHour);
        Afford(*Model::GetBuildingLevel(1, Level(Kind::Tower) + 1));
        ASSERT_TRUE(Home().AddAdvanceTask(Kind::Tower, HomeTaskType::Upgrade));
        Send(1);
    }
};

TEST(HometownText, ReadsWhatItWrites) {
    const std::string text =
        "True|1_12.5_100|7|3+1+1+2+1+1|0+0+0+1+0+0|2_1_1_200_3600;2_3_2_0_0|6_0_4_False_0_0_False_0+0+0+0_0+"
        "0+0+0|"
        "6_0_4_True_50_60_True_1+2+0+0_9+8+0+0|0|3_203_False_2_3_0_1800_False_0_0_0_0_0_0|0|0|4_5_True_200|0|"
        "5_203_0.85_1800_5001+5003";
    // A further field at the end is ignored, so the text comes back without it.
    HomeSaveData read = HomeDataToString::StringToData(text + "|a later version's field");
    EXPECT_EQ(read.ToString(), text);
    // The second task, "2_3_2_0_0", has type 2 in its third part.
    EXPECT_EQ(read.tasks[1]->taskType, HomeTaskType::Transformation);
    EXPECT_EQ(read.taskRoles[0]->roles, (List<int>{5001, 5003}));
    // With the last field cut off the whole text is refused, not read in part.
    EXPECT_FALSE(HomeDataToString::StringToData(text.substr(0, text.rfind('|'))).hasData);
    EXPECT_FALSE(FuelPot::DefinedParse("2_1_1_200_3600"));
    // A part that is no number and the parts that are missing both become 0.
    EXPECT_EQ(AdvanceTask::DefinedParse("2_4_x")->ToString(), "2_4_0_0_0");
}

TEST_F(HometownRules, PicksGoByWeight) {
    // Fixes the next two draws. The weights 5, 0 and 1 add up to 6: a 5 still falls to index 0, a
    // 6 goes to index 2, and the entry without weight gets nothing.
    Draws({5, 6});
    EXPECT_EQ(Model::BlackFaceRandom({5, 0, 1}), 0);
    EXPECT_EQ(Model::BlackFaceRandom({5, 0, 1}), 2);
    EXPECT_EQ(Model::RandomWithProbablity(1, 2, {0, 3}), List<int>{1});
    EXPECT_TRUE(Model::RandomWithSameProbablity(1, 3, {0, 0}).empty());
}

TEST_F(HometownRules, SupplyBoxesKeepTheUnfinishedInterval) {
    StartWith({});
    // One and a half intervals fill one box and leave half an hour over. Fuel comes steadily at
    // 120 an hour, hence 180.
    Pass(1.5 * kHour);
    EXPECT_EQ(Filled(Home().GetBuildCCReward()), 1);
    EXPECT_TRUE(Home().GetIconState(Kind::Tower));
    EXPECT_NEAR(Home().FuelPool().value, 180, 1);
    int item = Home().GetBuildCCReward()->itemId[0],
        expected = Held(item) + Home().GetBuildCCReward()->itemNum[0];
    Home().ClearCCReward();
    // The second call finds nothing left and must not pay again.
    Home().ClearCCReward();
    EXPECT_EQ(Held(item), expected);
    EXPECT_FALSE(Home().GetIconState(Kind::Tower));
    // The half hour left over and this one make a whole interval. Had emptying the box restarted
    // the timer, it would still be empty.
    Pass(0.5 * kHour);
    EXPECT_EQ(Filled(Home().GetBuildCCReward()), 1);
    Pass(10 * kHour);
    EXPECT_EQ(Filled(Home().GetBuildCCReward()), 4);
    // Four boxes are the most; once they are full the timer stands still, shown by a start time of
    // 0.
    EXPECT_EQ(Home().GetBuildCCReward()->startTime, 0);
}

TEST_F(HometownRules, AWeekAwayGivesWhatAWeekAtPlayGives) {
    StartWith({7, 1, 1, 1, 1, 1});
    StartEverything();
    const std::string atFirst = Saved();
    const DateTime clock = TimeDataManager::ServerTime;
    auto outcome = [] {
        Home().CheckAPTaskGoing();
        // The list is filled from left to right, so the tower's task is asked for before its level
        // is read.
        List<int> all{ToInt(Home().FuelPool().value),
                      Filled(Home().GetBuildCCReward()),
                      Filled(Home().GetBuildSFReward()),
                      Filled(Home().GetBuildRCRewards()[0]) >= 3,
                      Home().HaveAdvanceTaskWithReturn(Kind::Tower) != nullptr,
                      Level(Kind::Tower)};
        for (Kind building : {Kind::Tower, Kind::Furnace, Kind::Cabin, kPort})
            all.push_back(Home().GetIconState(building));
        return all;
    };
    // The week is played in 168 steps of one hour, with frames for the model to run in between.
    for (int step = 0; step < 7 * 24; step++) {
        MoveClock(kHour);
        Frames(2);
    }
    const List<int> atPlay = outcome();
    // A full pool of 1920, four boxes in each building, a filled core box, no task left, the tower
    // raised from 7 to 8, and four icons on.
    EXPECT_EQ(atPlay, (List<int>{1920, 4, 4, 1, 0, 8, 1, 1, 1, 1}));
    // Back to the moment of the snapshot; the same week then passes in a single jump before
    // loading.
    TimeDataManager::ServerTime = clock;
    Restart(atFirst, 7 * kDay);
    EXPECT_EQ(outcome(), atPlay);
}

TEST_F(HometownRules, AClockSetBackGivesNothingTwice) {
    StartWith({});
    Pass(kDay);
    EXPECT_TRUE(Home().IsNeedRefresh(kPort));
    // Once with the model kept alive and twice through a reload, so both the running state and the
    // saved one have to remember the latest time that was paid.
    for (bool restart : {false, true, true}) {
        MoveClock(-kDay);
        if (restart) Restart();
        Home().CollectFuel();
        Home().ClearCCReward();
        Wait(2);
        EXPECT_FALSE(Home().IsNeedRefresh(kPort));
        // Brings the clock back to where it had already been. These hours were paid before, so
        // nothing new may appear.
        Pass(kDay);
        EXPECT_FALSE(Home().IsNeedRefresh(kPort));
        // A day would make 24 * 120 = 2880, but the pool holds 960, and that stays the total
        // however often the day is repeated.
        EXPECT_EQ(Home().TotalFuel(), 960);
        EXPECT_LT(Home().FuelPool().value, 1);
        EXPECT_EQ(Filled(Home().GetBuildCCReward()), 0);
    }
    // The first day beyond the latest time seen, and so the first that pays again.
    Pass(kDay);
    EXPECT_EQ(Filled(Home().GetBuildCCReward()), 4);
    EXPECT_TRUE(Home().IsNeedRefresh(kPort));
}

TEST_F(HometownRules, AVisitOnAWrongDateStopsNothingAndEndsNothing) {
    const DateTime today = TimeDataManager::ServerTime;
    // One clock a year ahead and one far in the past. Everything is started under the wrong date
    // and then goes on under the right one.
    for (DateTime wrong : {today.AddDays(365), DateTime(1970, 1, 1, 12)}) {
        SCOPED_TRACE(DateText(wrong));
        const double away = (wrong - TimeDataManager::ServerTime).TotalSeconds();
        MoveClock(away);
        StartWith({7, 1, 1, 1, 1, 1});
        StartEverything();
        MoveClock(-away);
        Restart();
        // The jump back to today counts neither as time passed nor as a loss: pools are empty and
        // the upgrade is still under way.
        EXPECT_LT(Home().FuelPool().value, 1);
        EXPECT_EQ(Filled(Home().GetBuildSFReward()), 0);
        EXPECT_TRUE(Home().HaveAdvanceTaskWithReturn(Kind::Tower));
        Pass(7 * kDay);
        Home().CheckAPTaskGoing();
        EXPECT_EQ(ToInt(Home().FuelPool().value), 1920);
        EXPECT_EQ(Filled(Home().GetBuildCCReward()), 4);
        EXPECT_EQ(Filled(Home().GetBuildSFReward()), 4);
        EXPECT_GE(Filled(Home().GetBuildRCRewards()[0]), 3);
        // Called for its effect and not its answer: it lets an upgrade whose time is up be settled
        // before the level is read.
        Home().HaveAdvanceTaskWithReturn(Kind::Tower);
        EXPECT_EQ(Level(Kind::Tower), 8);
        EXPECT_TRUE(Home().GetIconState(kPort));
    }
}

TEST_F(HometownRules, AClockThatNobodySetTakesNothingThatWasMadeBefore) {
    StartWith({});
    Pass(kHour);
    EXPECT_TRUE(Home().CollectFuel());
    const double away = (DateTime(1970, 1, 1, 12) - TimeDataManager::ServerTime).TotalSeconds();
    // The first move goes to 1970 and three hours, the second comes back by the same distance
    // without them. Together the clock has gained 3 hours on top of the one already collected, so
    // 4 * 120 is due.
    for (double way : {3 * kHour + away, -away}) {
        MoveClock(way);
        Restart();
        Wait(2);
        Home().CollectFuel();
    }
    EXPECT_EQ(Home().TotalFuel(), 4 * 120);
}

TEST_F(HometownRules, FullBoxesRememberHowFarTheClockHadCome) {
    StartWith({});
    Pass(kDay);
    Home().CollectFuel();
    Pass(kDay);
    Home().ClearCCReward();
    Wait(2);
    // The boxes are full long before this day ends. The model must still note how far the clock
    // came, or the same day could be played again after it is set back.
    Pass(kDay);
    MoveClock(-kDay);
    Restart();
    Home().ClearCCReward();
    Wait(2);
    Pass(kDay);
    // The boxes were emptied and the day repeated, but it was counted already and fills none.
    EXPECT_EQ(Filled(Home().GetBuildCCReward()), 0);
}

TEST_F(HometownRules, ADamagedFieldHarmsNoOther) {
    // Each building gets its own level and fuel is not 0, so a value that slips into the wrong
    // place is noticed.
    StartWith({7, 2, 3, 4, 5, 6}, 500);
    StartEverything();
    const List<std::string> sound = Split(Saved(), '|');
    for (int field = 0; field < sound.Count(); field++)
        for (const char* damage : {"", "x", "9_9", "-5+99+3+3+3+3+3+3", "1_NaN_99999999999999",
                                   "2_9_7_5_5;2_1_3_5_5", "6_9_2000000000_True_5_-7_x_0_1",
                                   "6_1_0_False_5_5;6_1", "3_1_False_1_1_5_5_False_2+2_1", "5_1_1_1_5004"}) {
            SCOPED_TRACE(NumberText(field) + ": " + damage);
            List<std::string> fields = sound;
            // One field at a time is replaced while the rest stay sound, for every pairing of
            // field and damage.
            fields[field] = damage;
            Restart(Join(fields, "|"));
            Home().CheckAPTaskGoing();
            EXPECT_EQ(Home().GetHomeBuildingDatas().Count(), kHomeBuildings);
            EXPECT_EQ(Home().GetBuildRCRewards().Count(), Model::kCoreBoxes);
            // Field 2 holds the fuel and field 3 the levels. Each may lose its own value, but not
            // because of damage elsewhere.
            EXPECT_TRUE(field == 2 || Home().TotalFuel() == 500);
            EXPECT_TRUE(field == 3 || Level(Kind::ThirdPort) == 6);
            EXPECT_GT(Home().GetHomeBuildingData(Kind::Furnace)->maxLv, 0);
            // Heroes may be away only while a mission is going; otherwise a damaged record would
            // keep them from the player for good.
            EXPECT_TRUE(Home().GetUnselectRoles().empty() || !ExpeditionList::GoingTasks(kPort).empty());
            ASSERT_EQ(Wrong(), "");
        }
    // Too few fields: the model starts afresh, with the tower at level 1.
    Restart("True|too|short");
    EXPECT_EQ(Level(Kind::Tower), 1);
    EXPECT_FALSE(Home().homeTeach);
}

TEST_F(HometownRules, TwoTapsPayOnce) {
    StartWith({7, 2, 5, 1, 1, 1}, 2000);
    EXPECT_TRUE(Home().BuyFurnaceJob());
    // The second tap is refused and the fuel falls by 240 only once.
    EXPECT_FALSE(Home().BuyFurnaceJob());
    EXPECT_EQ(Home().TotalFuel(), 2000 - 240);
    const int box = Model::GetRCBuildingReward(1)->Power;
    EXPECT_TRUE(Home().StartRC(1));
    EXPECT_FALSE(Home().StartRC(1));
    EXPECT_FALSE(Home().StartRC(Model::kCoreBoxes)) << "it is locked";
    EXPECT_EQ(Home().TotalFuel(), 2000 - 240 - box);
    // The job is done by now, but its yield has not been collected, which blocks the next purchase
    // just as a running job does.
    Pass(kDay);
    EXPECT_FALSE(Home().BuyFurnaceJob()) << "its diamonds wait";
    EXPECT_EQ(Home().TotalFuel(), 2000 - 240 - box);

    PlayerDataManager::Instance()->Player.Level = 14;
    // A mission flown at 07:00 on the first day. The clock is a day further, so it is over; the
    // other three are not started.
    SaveDataManager::SaveData(SaveKey::RECORD_MISSION_STATE, "1_100_5004_0_0_2024/05/06 07:00:00");
    EXPECT_EQ(AirportMissions::GetUnStartNums(), 3);
    auto outcome = AirportMissions::Claim(0);
    ASSERT_TRUE(outcome);
    EXPECT_GT(outcome->debrisData.Count(), 0);
    // The outcome keeps the hero as it was before the reward, so its experience must differ from
    // the live hero's.
    EXPECT_NE(outcome->before[0]->RoleExp, Hero(kLeader)->RoleExp);
    EXPECT_FALSE(AirportMissions::Claim(0));
}

TEST_F(HometownRules, EveryBuildingReachesTheTopOnWhatItYields) {
    StartWith({});
    VipTowerSys::ForceVipLevel(4);
    for (auto building : Rows<HomeBuildingData>(Home().GetHomeBuildingDatas())) {
        Kind kind = building->Kind();
        // The tower comes first in the list and is raised to the top before the rest, so it holds
        // no later building back.
        ASSERT_FALSE(Home().IsAboveTower(*building));
        while (building->level < HomeBuildingData::kTopLevel) {
            std::set<int> yields;
            auto add = [&](const List<int>& ids) { yields.insert(ids.begin(), ids.end()); };
            if (auto pool = Model::GetCCandSFBuildingReward(building->id, building->level)) add(pool->ItemId);
            // Only the cabin has core boxes, and only those open at its present level count.
            for (int box = 1; kind == Kind::Cabin && box <= ToInt(building->ValueOf(HomeSlot::OpenBoxes));
                 box++)
                add(Model::GetRCBuildingReward(box)->ItemId);
            for (int level : Model::GetBuildingLevel(building->id, building->level)->QuestLv)
                for (auto& quest : Model::GetBuildingQuestForBuildID(building->id, level, false))
                    if (quest->Quality == 1) add(quest->Constant);
            // Levels rise up to maxLv; there a transformation is needed, which is looked up by
            // changeLv + 1. The loop takes whichever is next until the top level.
            bool upgrade = building->level < building->maxLv;
            Shared<BuildAdvance> step = Model::GetBuildingLevel(building->id, building->level + 1);
            if (!upgrade) step = Model::GetBuildingBreak(building->id, building->changeLv + 1);
            for (int item : step->ItemId)
                EXPECT_TRUE(yields.contains(item)) << building->ToString() << " " << item;
            Afford(*step);
            ASSERT_TRUE(
                Home().AddAdvanceTask(kind, upgrade ? HomeTaskType::Upgrade : HomeTaskType::Transformation));
            EXPECT_EQ(Held(step->PriceType), 0);
            // Completes the step at once, without waiting for its time, so the next round sees the
            // new level or limit.
            Home().ClearAdvanceTask(kind);
        }
        EXPECT_FALSE(Home().AddAdvanceTask(kind, HomeTaskType::Upgrade));
        EXPECT_FALSE(Home().AddAdvanceTask(kind, HomeTaskType::Transformation));
    }
    EXPECT_EQ(Home().GetBuildUnlockTips().size(), 5u);
}

TEST_F(HometownRules, ASpeedUpIsTakenOnlyWhileTheTaskRuns) {
    StartWith({7, 1, 1, 1, 1, 1});
    Hold(62, 5);
    auto hurry = [](int count) {
        return Home().UsingSpeedUp(Kind::Tower, HomeSpeedType::Building, 0, 62, count);
    };
    // Nothing is running yet, so the item is refused and must not be used up.
    EXPECT_FALSE(hurry(1));
    StartEverything();
    int64_t start = Home().GetAdvanceTaskForType(Kind::Tower)->startTime;
    EXPECT_TRUE(hurry(3));
    // Each item is worth 15 minutes, taken off by moving the start back: 3 * 15 = 45.
    EXPECT_EQ(Home().GetAdvanceTaskForType(Kind::Tower)->startTime, start - 45 * 60);
    EXPECT_FALSE(hurry(1));
    // Of five, three were used; the two refused calls cost nothing.
    EXPECT_EQ(Held(62), 2);
}

TEST_F(HometownRules, ANewListKeepsWhatIsUnderWayAndStrandsNoHero) {
    StartWith({2, 1, 1, 1, 1, 1});
    Shared<AirPortTask> going = Send(1);
    // Lists are drawn at random, so twenty of them are tried. The mission under way must remain
    // the very same object in each.
    for (int i = 0; i < 20; i++) {
        ExpeditionList::RefreshData(kPort);
        EXPECT_EQ(Home().GetAirPortTask(kPort, going->id), going);
        EXPECT_GE(Home().GetAirPortTasks(kPort).Count(), 3);
        for (auto& task : Home().GetAirPortTasks(kPort)) EXPECT_LE(task->quality, 2);
    }
    // This id comes from the table of all missions and not from the present list. The hero sent on
    // it must not count as away, so only the leader does.
    int gone = Model::GetBuildingQuestForBuildID(4).back()->Id;
    Home().SetAirPortTaskRole(MakeShared<TaskRole>(TaskRole{gone, 1, 0, {5001}}));
    Home().StartAirPortTask(gone);
    EXPECT_EQ(Home().GetUnselectRoles(), List<int>{kLeader});
}

TEST_F(HometownRules, MissionsArePaddedMendedAndAged) {
    using enum MISSION_STATE_ENUM;
    PlayerDataManager::Instance()->Player.Level = 14;
    auto states = [](const std::string& text) {
        SaveDataManager::SaveData(SaveKey::RECORD_MISSION_STATE, text);
        // Called to make the records be read from the text just saved; its count is not needed
        // here.
        AirportMissions::GetUnStartNums();
        List<MISSION_STATE_ENUM> all;
        for (auto& record : AirportMissions::airportMissionDataList) all.push_back(record.state);
        return all;
    };
    // An empty save is padded to four missions that have not been started.
    EXPECT_EQ(states(""), List<MISSION_STATE_ENUM>(4));
    // Yesterday's flight is done, yesterday's passed mission is open again and today's stays
    // passed. The unknown state 7 and the broken record both become not started.
    EXPECT_EQ(
        states(
            "1_50_5001_0_0_2024/05/05 07:00:00,3_0_0_0_0_2024/05/05 07:00:00,3_0_0_0_0_2024/05/06 07:00:00,"
            "7_0_0_0_0_2024/05/05 07:00:00,1_x"),
        (List<MISSION_STATE_ENUM>{Done, NotStarted, Passed, NotStarted, NotStarted}));
    // Flown by a clock that was a year ahead.
    EXPECT_EQ(states("1_50_5001_0_0_2025/05/05 07:00:00")[0], InProgress);
    // One day is enough to finish it: the start in the future does not make the player wait out
    // the year.
    MoveClock(kDay);
    AirportMissions::GetUnStartNums();
    EXPECT_EQ(AirportMissions::airportMissionDataList[0].state, Done);
    // Twenty commas make 21 empty records, of which 12 are kept.
    EXPECT_EQ(states(std::string(20, ',')).Count(), 12);
}

}  // namespace
