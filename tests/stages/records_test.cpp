/*
 * Checks the stage records and the rules around them by asking the data managers directly, without
 * a battle. A stage number is first turned into a shared record, which depends on the mode, and
 * that record is then used to roll drops or to count the day's wins. The counts are kept as text
 * in the save, so they are tested through damaged text as well. The last tests hold the tables
 * against each other: stages, waves, heroes, items and boxes must agree.
 */
#include "battle/stage/ConfigData.h"
#include "data/DataManager.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/EnumOfItems.h"
#include "save/SaveDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "stages/StageDrops.h"
#include "stages/rows/SceneBox.h"
#include "support/GameRun.h"

namespace {

class StageRecords : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToTitle();
    }
    // Goes through getMapData, so in elite mode the same number would ask for another stage.
    static int Left(int stage) { return MapDataManager::getDropTimes(MapDataManager::getMapData(stage), {}); }
};

TEST_F(StageRecords, EliteShiftsStoryStagesOnly) {
    UIGameManager::tollgateMode = TOLLGATE_MODE::Elite;
    // Story stages are 1 to 54 and move up by 1000. Other kinds, like 601, and the 0 keep their
    // number. 55 lies just past the story and has no record, so its first drop must come out as
    // two zeros.
    for (auto [asked, found] : {std::pair{1, 1001}, {54, 1054}, {601, 601}, {0, 0}})
        EXPECT_EQ(MapDataManager::getMapData(asked)->MapID, found);
    EXPECT_FALSE(MapDataManager::getMapData(55));
    EXPECT_EQ(MapDataManager::getFirstDrop(55), (Array{0, 0}));
}

TEST_F(StageRecords, ADropCodeIsCopiesInHundredths) {
    auto map = MakeShared<MapData>();
    map->DropThingsID = {4, 3001, 6499, 6500, 6501, 7};
    // Each full 100 is one certain copy and the rest is the chance of another. With 250, a draw of
    // 49 is below 50 and gives 3 copies, while 50 gives 2. A code of 99 fails on a draw of 99, 30
    // succeeds on 29, and a negative code brings nothing.
    map->DropThingsProbability = {250, 250, 99, 100, 30, -250};
    Draws({49, 50, 99, 0, 29, 0});
    std::string rolled;
    for (auto& drop : MapDataManager::getDropItem(map))
        rolled += NumberText(drop.Num) + "x" + NumberText(drop.ID) + ":" +
                  NumberText(static_cast<int>(drop.type)) + " ";
    EXPECT_EQ(rolled, "3x4:0 2x3001:1 1x6500:0 1x6501:4 ");
}

TEST_F(StageRecords, WhatAPlainStageCantBringIsRefused) {
    std::string table;
    ASSERT_TRUE(Files::Read(Assets::Find("tables/Map.xml"), table));
    EXPECT_TRUE(StageDrops::Check(table).empty());
    // Item 2032 is allowed for stage 501 but not for 602, so both mistakes come from the third
    // line of this text.
    const auto mistakes = StageDrops::Check(
        "<Rows>\n"
        "<Map MapID='501' DropThingsID='2032'/>\n"
        "<Map MapID='602' DropThingsID='19,2032,6001,15001'/>\n"
        "</Rows>");
    ASSERT_EQ(mistakes.size(), 2u);
    EXPECT_EQ(mistakes[0].line, 3);
    EXPECT_NE(mistakes[0].text.find("stage 602 can't bring item 2032"), std::string::npos);
    EXPECT_NE(mistakes[1].text.find("15001"), std::string::npos);
}

TEST_F(StageRecords, DailyCountsOutliveDamageAndNewStages) {
    // Each entry is a stage and its wins left. Unreadable entries are dropped, and of two for one
    // stage the later counts, so stage 3 has 1.
    SaveDataManager::SaveData("33", "3_2,junk,2_x,1_5,3_1");
    MapDataManager::ResetData();
    EXPECT_EQ(Left(3), 1);
    MapDataManager::setDropTimes(MapDataManager::getMapData(2), true, {});
    MapDataManager::setDropTimes(MapDataManager::getMapData(1), false, {});
    // Stage 3 keeps its first place with the later value. Stage 2 lost its broken entry, so it
    // starts from the full 5, loses one to the win and is added at the end.
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("33"), "3_1,1_5,2_4");
    MapDataManager::ClearData();
    MapDataManager::ResetData();
    EXPECT_EQ(Left(3), 5);
}

TEST_F(StageRecords, EveryStageNamesWhatExistsAndBringsItsBosses) {
    for (auto& [id, map] : DataManager::Instance()->MapDatas) {
        SCOPED_TRACE(id);
        List<int> goods = map->DropThingsID, bosses;
        for (int prize : {map->Firstdrop, map->DropDebrisID})
            if (prize) goods.push_back(prize);
        for (int good : goods) EXPECT_NE(EnumOfItems::GetItemsType(good, ItemType::Name), "") << good;
        // The colon after the number keeps stage 1 from also taking the waves of stage 10. Bosses
        // are gathered in the order of the waves, because that order is compared too.
        for (auto& [key, waves] : ConfigData::Instance()->SceneInfoData)
            if (key.starts_with(NumberText(id) + ":"))
                for (auto& wave : waves)
                    for (auto& entry : wave.waves)
                        if (entry.isBoss) bosses.push_back(entry.ID);
        EXPECT_EQ(bosses, static_cast<List<int>>(map->BossID)) << "the HUD names its bars in this order";
        // Only story stages and their elite twins go on: 1054 leaves 54, while 601 or 1103 is
        // skipped. For these the fragments must be those of the first boss.
        if (id % MapDataManager::kEliteOffset < 1 || id % MapDataManager::kEliteOffset > 54) continue;
        EXPECT_EQ(RoleDataManager::Instance()->FindRole(map->BossID[0])->DebrisID, map->DropDebrisID);
    }
    for (auto& box : DataManager::Instance()->SceneBoxes) {
        if (box->Items <= 0) continue;
        EXPECT_TRUE(MapDataManager::getMapData(box->MapID)->DropThingsID.Contains(box->Items))
            << "box " << box->ID << " holds what the stage's entry doesn't name";
    }
}

}  // namespace
