/*
 * Drives the backpack panel through its buttons and cells, then compares what the screen shows
 * with what the data managers hold. The Backpack fixture puts goods straight into those managers,
 * opens the panel on a tab and taps cells by their place in the grid. The managers' lists are live
 * and change their order when goods arrive, so several tests keep the piece or pack itself to
 * compare with, not its place. Goods are given and the tab is opened before its cells are tapped.
 */
#include "engine/platform/Input.h"
#include "engine/ui/Pointer.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsRun.h"
#include "items/VipTowerSys.h"
#include "items/rows/GiftData.h"
#include "items/ui/CellGrid.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

namespace {

class Backpack : public ItemsRun {
protected:
    static void Give(int id, int count = 1, int quality = 1) {
        UIGameManager::AddAllData(id, count, OUTPUTTYPE::NotSent, quality, false);
    }
    // Hiding the panel first makes each call a fresh opening, even when it is already shown. The
    // panel opens on Equipment, so that tab needs no tap.
    void OpenTab(const std::string& tab) {
        UIManagerBase::Instances->HidePanel(PanelName::BackpackPanel);
        Open(PanelName::BackpackPanel);
        if (tab != "Equipment") Tap("ButtonLabel/" + tab);
    }
    static Ref<CellGrid> Grid() { return BackpackManager::Instance()->Package; }
    static std::string Cell(int place) { return "Package/Cell" + NumberText(place); }
    // The grid builds objects for just a few rows at a time, so a cell far down can't be pressed
    // until it has been revealed.
    void TapCell(int place) {
        Grid()->Reveal(place);
        Press(Cell(place));
    }
    static int ShownCells() { return Grid()->CellCount(); }
};

TEST_F(Backpack, EachTabShowsItsGoods) {
    OpenTab("Equipment");
    EXPECT_EQ(ShownCells(), 28);
    EXPECT_FALSE(Seen("ManagerButton") || Seen("SelectSellButton"));
    Shot("backpack-empty");

    for (int i = 0; i < 36; i++) Give(6033 + i);
    for (int id : {4,  5,  6,  7,  8,  9,  10, 11, 13, 15,  16,  17,  18,   19,
                   20, 22, 23, 24, 26, 28, 57, 60, 61, 101, 114, 200, 2032, 2304})
        Give(id, 7 * id);
    for (int id = 2001; id <= 2025; id++) Give(id, id - 2000);
    for (int i = 0; i < 5; i++) Give(6501 + i, 1, i + 1);
    for (int id = 1001; id <= 1020; id++) Give(id);
    for (int id = 4001; id <= 4010; id++) Give(id);
    OpenTab("Equipment");
    // Places are filled up to whole rows: 36 pieces need six rows of seven, which makes 42.
    EXPECT_EQ(ShownCells(), 42);
    TapCell(35);
    EXPECT_EQ(TextAt("ShowInfo/Name"), EquipmentDataManager::Instance()->EquipmentList[35]->Name);
    OpenTab("Equipment");
    Shot("backpack-equipment");
    for (auto [tab, action] : {std::pair{"Props", "use"},
                               {"Fragments", ""},
                               {"Zecters", "Transformation Item management"},
                               {"Crystals", "Crystal management"},
                               {"Packs", "Open the pack"}}) {
        Tap(std::string("ButtonLabel/") + tab);
        EXPECT_EQ(ShownCells(), 28);
        EXPECT_EQ(Seen("ManagerButton") ? TextAt("ManagerButton") : "", action);
        // The capacity counts entries, not the size of a stack, and is shared between tabs: 36
        // pieces of gear, the 28 ids listed above, 25 ids from 2001 on and 5 Zecters make 94. The
        // 20 crystals have a count of their own, and the 10 packs are in neither.
        EXPECT_EQ(TextAt("Capacity/Num"), tab == std::string("Crystals") ? "20" : "94");
        Shot("backpack-" + Lower(tab));
    }
    EXPECT_FALSE(Seen("SelectSellButton"));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, OnlyWhatIsTickedNowIsSold) {
    for (int id : {6001, 6010, 6017, 6501, 6502, 1004, 1005}) Give(id);
    auto& pieces = EquipmentDataManager::Instance()->EquipmentList;
    // Worked out before the sale, since pieces refers to the live list and the sold entries will
    // be gone from it.
    const int gold = Held(AllItems::Gold) + pieces[0]->Price + pieces[2]->Price;
    OpenTab("Equipment");
    auto saleLook = [] { return ScreenDriver::Find("SellLabel/SellButton")->Get<Image>()->effect; };
    Tap("SelectSellButton");
    EXPECT_EQ(saleLook(), "grey") << "nothing is ticked";
    // The second tap on cell 1 takes its tick away again, which leaves 0 and 2, the two whose
    // prices are in gold.
    for (int cell : {0, 1, 2, 1}) TapCell(cell);
    EXPECT_EQ(saleLook(), "");
    Shot("backpack-selling");
    Tap("SellLabel/SellButton");
    Tap("GameWindow/Right");  // a rare one is among them
    EXPECT_EQ(Toast(), "Sale equipment success");
    EXPECT_EQ(std::pair(pieces.Count(), Held(AllItems::Gold)), std::pair(1, gold));

    Tap("ButtonLabel/Zecters");
    Tap("SelectSellButton");
    TapCell(0);
    Tap("ButtonLabel/Crystals");
    EXPECT_TRUE(ZecterDataManager::Instance()->ZecterSellList.empty());
    Tap("SelectSellButton");
    // An odd number of taps on one cell: ticked, unticked, ticked. The list must hold that crystal
    // once, and leaving the panel must empty it.
    for (int cell : {1, 1, 1}) TapCell(cell);
    EXPECT_EQ(RuneDataManager::Instance()->RuneSellList.Count(), 1);
    Tap("BackpackPanel/Back");
    EXPECT_TRUE(RuneDataManager::Instance()->RuneSellList.empty());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, GearThatArrivesDuringASaleMovesNoTick) {
    for (int id : {6001, 6002}) Give(id);
    OpenTab("Equipment");
    auto& pieces = EquipmentDataManager::Instance()->EquipmentList;
    const auto first = pieces[0];
    Tap("SelectSellButton");
    TapCell(0);
    Give(6068, 1, 5);  // as a mail would; it sorts before the others
    Frames();
    ASSERT_NE(pieces[0], first);
    EXPECT_FALSE(Seen(Cell(0) + "/Choose"));
    EXPECT_TRUE(Seen(Cell(1) + "/Choose"));
    // Place 2 now holds the second of the old pieces, so both of them are ticked and the sale
    // leaves just the newcomer.
    TapCell(2);
    Tap("SellLabel/SellButton");
    ASSERT_EQ(pieces.Count(), 1);
    EXPECT_EQ(pieces[0]->ID, 6068);
}

TEST_F(Backpack, APressBelongsToWhatWasSeenWhenItBegan) {
    for (int id : {6001, 6002}) Give(id);
    OpenTab("Equipment");
    auto& pieces = EquipmentDataManager::Instance()->EquipmentList;
    const auto second = pieces[1];
    const Vec2 finger = ScreenPointOf(*ScreenDriver::Find(Cell(1)));
    // The finger stays down at one point of the screen while the list shifts under it. After the
    // arrival that point shows another piece, yet the release has to pick the one that was there
    // at the press.
    Input::SetPointer(0, finger, true);
    Frames(2);
    Give(6068, 1, 5);
    Frames(2);
    ASSERT_NE(pieces[1], second);
    Input::SetPointer(0, finger, false);
    Frames(2);
    EXPECT_EQ(BackpackManager::Instance()->picked->As<EquipmentData>(), second);
}

TEST_F(Backpack, ThePickedPackOpensThoughTheOthersHaveMoved) {
    for (int id : {4002, 4005, 4008}) Give(id);
    OpenTab("Packs");
    TapCell(1);
    const auto pack = BackpackManager::Instance()->picked->As<GiftData>();
    Give(4001);
    Frames();
    EXPECT_EQ(TextAt("ShowInfo/Name"), pack->Name);
    Tap("ManagerButton");
    TakeGoods();
    const auto& packs = GiftDataManager::Instance()->GiftList;
    EXPECT_EQ(packs.Count(), 3);
    EXPECT_FALSE(packs.Contains(pack));
}

TEST_F(Backpack, TicksStayWithTheirPiecesWhileAFullBackpackScrolls) {
    Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
    auto& pieces = store->EquipmentList;
    // Filled directly in the list; kPackageGrids is 500, as the last place below is 499. The ids
    // run from 6001 to 6026 and repeat, so an id can't tell one piece from another and the test
    // compares the pieces themselves.
    for (int i = 0; i < ItemDataManager::kPackageGrids; i++)
        pieces.push_back(store->CreateEquipment(6001 + i % 26, 1, false, 1));
    OpenTab("Equipment");
    const auto first = pieces[0], last = pieces.back();
    Tap("SelectSellButton");
    TapCell(0);
    TapCell(499);
    // Rows are reused while scrolling, so the tick of cell 0 could turn up on a row that took over
    // its objects. These 16 places lie just before the ticked one, at the end of the grid.
    for (int place = 483; place < 499; place++) EXPECT_FALSE(Seen(Cell(place) + "/Choose")) << place;
    Grid()->Reveal(0);
    EXPECT_TRUE(Seen(Cell(0) + "/Choose"));
    EXPECT_LE(Grid()->rows->Owner().ChildCount(), 6);
    Grid()->Reveal(499);
    Tap("SellLabel/SellButton");
    EXPECT_EQ(pieces.Count(), 498);
    EXPECT_FALSE(pieces.Contains(first) || pieces.Contains(last));

    Give(18);
    Tap("ButtonLabel/Props");
    EXPECT_TRUE(Seen(Cell(0) + "/Num"));
    // Props holds a single stack, so the second place must be empty: nothing of the gear drawn
    // there before may remain.
    EXPECT_FALSE(Seen(Cell(1) + "/Icon"));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, ACountOfAStackIsSold) {
    Give(18, 12);
    Hold(AllItems::Gold, 0);
    OpenTab("Props");
    auto choose = [&] {
        Tap("SelectSellButton");
        TapCell(0);
    };
    choose();
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(BackpackManager::Instance()->isSelling);
    choose();
    // Max gives 12, Add can't go beyond it, and two reductions leave 10; at 60 gold each that is
    // the 600 shown.
    for (const char* button : {"Max", "Add", "Reduce", "Reduce"}) Tap(std::string("Picker/") + button);
    EXPECT_EQ(TextAt("BackpackSelectSell_Window/Gold"), "600");
    Shot("backpack-sell-count");
    Tap("BackpackSelectSell_Window/Sure");
    EXPECT_EQ(std::pair(Held(18), Held(AllItems::Gold)), std::pair(2, 600));

    Wait(3);
    choose();
    Tap("Picker/Max");
    // Max had chosen both of the remaining two. With one held at the moment of the sale, just that
    // one is sold, and the gold goes from 600 to 660.
    Hold(18, 1);
    Tap("BackpackSelectSell_Window/Sure");
    EXPECT_EQ(std::pair(Held(18), Held(AllItems::Gold)), std::pair(0, 660))
        << "the choice follows what is held";
}

TEST_F(Backpack, RestorersKeepToTheDailyLimit) {
    VipTowerSys::ForceVipLevel(1);
    Give(10, 8);
    Hold(AllItems::Energy, 200);
    OpenTab("Props");
    Tap("ManagerButton");
    Tap("UseEnergyPower_Window/Cancel");
    Tap("ManagerButton");
    // The count begins at one, so a single reduction brings it to zero, which Sure refuses.
    Tap("Picker/Reduce");
    Tap("UseEnergyPower_Window/Sure");
    EXPECT_EQ(Toast(), "You have not select a recovery agent, please select first");
    // Two uses are left for the day: the third addition raises the question and the count stays at
    // 2. Two agents of 60 then bring the energy from 200 to 320.
    for (int i = 0; i < 3; i++) Tap("Picker/Add");
    EXPECT_NE(Question(), "");
    Tap("cancel");
    Wait(2);
    Shot("backpack-restorer");
    Tap("UseEnergyPower_Window/Sure");
    EXPECT_EQ(std::pair(Held(10), Held(AllItems::Energy)), std::pair(6, 320));
    EXPECT_EQ(TextAt("remainTimes"), "0 times remaining today");
    EXPECT_EQ(Time::Scale(), 1);

    TimeDataManager::SetNowTime({2025, 3, 4, 0, 0, 5});
    Wait(6);
    EXPECT_EQ(UseEnergyPowerManager::RemainTimes(), 2);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, AScrollAdvancesAHeroWhomItFits) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // The scroll fits heroes of quality 2, so two of these four are offered.
    for (auto [hero, quality] : {std::pair{5001, 1}, {5002, 2}, {5003, 2}, {5004, 3}})
        roster->RoleActivation(hero, 1, quality);
    Give(12, 2);
    OpenTab("Props");
    Tap("ManagerButton");
    ASSERT_EQ(BackpackManager::Instance()->SelectList.Count(), 2);
    EXPECT_TRUE(ScreenDriver::Find("HeroChosen/Sure")->Get<Button>()->interactable) << "the first is chosen";
    Ref<Object> entry = ScreenDriver::Find("ChooseLabel/Label")->Child(1);
    Shared<HeroData> hero = BackpackManager::Instance()->SelectList[1];
    Wait(0.3f);
    EXPECT_EQ(ScreenDriver::Press(*entry->Find("Choose")), "");
    Shot("backpack-choose-hero");
    Tap("HeroChosen/Sure");
    ASSERT_TRUE(IsShown(PanelName::MakeSureUseAdvanced_Window));
    Wait(0.3f);
    ScreenDriver::PressKey("Return");
    // A second Return must not spend another scroll: one is left of two, and the hero has risen by
    // one star, from 2 to 3.
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(std::pair(hero->Quality, Held(12)), std::pair(3, 1));
}

