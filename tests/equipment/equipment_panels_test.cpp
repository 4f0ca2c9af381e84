/*
 * Plays through the equipment and Zecter panels with taps, keys and raw pointer input, then
 * compares what the stores hold with the hero's stats and the texts on screen. A test usually
 * fills the bag or a slot, sets the held amounts, opens a panel and presses its way through.
 * Amounts and planned draws have to be set before the press that uses them up. Ticks, the current
 * piece and the selected slot outlive a single press, so several tests check what is left of them
 * afterwards. Where a result must last, the stores are reloaded before the final checks.
 */
#include "engine/platform/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/SpecialEquipPanelManager.h"
#include "heroes/GearGrowth.h"
#include "support/GearPanelTest.h"

using P = PanelName;

namespace {

// The break-through test also takes its materials from the id after kLegendSword, so that constant
// can't be changed without looking at its neighbour.
constexpr int kPlainSword = 6001, kGoodSword = 6004, kLegendSword = 6013, kMythicSword = 6016,
              kPlainArmour = 6018;
constexpr int kEnergyCore = 18, kSparkCrystal = 19;

class EquipmentPanels : public GearPanelTest {
protected:
    // Slot 0 is where the swords go; armour belongs to slot 1. The slot is read anew on each call,
    // so after a break-through or a change this gives the piece that is there now, not the one a
    // test began with.
    static Shared<EquipmentData> Worn() { return Hero()->Equipments[0]; }
    // Creates the piece at the wanted level and puts it straight into slot 0, past the panels and
    // their prices. That lets a test begin at level 12 or 20 without raising anything first.
    static void Wear(int id, int level) {
        Pieces()->PutOnEquipment(Hero(), Pieces()->CreateEquipment(id, level, false, 0), 0);
    }
};

// Eight pieces are given, one good sword and seven plain ones. A worn piece isn't counted in
// EquipmentList, so 7 remain at the end, after the sword has been put on, raised, taken off and
// put on again.
TEST_F(EquipmentPanels, APieceIsWornRaisedAndTakenOff) {
    GivePieces(kGoodSword);
    GivePieces(kPlainSword, 7);
    const float bare = Stats().Attack;
    OpenHero();
    Tap({"HerosPanel/Gear1"});
    Shot("equipment-empty-slot");
    EXPECT_FALSE(Seen("BtnEquiped")) << "there is nothing to put on";
    EXPECT_TRUE(Seen("NoPiece"));
    // The button is hidden here, so its handler is called directly to show that it also refuses by
    // itself when nothing is chosen.
    EquipmentPanelManager::Instance()->BtnOfEquipEquipment();
    EXPECT_EQ(Toast(), "You have not selected equipment, please choose first");
    EquipmentPanelManager::Instance()->BtnOfSelectEquipment(0);
    EXPECT_EQ(EquipmentPanelManager::Instance()->beUpgreadeEquip->ID, kGoodSword)
        << "an empty slot begins on what fills it best";
    OpenHero();
    Tap({"HerosPanel/Gear0"});  // the better piece is chosen already
    Wait(0.6f);
    ScreenDriver::PressKey("Return");
    ASSERT_EQ(Worn()->ID, kGoodSword) << "a spare piece is put on, not paid for";
    const float armed = Stats().Attack;
    EXPECT_GT(armed, bare);
    EXPECT_NE(TextAt("EquipmentsInfo").find("(In equipment)"), std::string::npos);
    AwaitPowerShow();

    const int price = Pieces()->getLevelUpGold(Worn());
    // Five more than the price, so that the 5 left over prove that exactly the quoted amount was
    // taken, and once.
    Hold(AllItems::Gold, price + 5);
    Shot("equipment");
    Tap({"BtnCoinLvUp"});
    EXPECT_EQ(Held(AllItems::Gold), 5);
    EXPECT_GT(Stats().Attack, armed);
    Shot("equipment-success");
    AwaitPowerShow();
    EXPECT_FALSE(IsShown(P::EquipUpgradeResult_Window)) << "it could not fail";
    EXPECT_EQ(TextAt("CurrentEquip/Level"), "+2");
    Tap({"BtnTakeOff"});
    // Compared exactly and not within a tolerance: taking the piece off must leave no remainder of
    // its bonus, even after it was raised.
    EXPECT_EQ(Stats().Attack, bare);
    Tap({"BtnEquiped"});
    ExpectStatsKept();
    EXPECT_EQ(Worn()->Level, 2);
    EXPECT_EQ(Pieces()->EquipmentList.Count(), 7);
}

// BeginWithGrowth reports its choice through static members of the panel: the slot, the spare
// piece to begin with, if one is needed, and the hero. The steps go from nothing that can grow, to
// a spare armour, to a worn sword at its limit, and at last to a worn sword with levels to gain.
TEST_F(EquipmentPanels, AWayToGrowthBeginsOnAPieceThatCanGrow) {
    using Panel = EquipmentPanelManager;
    PlayerDataManager::Instance()->Player.Level = 5;
    // A slot that no later step expects. If it is still 3 after the call, the selection was left
    // alone and not set to a default.
    Panel::SelectedInEquipBox = 3;
    BeginWithGrowth(Hero());
    EXPECT_EQ(Panel::SelectedInEquipBox, 3) << "there is none";
    GivePieces(kPlainArmour);
    BeginWithGrowth(Hero());
    EXPECT_EQ(Panel::SelectedInEquipBox, 1);
    EXPECT_EQ(Panel::firstChoice, Pieces()->EquipmentList[0]);
    // The member is static and keeps the armour from the step before. Without clearing it, the
    // later check that no spare piece was chosen could fail on a leftover.
    Panel::firstChoice = nullptr;
    Wear(kPlainSword, 5);
    BeginWithGrowth(Hero());
    EXPECT_EQ(Panel::SelectedInEquipBox, 1) << "the sword is at its highest";
    Panel::firstChoice = nullptr;
    Wear(kPlainSword, 1);
    BeginWithGrowth(Hero());
    EXPECT_EQ(Panel::SelectedInEquipBox, 0);
    EXPECT_FALSE(Panel::firstChoice);
    // The second hero has nothing to raise, so the choice goes back to the first hero, whose sword
    // is at level 1.
    BeginWithGrowth(Own(5002));
    EXPECT_EQ(Panel::role, Hero()) << "the one who wears it";
}

// One attempt costs 10000 gold and 5 energy cores. The failed one brings 100000 gold down to 90000
// and the cores to 0; the next press then lacks cores, so gold has to stay at 90000 and the level
// at 20.
TEST_F(EquipmentPanels, AFailedAttemptKeepsThePriceAndAnUnpaidOneTakesNothing) {
    Wear(kGoodSword, 20);
    Hold(AllItems::Gold, 100000);
    Hold(kEnergyCore, 5);
    Hold(kSparkCrystal, 2);
    Tap({"MainPanel/Gear"});
    EXPECT_EQ(TextAt("successRate"), "Current success rate:85%");
    Wait(0.6f);
    // With a rate of 85%, a draw of 86 lies just outside it, so the attempt fails. It must be
    // planned before the key press that draws it.
    Draws({86});
    ScreenDriver::PressKey("Return");  // the way to spare pieces is blue meanwhile
    Wait(0.6f);
    EXPECT_EQ(ScreenDriver::Find("qualityImg")->Get<Image>()->effect, "grey");
    Shot("equipment-failure");
    Tap({"EquipUpgradeResult_Window/OK"});
    EXPECT_EQ(Held(kEnergyCore), 0);
    EXPECT_EQ(Held(AllItems::Gold), 90000);
    Shot("equipment-short");
    Tap({"BtnCoinLvUp"});
    EXPECT_FALSE(IsShown(P::EquipUpgradeResult_Window));
    EXPECT_EQ(Held(AllItems::Gold), 90000);
    EXPECT_EQ(Worn()->Level, 20);
}

// Goes from level 1 to 30 with diamonds, then through the break-through from quality 5 to 6. That
// takes four of the five spare pieces and 200 Plasma, which leaves 1 piece and 0 Plasma, and the
// level starts again at 1.
TEST_F(EquipmentPanels, DiamondsRaiseALegendToItsBreakThrough) {
    Wear(kLegendSword, 1);
    GivePieces(kLegendSword + 1, 5);
    Hold(AllItems::Diamond, Pieces()->getCostDiamond(Worn()));
    Hold(AllItems::Plasma, Worn()->UpPrice);
    Open(P::EquipmentPanel);
    EXPECT_FALSE(Seen("LevelBox/BtnBreak"));
    Tap({"BtnDiamondLvUp"});
    EXPECT_NE(Question().find("Spend"), std::string::npos) << "so many diamonds are asked about";
    EXPECT_EQ(Worn()->Level, 1);
    Tap({"purchase"});
    EXPECT_EQ(Held(AllItems::Diamond), 0);
    EXPECT_EQ(Worn()->Level, 30);
    AwaitPowerShow();
    Shot("equipment-top");

    Tap({"LevelBox/BtnBreak", "materialEquipParent/Cell0", "materialEquipParent/Cell1",
         "materialEquipParent/Cell2"});
    // Press returns an empty text when it succeeds and otherwise the reason. Three of four
    // materials are in, so the button must still refuse.
    EXPECT_NE(ScreenDriver::Press("EquipmentBreak_Window/BtnBreak"), "") << "covered";
    Tap({"materialEquipParent/Cell3"});
    Shot("equipment-break");
    Tap({"materialEquipParent/Cell4"});
    EXPECT_EQ(Toast(), "After the material is filled, you can breakthrough!");
    // std::stoi reads the leading digits and ignores what follows, so a coloured difference behind
    // the power does no harm. The text has to begin with a number, or it throws.
    const auto powerShown = [this](const std::string& row) {
        return std::stoi(TextAt("EquipmentBreak_Window/Compare/" + row + "/Numbers/Number2"));
    };
    const int before = Hero()->CalculatePower(), promised = powerShown("Chosen");
    EXPECT_EQ(powerShown("Worn"), before);
    // The new piece starts again at level 1, so the promised power is below that of the old one at
    // level 30. This is what makes the question about a weaker hero appear further down.
    EXPECT_LT(promised, before);
    // One short of the 200 needed. Lack of Plasma and loss of power both apply now, and the
    // question about Plasma has to win.
    Hold(AllItems::Plasma, 199);
    Tap({"EquipmentBreak_Window/BtnBreak"});
    EXPECT_NE(Question().find("200/199"), std::string::npos) << "who can't pay is told so first";
    ScreenDriver::PressKey("Escape");
    Hold(AllItems::Plasma, 200);
    Tap({"EquipmentBreak_Window/BtnBreak"});
    EXPECT_NE(Question().find("weaker"), std::string::npos);
    Shot("equipment-break-question");
    ScreenDriver::PressKey("Escape");
    EXPECT_EQ(Worn()->Quality, 5);
    Tap({"EquipmentBreak_Window/BtnBreak", "Break through", "EquipmentBreak_Window/BtnBreak"});
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::EquipmentBreak_Window)) << "not during the show";
    Wait(3);
    Tap({"ReceiveReward_Window/Close"});
    EXPECT_EQ(Held(AllItems::Plasma), 0);
    EXPECT_EQ(TextAt("Weapon/Level"), "+1");
    ExpectStatsKept();
    EXPECT_EQ(Worn()->Quality, 6);
    EXPECT_GE(Hero()->CalculatePower(), promised);
    EXPECT_EQ(Pieces()->EquipmentList.Count(), 1);
}

