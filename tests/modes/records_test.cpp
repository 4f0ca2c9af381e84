/*
 * Drives the saved records of the game modes through their public calls and checks what is left
 * after damage, a reset, a new day or a take-over from older storage. A test writes raw text into
 * the save or sets the clock, makes a mode read it again, and then looks at the mode's counters.
 * Much of the state is static or sits in a singleton, so a mode must be reset or removed before it
 * sees text that was written behind its back. Random choices are fixed with Draws and time with
 * SetNowTime, which makes exact numbers possible.
 */
#include "ModesTest.h"
#include "data/base/EncryptionTool.h"
#include "engine/storage/Preferences.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "stages/rows/MapData.h"

namespace {

class ModeRecordsTest : public ModesTest {
protected:
    // Asks for the instance at each call, so a test gets the current tower after Remove and must
    // not hold an older reference across it.
    static PSTDataManager& Tower() { return *PSTDataManager::Instance(); }
    // Builds a new object at each call, as opening the mode again would. What it reads depends on
    // the static currentTime and the saved record, so two calls can be compared to see whether an
    // offer was kept.
    static PrisonMissions Prison() {
        PrisonMissions prison{101, 140};
        prison.ReadData();
        return prison;
    }
    // Does nothing when the level is already reached. The target must be a level that upgrades can
    // reach, because the loop has no other end.
    static void RiseTo(int vip) {
        while (VipTowerSys::VipLevel() < vip) VipTowerSys::VipUpgrade(1);
    }
};

TEST_F(ModeRecordsTest, ADamagedRecordIsNoRecordAndStopsNoReset) {
    std::string today = DateTimeText(TimeDataManager::NowTime().shown);
    // Three kinds of damage: text with no structure, and two records that carry today's date, so
    // that they can't be dismissed merely as belonging to an earlier day.
    for (std::string damage : {std::string("?"), "1_2," + today, "7_8_9," + today}) {
        for (const char* key : {"9", "12", "14", "15", "17", "34"}) SaveDataManager::SaveData(key, damage);
        MPlayerPrefs::SetString("police", "1_x");
        MPlayerPrefs::SetString("worldB", "x");
        // The modes may still hold good values in memory. Dropping them here makes the checks
        // below depend on the damaged text.
        Tower().Remove();
        ChaseOrders::ResetData();
        TrialAttempts::ResetData();
        TrialHeroes::ResetData();

        EXPECT_EQ(Tower().TowerList[0].EnterTimes, 1);
        EXPECT_EQ(ChaseOrders::GetTodayRemainCount(), 3);
        EXPECT_EQ(TrialAttempts::GetAllRemainTimes(), 3);
        TrialHeroes::ReadCanntUseId();
        EXPECT_EQ(TrialHeroes::canntUseId, List<int>(5, 0));
        EXPECT_EQ(GuardDuty::GetRemainTimes(), 1);
        EXPECT_GE(Prison().PrisonDataList[0]->MapID, 101);
        WorldBossTeam::ReadData();
        EXPECT_TRUE(WorldBossTeam::yetUseRoleId.empty());
        WorldBoss::ClearData();
        EXPECT_EQ(WorldBoss::remainNum, 5);
        EXPECT_TRUE(Logged("a damaged record"));
        // Without this, the message from the first kind of damage would satisfy the check for the
        // other two.
        ClearLog();
    }
}

TEST_F(ModeRecordsTest, ChaseOrdersGrowWithTheVipLevelForGood) {
    EXPECT_EQ(ChaseOrders::GetTodayRemainCount(), 3);
    ChaseOrders::OnFail();
    RiseTo(1);
    // Level 0 gives 3 and the failed fight takes 1. Level 1 raises the day's number to 4, so 4 - 1
    // = 3 are left, and the same 3 must come back after the state in memory is dropped.
    EXPECT_EQ(ChaseOrders::GetTodayRemainCount(), 3) << "four a day, less the one that was fought";
    ChaseOrders::ResetData();
    EXPECT_EQ(ChaseOrders::GetTodayRemainCount(), 3) << "as after a restart";
}

TEST_F(ModeRecordsTest, TheTowerKeepsItsDayAndFollowsTheVipLevel) {
    // The words True and False are accepted as flags next to digits, but are written back as 1 and
    // 0.
    EXPECT_EQ(PSTSaveData::Parse(",True_False_1").ToString(), ",1_0_1");
    std::set<int> bonus;
    for (const PSTData& tower : Tower().TowerList)
        bonus.insert(tower.SpecialRoles.begin(), tower.SpecialRoles.end());
    EXPECT_EQ(bonus.size(), 24u);

    OwnHeroes(2, 1, 1);
    // Owning one of the first level's special heroes puts it at index 0, which is what both
    // ChooseRole calls pick.
    Roster()->RoleActivation(Tower().TowerList[0].SpecialRoles[0], 1, 1);
    Tower().getRoleCanBeUsed();
    Tower().ChooseRole(0);
    Tower().ChooseRole(0);
    EXPECT_EQ(Tower().getDropZecter(0).Count(), 1) << "bonus heroes stand first, and are chosen once";
    Tower().CompleteLevel(0);
    EXPECT_EQ(Tower().GetMaxScene(), 2);
    EXPECT_EQ(Tower().usedRoleId.Count(), 1);

    RiseTo(5);
    // Two entries a day at this level, less the one already used, leave 1. The new day below
    // brings the full 2.
    EXPECT_EQ(Tower().TowerList[0].EnterTimes, 1);
    EXPECT_EQ(GuardDuty::GetRemainTimes(), 2);
    // The panel sees midnight before the clock's reset does.
    Tower().currentDate = Tower().currentDate.AddDays(-1);
    // This call notices the changed date: it refills the entries and frees the heroes used the day
    // before.
    Tower().getRoleCanBeUsed();
    EXPECT_EQ(Tower().TowerList[0].EnterTimes, 2);
    EXPECT_TRUE(Tower().usedRoleId.empty());
    for (int vip = 0; vip <= VipTowerSys::MAX_VIP_LEVEL; vip++) {
        // Sets the level directly, since the loop starts at 0 while the player already stands at 5
        // and RiseTo can't go down.
        VipTowerSys::ForceVipLevel(vip);
        EXPECT_EQ(VipTowerSys::GetCurrentVipInfo().addTownTimes + 1, PSTDataManager::EntriesADay()) << vip;
    }
}

TEST_F(ModeRecordsTest, AnOldTowerRecordIsTakenOver) {
    // Two entries are more than the 1 a new record starts with at this level, so finding 2
    // afterwards proves that the old text was read.
    std::string tower = R"({"SpecialRoles":[5003],"isOpen":true,"isPassed":true,"EnterTimes":2})";
    std::string towers = "[" + Join(List<std::string>(PSTDataManager::TotalLevels, tower), ",") + "]";
    Preferences::SetText("PlasmaSparkTowerSaving", EncryptionTool::Encrypt(towers));
    Preferences::SetText("RoleUsed", EncryptionTool::Encrypt("[5004]"));
    // The old record names its day by the day of the year. It has to be today, or the entries and
    // used heroes would count as yesterday's.
    Preferences::SetText("PST_CURRENTDATA", NumberText(TimeDataManager::NowTime().shown.DayOfYear()));
    Tower().Remove();
    EXPECT_EQ(Tower().TowerList[7].ToString(), "5003,1_1_2");
    EXPECT_TRUE(SaveDataManager::GetGameArchiveDic("17").ends_with(";5004"));
    EXPECT_FALSE(Preferences::Has("PlasmaSparkTowerSaving"));
}

TEST_F(ModeRecordsTest, AChaseLevelPlaysItsRunAndThenDrawsAnother) {
    ChaseOrders::ReadData();
    ChaseOrders::SaveData();
    EXPECT_TRUE(SaveDataManager::GetGameArchiveDic("12").ends_with(",0,0_0_0_0_0,-1_-1_-1_-1_-1,0,,3"));
    // The same draw is used twice on purpose: it gives pool 3 here and pool 1 after the run, which
    // shows that the weights have changed.
    Draws({4000});  // the third pool by the first weights, the first by the later ones
    List<MapDropThings> drops = ChaseOrders::GetCTDropThings(0);
    EXPECT_EQ(ChaseOrders::currentPool[0], 3);
    EXPECT_EQ(drops[0].ID, IdOf(AllItems::Gold));
    EXPECT_EQ(drops[0].Num, ToInt(3000 * ChaseOrders::multi));
    while (ChaseOrders::currentRateProgress[0] < ChaseOrders::kRunLength) ChaseOrders::GetCTDropThings(0);
    Draws({4000});
    ChaseOrders::GetCTDropThings(0);
    EXPECT_EQ(ChaseOrders::currentPool[0], 1);
    // The call that draws a new pool also counts as its first step, so progress stands at 1 and
    // not 0.
    EXPECT_EQ(ChaseOrders::currentRateProgress[0], 1);
}

TEST_F(ModeRecordsTest, TheResetKeepsFirstPassesThatNobodyHasRead) {
    Preferences::SetText("wsv3f2s1d2f13af", "1");
    Preferences::SetText("sfapajk35d445d", "0_1");
    WorldBoss::ReadOldData();
    EXPECT_FALSE(Preferences::Has("wsv3f2s1d2f13af"));
    // Clears the flags in memory while the stored ones stay, so a reset that simply saved memory
    // would lose them. The 1 in "0_1" has to come back at index 1.
    WorldBoss::firstPass = List<int>(WorldBoss::kSlots, 0);
    WorldBoss::ClearData();
    WorldBoss::ReadData();
    EXPECT_EQ(WorldBoss::firstPass[1], 1);
}

TEST_F(ModeRecordsTest, ThePrisonOffersThreeMissionsForTwoHours) {
    PrisonMissions first = Prison();
    for (const auto& stage : first.PrisonDataList) EXPECT_EQ(stage->MapLevel, "20");
    // The set drops duplicates, so a size of 3 means three different missions.
    EXPECT_EQ(std::set(first.PrisonDataList.begin(), first.PrisonDataList.end()).size(), 3u);
    TimeDataManager::SetNowTime(PrisonMissions::currentTime.When().AddSeconds(1800));
    EXPECT_EQ(Prison().PrisonDataList, first.PrisonDataList);
    // An offer lasts 7200 seconds, and 7200 - 1800 = 5400 remain. The tolerance of 1 allows for
    // time that passes during the test.
    EXPECT_NEAR(PrisonMissions::SecondsLeft(), 5400, 1);
    // Counted from the start of the same offer, two seconds past its end. The next read draws a
    // new offer with its full time.
    TimeDataManager::SetNowTime(PrisonMissions::currentTime.When().AddSeconds(7202));
    Prison();
    EXPECT_NEAR(PrisonMissions::SecondsLeft(), 7200, 1);
}

}  // namespace