TEST_F(Backpack, TheActionLeadsToTheHeroAndToTheChoiceOfFragments) {
    RoleDataManager::Instance()->RoleActivation(5001, 1, 1);
    for (int id : {6001, 200}) Give(id);
    OpenTab("Equipment");
    Tap("ManagerButton");
    EXPECT_TRUE(IsShown(PanelName::HerosPanel));
    ScreenDriver::PressKey("Escape");
    Tap("ButtonLabel/Props");
    Tap("ManagerButton");
    EXPECT_TRUE(IsShown(PanelName::GetHeroFragment_Window));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, UsingSomethingEndsTheSellMode) {
    Give(9, 2);
    OpenTab("Props");
    for (const char* button :
         {"SelectSellButton", "ManagerButton", "Picker/Max", "UseEnergyPower_Window/Sure"})
        Tap(button);
    EXPECT_FALSE(IsShown(PanelName::BackpackSelectSell_Window) || BackpackManager::Instance()->isSelling);
    EXPECT_EQ(Held(9), 1);
}

TEST_F(Backpack, ItFollowsWhatOtherWindowsSpend) {
    Give(18, 5);
    OpenTab("Props");
    // Spent without the panel's buttons. The whole stack is gone, so after the next frames no
    // details of it may be left.
    ItemsManager::UseItem(18, 5);
    Frames();
    EXPECT_FALSE(Seen("ShowInfo/Name"));
}