// Remoulding opens at level 5, so the sword starts at 4 to see the button refused and is then
// raised to 30.
TEST_F(EquipmentPanels, ARemouldDrawsOneBonusAnew) {
    Wear(kMythicSword, 4);
    Open(P::EquipmentPanel);
    EXPECT_NE(ScreenDriver::Press("BtnResetAttribute"), "") << "covered below level 5";
    // A draw of 0 lies at the successful end, as 86 against 85% lies at the failing one. The loop
    // below counts levels and not attempts, so it would never end if the raises stopped
    // succeeding.
    Draws({0});
    while (Worn()->Level < 30) Pieces()->EquipmentLevleUp(Worn(), false);
    Tap({"Weapon/Slot"});
    EXPECT_FALSE(Seen("NoPiece")) << "no spare one, but what is worn is described";
    Shot("equipment-mythic");
    List<int> bonuses = Worn()->changeAttributeID;
    const FightAttribute before = Stats();
    Hold(AllItems::Diamond, 300);
    Tap({"BtnResetAttribute", "Gained1/Button"});
    Draws({420});
    Tap({"BtnChange"});
    EXPECT_NE(Worn()->changeAttributeID[1], bonuses[1]);
    // Only entry 1 is brought up to date. The comparison of the whole list at the end therefore
    // also proves that the other bonuses were not touched, and that the second press on BtnChange
    // altered none.
    bonuses[1] = Worn()->changeAttributeID[1];
    EXPECT_NE(Stats(), before);
    EXPECT_TRUE(Seen("Gained1/Swap"));
    AwaitPowerShow();
    Shot("equipment-remould");
    Tap({"BtnChange"});
    EXPECT_EQ(Held(AllItems::Diamond), 0);
    ExpectStatsKept();
    EXPECT_EQ(Worn()->changeAttributeID, bonuses);
}

