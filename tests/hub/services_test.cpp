// What UIGameManager does for everybody: rewards, the team, drop rows.
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/platform/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "stages/PrizeUI.h"
#include "stages/rows/MapData.h"
#include "stages/rows/MapDropThings.h"
#include "support/GameRun.h"

namespace {

class HubServices : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    // Goes through the same entry for every kind of reward; the id alone picks the store.
    static void Grant(int id, int count, int quality = 1) {
        UIGameManager::AddAllData(id, count, OUTPUTTYPE::NotSent, quality, false);
    }
    static Shared<HeroData> Hero(int id) { return RoleDataManager::Instance()->FindRoleInRolelist(id); }
    /// How many pieces each store holds: equipment, zecters, cards, runes, gift packs.
    static List<int> Pieces() {
        // The order is relied on: tests compare whole lists, and index 0 is read as the number of
        // pieces of equipment.
        return {EquipmentDataManager::Instance()->EquipmentList.Count(),
                ZecterDataManager::Instance()->ZecterList.Count(),
                CardDataManager::Instance()->CardList.Count(), RuneDataManager::Instance()->RuneList.Count(),
                GiftDataManager::Instance()->GiftList.Count()};
    }
};

TEST_F(HubServices, ARewardGoesToTheStoreOfItsId) {
    // None of these ids may add a piece, though some lie right beside valid ones: 6500 next to
    // 6501, and 4000 next to 4001.
    for (int nothing : {-1, 7010, 90000, 6500, 7000, 4000, 2000, 5000, 5100, 6000}) Grant(nothing, 2);
    EXPECT_EQ(Pieces(), (List<int>{0, 0, 0, 0, 0}));
    Grant(6005, 3);
    Grant(6501, 2);
    Grant(3001, 1);
    Grant(1004, 4);
    Grant(4001, 1);
    // A negative count takes no equipment away, so 3 pieces remain. Counted items differ: 7 and
    // then -2 leaves 5 below.
    Grant(6005, -1);
    EXPECT_EQ(Pieces(), (List<int>{3, 2, 1, 4, 1}));

    Grant(2002, 7);
    Grant(2002, -2);
    Grant(100051, 4);
    EXPECT_EQ(ItemsManager::GetItems(2002), 5);
    EXPECT_EQ(ItemsManager::GetItems(AllItems::LuckPoints), 4);
    Grant(90036, 1);
    EXPECT_TRUE(UIGameManager::HaveActivityHeadImage(1));
    EXPECT_FALSE(UIGameManager::HaveActivityHeadImage(0));
}

TEST_F(HubServices, AnOwnedHeroBecomesFragmentsOnlyAsARecordOrInThePack) {
    // For a hero the count is the level and not a number of copies, so this gives hero 5016 at
    // level 15 and quality 2.
    Grant(5016, 15, 2);
    EXPECT_TRUE(Hero(5016)->isOwn);
    EXPECT_EQ(Hero(5016)->Level, 15);
    // Granting an owned hero again changes nothing: the better quality is not taken over, and no
    // fragments are paid.
    Grant(5016, 30, 5);
    EXPECT_EQ(Hero(5016)->Quality, 2);
    EXPECT_EQ(ItemsManager::GetItems(2016), 0);

    List<Shared<HeroData>> again{RoleDataManager::Instance()->CreateRole(5016, 3, 1)};
    // The call does more than build the list, as it also credits the 70 fragments. There were none
    // before, and after the pack there are 70 + 150 = 220.
    EXPECT_EQ(UIGameManager::GetGoodsInfoList(again), (List<GoodsInfo>{GoodsInfo(2016, 70, 0)}));
    Grant(90008, 1);
    EXPECT_EQ(ItemsManager::GetItems(2016), 70 + 150);
    // These two were not owned, so the pack brings the heroes themselves and no fragments. The
    // fragments of a hero have its id less 3000: 2015 belongs to 5015.
    for (int id : {5015, 5017}) EXPECT_TRUE(Hero(id)->isOwn && Hero(id)->Quality == 4) << id;
    EXPECT_EQ(ItemsManager::GetItems(2015), 0);
}

TEST_F(HubServices, ExperienceRaisesThePlayerUpToTheCap) {
    PlayerData& player = PlayerDataManager::Instance()->Player;
    // A level is gained only by more than the need, so an amount equal to it leaves the player at
    // level 1. The huge amount after it has to pass through many levels in one call and stop at
    // the highest.
    UIGameManager::SetPlayData(PlayerDataManager::Instance()->getLevelUpExp(), false);
    EXPECT_EQ(player.Level, 1) << "exactly the need is not enough";
    UIGameManager::SetPlayData(100'000'000, false);
    EXPECT_EQ(player.Level, player.MaxLevel);
}