TEST_F(Backpack, PacksOpenIntoGoodsUnlessItIsFull) {
    for (int id : {4001, 4002, 4005, 4008, 4018, 4020}) Give(id);
    OpenTab("Packs");
    Tap("giftNote/Chances");
    EXPECT_TRUE(Seen("RateShow_Window/Page5"));
    Tap("RateShow_Window/Close");
    // One round for each of the six packs, with the highest number among its goods. The next pack
    // is picked without a tap, and the dot stays as long as a pack is left.
    for (int goods : {4, 3, 2, 3, 1, 5}) {
        EXPECT_TRUE(Seen("backpackDot"));
        Tap("ManagerButton");
        Wait(1);
        EXPECT_TRUE(Seen("Goods/" + NumberText(goods)) && !Seen("Goods/" + NumberText(goods + 1))) << goods;
        TakeGoods();
    }
    EXPECT_FALSE(Seen("BackpackPanel/backpackDot"));
    EXPECT_EQ(RuneDataManager::Instance()->RuneList.Count(), 4);
    EXPECT_EQ(Held(AllItems::Plasma), 20);

    auto& pieces = EquipmentDataManager::Instance()->EquipmentList;
    // Fills the places up to the limit with one and the same piece, so pieces[0] must exist: the
    // packs opened above have to have brought gear.
    pieces.resize(ItemDataManager::kPackageGrids, pieces[0]);
    Give(4002);
    OpenTab("Packs");
    Tap("ManagerButton");
    EXPECT_EQ(Toast(), "There is not enough space in the backpack, please clean up in time!");
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Backpack, TheDailyBoxOpensOnceADayForAHundredDays) {
    Give(4015);
    DailyBox::SaveQuorlenRemianTimes();
    TimeDataManager::SetNowTime({2025, 3, 3, 22, 30, 0});
    OpenTab("Packs");
    Tap("giftNote/Chances");
    Shot("backpack-daily-chances");
    Tap("RateShow_Window/Close");
    Tap("ManagerButton");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::Plasma), 30);
    OpenTab("Packs");
    EXPECT_FALSE(Seen("ManagerButton"));
    // At 22:30 an hour and a half is left to midnight. Some moments have passed since the clock
    // was set, so the badge has gone from 1:30 to 1:29.
    EXPECT_EQ(TextAt("RightBadge"), "1:29");
    Shot("backpack-daily-box");

    auto after = [&](int days) {
        TimeDataManager::SetNowTime(DateTime(2025, 3, 3, 9).AddDays(days));
        Wait(6);
        OpenTab("Packs");
    };
    // The day of the first opening is day 0, so day 99 is the last of the hundred, and on day 100
    // nothing is left to pick.
    after(99);
    EXPECT_EQ(TextAt("quorlenBoxDescrib"), "今日未开启\n remaining days: 1 days");
    EXPECT_TRUE(Seen("ManagerButton"));
    after(100);
    EXPECT_FALSE(BackpackManager::Instance()->picked);
    after(50);  // the date was wrong: the box opens as often as was paid for
    // By the date 50 days would be left here, but the box has been opened once, so 99 of the
    // hundred remain.
    EXPECT_EQ(TextAt("quorlenBoxDescrib"), "今日未开启\n remaining days: 99 days");
}

}  // namespace