// The sale is called directly while another panel is open. Two pieces remain only if the tick on
// Cell0 was dropped when its panel was left.
TEST_F(EquipmentPanels, TicksLeftBehindAreNotSoldElsewhere) {
    GivePieces(kPlainSword, 2);
    Open(P::EquipmentPanel);
    Tap({"BtnSelectToSell", "Grid/Cell0"});
    Open(P::BackpackPanel);
    Pieces()->SellEquipment();
    EXPECT_EQ(Pieces()->EquipmentList.Count(), 2);
}

// Two of 60 pieces are sold, one near the top and one at the very end, so 58 must be left, also
// after the stores are read back.
TEST_F(EquipmentPanels, WhatIsTickedIsSoldAlsoFarDownTheList) {
    GivePieces(kPlainSword, 60);
    Hold(AllItems::Gold, 0);
    Open(P::EquipmentPanel);
    auto saleLook = [] { return ScreenDriver::Find("SellButtons/BtnSell")->Get<Image>()->effect; };
    // Cell0 is ticked and the sale cancelled before it is begun again. A tick that survived the
    // cancelling would keep the button from being grey.
    Tap({"BtnSelectToSell", "Grid/Cell0", "BtnCancelSell", "BtnSelectToSell"});
    EXPECT_EQ(saleLook(), "grey") << "nothing is ticked";
    // A second tap takes a tick away: Cell1 goes on and off again, which leaves just Cell2.
    Tap({"Grid/Cell1", "Grid/Cell2", "Grid/Cell1"});
    EXPECT_EQ(saleLook(), "");
    Shot("equipment-sell");
    EXPECT_FALSE(Seen("Grid/Cell59"));
    // The last row can't be tapped until the list is scrolled to its end, and the frames after it
    // let the cells follow the new place.
    ScreenDriver::Find("EquipmentPanel/Grid")->Get<ScrollView>()->SetPlace({0, 0});
    Frames(2);
    // Kept from before the sale, because its price and identity are still needed once it has left
    // the list.
    const auto last = Pieces()->EquipmentList.back();
    Tap({"Grid/Cell59"});
    EXPECT_EQ(TextAt("BtnSell/Cost/Num"), NumberText(2 * last->Price));
    Tap({"BtnSell"});
    EXPECT_EQ(Held(AllItems::Gold), 2 * last->Price);
    EXPECT_FALSE(Pieces()->EquipmentList.Contains(last));
    EXPECT_FALSE(Seen("BtnCoinLvUp")) << "a sold piece can't be raised";
    ReloadStores();
    EXPECT_EQ(Pieces()->EquipmentList.Count(), 58);
}