TEST_F(HubServices, TheTeamAlwaysHasThreeSlots) {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    struct Case {
        const char* stored;
        List<int> ids;
    };
    // A short list is filled up with -1, a fourth entry is dropped, and what is no number, no
    // known hero or empty becomes -1. So "5002_77_" gives 5002, -1, -1.
    for (const Case& c : {Case{"5001_5002_5003", {5001, 5002, 5003}}, Case{"5001", {5001, -1, -1}},
                          Case{"5001_x_5003_5004", {5001, -1, 5003}}, Case{"5002_77_", {5002, -1, -1}},
                          Case{"-1_5002_-1", {-1, 5002, -1}}}) {
        MPlayerPrefs::SetString("playList", c.stored);
        hub->ToPlayRole = hub->ReadToPlayList();
        EXPECT_EQ(hub->ToPlayRoleID, c.ids) << c.stored;
        ASSERT_EQ(hub->ToPlayRole.Count(), 3);
        // This holds even for the last row, whose first id is -1: the list of ids keeps the gap
        // while the list of heroes gets a leader.
        EXPECT_TRUE(hub->ToPlayRole[0]) << "somebody leads";
    }
    // Slot 3 lies outside 0 to 2 and must be ignored. The next two calls fill slot 0 and, with a
    // null hero, clear the 5002 that the last row left in slot 1.
    hub->ChangeToPlayList(3, Hero(5004), false);
    hub->ChangeToPlayList(0, Hero(5004), false);
    hub->ChangeToPlayList(1, nullptr, false);
    EXPECT_EQ(MPlayerPrefs::GetString("playList"), "5004_-1_-1");
    EXPECT_EQ(hub->GetTotalPower(), Hero(5004)->CurrentPower());
}

TEST_F(HubServices, PickupsAndRolledDropsAreMerged) {
    // The two picked up of item 150 join the first row of that id, 1 + 2 = 3, and the second row
    // keeps its 9. Item 101 had no row and gets one. Rows touched by pickups come first, the other
    // drops follow in their old order.
    auto merged = UIGameManager::AddCheckpointItme({{6003, 1, 2}, {150, 1, 1}, {150, 9, 1}},
                                                   {GoodsInfo(101, 5, 0), GoodsInfo(150, 2, 0)});
    List<std::pair<int, int>> rows;
    for (auto& drop : merged) rows.emplace_back(drop.ID, drop.Num);
    EXPECT_EQ(rows, (List<std::pair<int, int>>{{150, 3}, {101, 5}, {6003, 1}, {150, 9}}));
}

TEST_F(HubServices, AWinGrantsWhatWasPickedUpAndALaterSweepDoesNot) {
    auto stage = MakeShared<MapData>();
    FightingPanelManager::GetItemInGame = {GoodsInfo(4, 2, 0), GoodsInfo(2002, 3, 0), GoodsInfo(5, 1, 0),
                                           GoodsInfo(6003, 2, 0)};
    // Read before anything is granted, because the checks compare with these starting amounts.
    const int chips = ItemsManager::GetItems(4), better = ItemsManager::GetItems(5);
    const int gear = Pieces()[0];
    List<MapDropThings> drops;
    int count = 0;
    bool hinted = false;
    // Run twice with the same expected totals: the first call grants the pickups, and the second
    // must add nothing to them.
    auto grant = [&] {
        UIGameManager::UpdateDropThing({}, stage, count, drops, true, hinted);
        EXPECT_EQ(ItemsManager::GetItems(4), chips + 2);
        EXPECT_EQ(ItemsManager::GetItems(5), better + 1);
        EXPECT_EQ(Pieces()[0], gear + 2) << "as many as the row shows";
        EXPECT_EQ(ItemsManager::GetItems(2002), 0) << "fragments are the settlement's to grant";
    };
    BattleOrder::Lay({});
    grant();
    // One for each of the four entries picked up, fragments included, although those are not
    // granted here.
    EXPECT_EQ(count, 4);
    UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null);
    AwaitScene();
    grant();
    // The variable still held 4, so the call sets the count anew and does not add to it.
    EXPECT_EQ(count, 0);
}

TEST_F(HubServices, AGridEndsOnAFullRow) {
    Ref<Object> grid = Object::Make("Grid"), cell = Object::MakeOff("Cell");
    grid->Add<ScreenBox>();
    cell->Add<ScreenBox>();
    Ref<GridLayout> layout = grid->Add<GridLayout>();
    layout->cellSize = {100, 80};
    layout->spacing = {10, 10};
    // Seven cells in rows of four are filled up to eight, and the last is Cell_7 because names
    // count from 0. The width is 4 x 100 plus three gaps of 10, which makes 430; the height is 2 x
    // 80 = 160, without a gap.
    UIGameManager::CreatBackpackCell(cell, grid, 0, 7, 4, {}, "Cell_");
    EXPECT_EQ(grid->Child(7)->Name(), "Cell_7");
    EXPECT_EQ(grid->Get<ScreenBox>()->Size(), (Vec2{430, 160}));
}

TEST_F(HubServices, SkinPrices) {
    struct Case {
        int id, forms, rarity, price;
    };
    // The id is decisive for 5136 and 5134: they give -1 with the same two forms and rarity 2 that
    // cost 500 for 5101. A skin with a single form costs 0, and with more forms the price goes by
    // rarity.
    for (Case c : {Case{5136, 2, 2, -1},
                   {5134, 2, 2, -1},
                   {5101, 1, 2, 0},
                   {5101, 2, 2, 500},
                   {5101, 2, 3, 750},
                   {5101, 3, 7, 1000}}) {
        auto skin = MakeShared<HeroData>();
        skin->RoleID = c.id;
        skin->skins.resize(static_cast<size_t>(c.forms));
        skin->SkinRarity = c.rarity;
        EXPECT_EQ(UIGameManager::GetSkinMoney(skin), c.price) << c.id << " of rarity " << c.rarity;
    }
}

}  // namespace