TEST_F(EquipmentPanels, ALegendIsSoldOnlyAfterAQuestion) {
    GivePieces(kLegendSword);
    GivePieces(kPlainSword);
    Hold(AllItems::Gold, 0);
    Open(P::EquipmentPanel);
    Tap({"BtnSelectToSell", "Grid/Cell0", "Grid/Cell1", "BtnSell"});
    const auto legend = Pieces()->EquipmentList[0];
    EXPECT_EQ(Question(), "Sell " + legend->Name + " and one more for " +
                              NumberText(legend->Price + Pieces()->EquipmentList[1]->Price) + " gold?");
    Shot("equipment-sell-legend");
    Tap({"cancel"});
    EXPECT_EQ(Pieces()->EquipmentList.Count(), 2);
    // Cancelling the question keeps both ticks. This tap on Cell0 therefore unticks the legend,
    // and only the plain sword is sold, without a question.
    Tap({"Grid/Cell0", "BtnSell"});
    EXPECT_EQ(Question(), "") << "the rest is nothing to think over";
    EXPECT_EQ(Pieces()->EquipmentList, List<Shared<EquipmentData>>{legend});
}

// The sale button gives way to other buttons once the sale is done, so a hasty second press lands
// on whatever has taken its place. The worn sword must survive it.
TEST_F(EquipmentPanels, TheSecondPressOnASaleTakesNothingOff) {
    Wear(kGoodSword, 12);
    GivePieces(kPlainSword);
    OpenHero();
    Tap({"HerosPanel/Gear0", "BtnSelectToSell", "Grid/Cell0"});
    // The point is taken once, before the sale. Looking the button up again for the second press
    // would miss the case, since the finger stays where it was.
    const Vec2 sale = ScreenPointOf(*ScreenDriver::Find("BtnSell"));
    for (int press : {1, 2}) {
        for (bool down : {true, false}) {
            Input::SetPointer(0, sale, down);
            Frames(2);
        }
        Wait(0.4f);
        EXPECT_TRUE(Pieces()->EquipmentList.empty()) << "press " << press;
        EXPECT_TRUE(Worn()) << "press " << press;
    }
}

TEST_F(EquipmentPanels, APieceIsSeenBesideWhatIsWorn) {
    Wear(kGoodSword, 12);
    GivePieces(kPlainSword);
    OpenHero();
    EXPECT_FALSE(Seen("HerosPanel/Gear0/Dot")) << "nothing better lies in the bag";
    Tap({"HerosPanel/Gear0", "Grid/Cell0"});
    // PowerWith gives the hero's power as if the spare piece were worn. If that were 700 against
    // 900, the chosen row would read 700 followed by −200 in colour.
    const int worn = Hero()->CalculatePower(),
              other = Pieces()->PowerWith(Hero(), Pieces()->EquipmentList[0]);
    EXPECT_LT(other, worn);
    EXPECT_EQ(TextAt("Compare/Worn/Numbers/Number2"), NumberText(worn));
    // The sign is the typographic minus, not a hyphen, and two spaces come before the colour tag;
    // the comparison is exact.
    EXPECT_EQ(TextAt("Compare/Chosen/Numbers/Number2"),
              NumberText(other) + "  <color=#FF7A7A>−" + NumberText(worn - other) + "</color>");
    Shot("equipment-compare");
}

// Seven pieces are given: a legend, three swords and three armours. Five plain ones are consumed
// and one of quality 2 is made, so 7 − 5 + 1 = 3 remain.
TEST_F(EquipmentPanels, FivePiecesMakeOneOfTheNextQuality) {
    GivePieces(kLegendSword);
    GivePieces(kPlainSword, 3);
    GivePieces(kPlainArmour, 3);
    Hold(AllItems::Gold, 8000);
    Open(P::EquipmentPanel);
    Tap({"Grid/Cell1", "TabCompound", "GridOfCom/Cell0"});
    EXPECT_EQ(Toast(), "The grade is too high to be synthesized!");
    // A single piece isn't enough, so BtnCompound must take no gold. Tapping Compound0 then puts
    // the piece back and leaves the bar empty.
    Tap({"GridOfCom/Cell1", "BtnCompound", "Compound0"});
    EXPECT_TRUE(Pieces()->isCompoundListEmpty());
    EXPECT_EQ(Held(AllItems::Gold), 8000);
    Wait(3);
    Tap({"BtnOneKey"});
    Shot("equipment-compound");
    Tap({"GridOfCom/Cell5"});
    EXPECT_EQ(Toast(), "The synthesis bar is full!");
    Tap({"BtnCompound", "BtnOneKey"});
    EXPECT_EQ(Toast(), "Insufficient upgrade materials");
    EXPECT_EQ(Held(AllItems::Gold), 0);
    Tap({"CompoundBox/TabLevelUp"});
    EXPECT_FALSE(EquipmentPanelManager::Instance()->beUpgreadeEquip) << "the current piece was consumed";
    ReloadStores();
    // An assertion that ends the test, because the next line reads the entry at index 1.
    ASSERT_EQ(Pieces()->EquipmentList.Count(), 3);
    EXPECT_EQ(Pieces()->EquipmentList[1]->Quality, 2);
}

using ZecterPanel = GearPanelTest;

// Seven Zecters of quality 4 are given and one is worn. Two materials fill 40%, so each is worth
// 20% and five reach the last star: 7 − 1 − 5 = 1 is left in the list.
TEST_F(ZecterPanel, AZecterIsWornAndFedToItsLastStar) {
    GiveZecters(4, 7);
    const float bare = Stats().Attack;
    OpenHero();
    Tap({"HerosPanel/Zecter"});
    EXPECT_FALSE(Seen("BtnImproveWorn"));
    SpecialEquipPanelManager::Instance()->BtnOfImproveCurrent();
    EXPECT_EQ(Toast(), "Equip no Transformation Item");
    Tap({"Backpack/Cell0", "BtnWear"});
    EXPECT_TRUE(Seen("BtnImproveWorn"));
    const float worn = Stats().Attack;
    EXPECT_GT(worn, bare);
    Wait(3);
    Shot("zecter");
    Tap({"BtnImproveWorn", "BtnSureImprove"});
    EXPECT_EQ(Toast(), "No material selected, please select first");
    EXPECT_EQ(ScreenDriver::Find("BtnSureImprove")->Get<Image>()->effect, "grey");
    Tap({"Backpack/Cell0", "Backpack/Cell1"});
    EXPECT_EQ(TextAt("ExpSlider/Text"), "40%");
    Wait(3);
    Shot("zecter-improve");
    // The two chosen by hand are cancelled first, so the automatic choice has to find all five by
    // itself.
    Tap({"BtnCancelAutoSelect", "BtnAutoSelect", "BtnSureImprove"});
    EXPECT_EQ(TextAt("ExpSlider/Text"), "Maximum quality");
    EXPECT_TRUE(Seen("HideSure"));
    EXPECT_GT(Stats().Attack, worn);
    ExpectStatsKept();
    EXPECT_EQ(Hero()->Zecter->Quality, 5);
    EXPECT_EQ(Zecters()->ZecterList.Count(), 1);
}

TEST_F(ZecterPanel, ItOpensWithTheOneThatTheRedDotMeans) {
    GiveZecters(2, 7);
    OpenHero();
    EXPECT_TRUE(Zecters()->HaveBestZector(Hero()));
    Tap({"HerosPanel/Zecter"});
    // Two full taps, with 0.15 seconds after each change of the pointer. The button is looked up
    // anew each time, so the second tap follows it if it moves.
    for (bool isDown : {true, false, true, false}) {
        Input::SetPointer(0, ScreenPointOf(*ScreenDriver::Find("BtnWear")), isDown);
        Wait(0.15f);
    }
    EXPECT_FALSE(Zecters()->HaveBestZector(Hero())) << "a double tap changes it once";
    AwaitPowerShow();
    const auto best = Hero()->Zecter;
    // The best one is worn by now, so the key must not swap it for one of the spares.
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Hero()->Zecter, best) << "nothing leads to a weaker one";
    Shot("zecter-best");
}

// The same rule as for the pieces of equipment, here for the separate list and sale of Zecters.
TEST_F(ZecterPanel, TicksLeftBehindAreNotSoldElsewhere) {
    GiveZecters(2, 2);
    Open(P::SpecialEquipmentPanel);
    Tap({"BtnSell", "Backpack/Cell1"});
    Open(P::BackpackPanel);
    Zecters()->Sell();
    EXPECT_EQ(Zecters()->ZecterList.Count(), 2);
}

// Of five spare ones, one is used as material and a new one is added while the improvement is
// still being shown: 5 − 1 + 1 = 5. Selling one afterwards leaves 4.
TEST_F(ZecterPanel, ASpareOneOutlastsItsImprovementAndOnlyTickedOnesAreSold) {
    GiveZecters(2, 5);
    Hold(AllItems::Gold, 0);
    Open(P::SpecialEquipmentPanel);
    Tap({"BtnImproveSpare", "Backpack/Cell0", "BtnSureImprove"});
    GiveZecters(1);
    EXPECT_EQ(SaveDatas::Instance()->ReadZecterList().Count(), 5) << "saved in the midst of it";
    AwaitPowerShow();
    Shot("zecter-spare");
    // Cell1 is tapped twice and so ends up unticked; the sale that follows may take Cell2 alone.
    Tap({"BtnCancelImprove", "BtnSell", "Backpack/Cell1", "Backpack/Cell1"});
    EXPECT_EQ(ScreenDriver::Find("BtnSureSell")->Get<Image>()->effect, "grey") << "nothing is ticked";
    Tap({"Backpack/Cell2", "BtnSureSell"});
    EXPECT_EQ(Held(AllItems::Gold), 1000);
    ReloadStores();
    ASSERT_EQ(Zecters()->ZecterList.Count(), 4);
    EXPECT_EQ(Zecters()->ZecterList[0]->TotalExp, 1000);
}

}  // namespace
