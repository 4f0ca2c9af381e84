/*
 * Drives the rune and gem panels the way a player would and checks the stores, the purse and the
 * hero's stats afterwards. Each test first puts runes, gems and money in place, then opens a panel
 * and taps its objects by name. Many of the checks concern what must not happen: no payment on a
 * refused or repeated press, and nothing eaten for an item that has left the store. Where storage
 * matters, the stores are loaded again before the last checks. Waits separate one toast or
 * blessing from the next.
 */
#include "engine/ui/Controls.h"
#include "gear/gems/GemFusion.h"
#include "gear/rows/PowerGemData.h"
#include "support/GearPanelTest.h"

using P = PanelName;

namespace {

// The same grade of the next stat lies four ids further on: 1006 for strength, 1010 for life.
constexpr int kDust = 1001, kJuniorStrength = 1004, kSeniorStrength = 1006, kSeniorLife = 1010;

using RunePanels = GearPanelTest;

TEST_F(RunePanels, ARuneIsSetAndFedInItsHole) {
    GiveRunes(kSeniorStrength);
    // The ids run 1004, 1009, 1012, 1017 and so on to 1033, eight different runes with every
    // second one a grade higher. Together with the senior rune there are nine, and setting that
    // one in its hole leaves the 8 of 60 checked below.
    for (int kind = 0; kind < 8; kind++) GiveRunes(kJuniorStrength + 4 * kind + kind % 2);
    const float bare = Stats().Attack;
    OpenHero();
    Tap({"TabRunes", "BtnRunes", "BlessPanel/Equip"});
    Shot("bless");
    Tap({"Hole0"});
    const float set = Stats().Attack;
    EXPECT_GT(set, bare);
    EXPECT_EQ(TextAt("BlessPanel/Capacity"), "capacity:8/60");
    AwaitPowerShow();
    Tap({"BlessPanel/BtnUpgrade", "BlessUpgradePanel/BtnSure"});
    EXPECT_EQ(Toast(), "There is no choice of crystals that can be consumed!");
    Wait(3);
    Tap({"oneKeySelectButton", "Slot0"});
    Shot("rune-upgrade");
    Tap({"runeBackpack/Cell0"});
    EXPECT_EQ(Toast(), "Consuming column is full");
    // Five runes are consumed, which takes the bag from eight to three. The rune in the hole grows
    // where it is, so the hero's attack rises without setting it again.
    Tap({"BlessUpgradePanel/BtnSure"});
    EXPECT_GT(Stats().Attack, set);
    AwaitPowerShow();
    Tap({"BlessUpgradePanel/Back"});
    EXPECT_EQ(TextAt("Hole0/Level"), "+2");
    ExpectStatsKept();
    EXPECT_EQ(Runes()->RuneList.Count(), 3);

    Open(P::BlessPanel);
    Tap({"Hole0", "takeOffButton"});
    EXPECT_EQ(Stats().Attack, bare);
}

TEST_F(RunePanels, ACrystalThatIsGoneEatsNoOther) {
    GiveRunes(kSeniorStrength);
    GiveRunes(kJuniorStrength, 3);
    Open(P::BlessPanel);
    Tap({"Package/Cell0", "BlessPanel/BtnUpgrade", "oneKeySelectButton"});
    const auto grows = Runes()->upgradeRune;
    ASSERT_TRUE(grows);
    // The growing rune is taken from the store behind the panel's back, with its food already
    // chosen. The panel has to notice this on BtnSure and leave the other three alone.
    Runes()->RuneList.Remove(grows);
    Tap({"BlessUpgradePanel/BtnSure"});
    EXPECT_EQ(Toast(), "This crystal has left you!");
    EXPECT_EQ(Runes()->RuneList.Count(), 3);
}

TEST_F(RunePanels, AutomaticBlessingEndsWithTheGoldAndStartsAgainAtOnePress) {
    // The gold pays for exactly three blessings, as the price rises from 100 to 1000 to 3000 while
    // the draws keep climbing. The automatic chain then stops without a question and unchecks
    // itself, whereas a press by hand without gold is answered with an offer.
    Hold(AllItems::Gold, 100 + 1000 + 3000);
    Open(P::BlessPanel);
    Shot("bless-empty");
    Draws({0});
    Tap({"checkAuto", "BlessButton"});
    Wait(2);
    EXPECT_EQ(Runes()->RuneList.Count(), 3);
    EXPECT_EQ(Held(AllItems::Gold), 0);
    EXPECT_EQ(Question(), "");
    EXPECT_FALSE(ScreenDriver::Find("checkAuto")->Get<Toggle>()->IsChecked());
    Tap({"checkAuto", "BlessButton"});
    EXPECT_TRUE(Question() != "" || IsShown(P::AdsEgySup_Window)) << "a press is told how to get more";
    ScreenDriver::PressKey("Escape");
    Wait(0.5f);
    EXPECT_FALSE(ScreenDriver::Find("checkAuto")->Get<Toggle>()->IsChecked());

    Hold(AllItems::Gold, 10000000);
    // Unchecking and checking again in the middle of a chain, followed by another press, must not
    // upset the blessing. It runs on until the bag is full at 60, and a full bag turns the diamond
    // button away before it costs anything.
    Tap({"checkAuto", "BlessButton", "checkAuto", "checkAuto", "BlessButton"});
    Wait(16);
    EXPECT_EQ(Runes()->RuneList.Count(), 60);
    Hold(AllItems::Diamond, 100);
    Tap({"DiamondButton"});
    EXPECT_EQ(Toast(), "The backpack is full, please clean the backpack first");
    EXPECT_EQ(Held(AllItems::Diamond), 100);
    ReloadStores();
    EXPECT_EQ(Runes()->RuneList.Count(), 60);
}

TEST_F(RunePanels, ADoubleTapPaysOnlyThePriceThatWasSeen) {
    Hold(AllItems::Gold, 5000);
    Open(P::BlessPanel);
    Draws({0});
    Press("BlessButton");
    // The first press costs 100 and raises the next price to 1000. A second press in the same
    // instant would pay a price that the player has not seen yet, so it is ignored. After 0.6
    // seconds the same button takes the 1000.
    Press("BlessButton");
    EXPECT_EQ(Held(AllItems::Gold), 4900);
    Wait(0.6f);
    Press("BlessButton");
    EXPECT_EQ(Held(AllItems::Gold), 3900);
}

TEST_F(RunePanels, LeavingStopsTheChainAndDiamondsBlessFromTheTop) {
    Hold(AllItems::Gold, 1000000);
    Hold(AllItems::Diamond, 150);
    Open(P::BlessPanel);
    Tap({"DiamondButton"});
    EXPECT_EQ(RuneDataManager::BlessKey, 3);
    EXPECT_EQ(Held(AllItems::Diamond), 50);
    // Going back leaves a running chain with plenty of gold. The count is taken after the panel
    // has closed and must not change during the next second.
    Tap({"checkAuto", "BlessButton", "BlessPanel/Back"});
    const int count = Runes()->RuneList.Count();
    Wait(1);
    EXPECT_EQ(Runes()->RuneList.Count(), count);
}

TEST_F(RunePanels, MergingAsksForSeniorRunesAndSparesLockedOnes) {
    GiveRunes(kSeniorStrength);
    GiveRunes(kSeniorLife);
    GiveRunes(kJuniorStrength);
    GiveRunes(kDust, 2);
    Open(P::BlessPanel);
    Tap({"Package/Cell2", "PackageButtons/Lock", "BtnCompoundAll"});
    Shot("bless-merge");
    Tap({"ComPoundSure/No"});
    EXPECT_EQ(Runes()->RuneList.Count(), 5);
    // One senior rune eats the other and both dusts are sold, so 5 - 1 - 2 = 2 remain. The locked
    // rune survives both buttons and stands first in the list.
    Tap({"BtnCompoundAll", "ComPoundSure/Yes", "BtnSellAll"});
    ASSERT_EQ(Runes()->RuneList.Count(), 2);
    EXPECT_EQ(Runes()->RuneList[0]->ID, kJuniorStrength);
}

constexpr int kPlainRuby = 15001, kFineRuby = 15004, kFineRubyOfLevel2 = 15016;

using FusionWindow = GearPanelTest;

TEST_F(FusionWindow, ThreeGemsAndGoldMakeOne) {
    GiveGems(kPlainRuby, 2);
    GiveGems(kFineRubyOfLevel2, 2);
    GiveGems(kFineRubyOfLevel2 + 1);
    GiveGems(kFineRuby + 2);
    Hold(AllItems::Gold, 3400);
    Open(P::FusionPowerGemPanel_Window);
    // The third gem is of another level, so the fusion is refused. Once Stone2 is emptied the
    // price falls to 0, because it is shown for a full set of three.
    Tap({"parentNode/Cell0", "parentNode/Cell1", "parentNode/Cell3", "BtnFuse"});
    EXPECT_EQ(Toast(), "Can only synthesize the same level of crystal, please re-select");
    Tap({"Stone2"});
    EXPECT_EQ(TextAt("BtnFuse/Num"), "0");
    Wait(3);
    // The sole matching set is the three fine gems of level 2, two of one kind and one of the
    // next. Their fusion costs the whole 3400. Six gems less three plus one make the four counted
    // after loading.
    Tap({"BtnOneKey"});
    EXPECT_EQ(TextAt("BtnFuse/Num"), "3400");
    Shot("gem-fusion");
    Draws({80});
    Tap({"BtnFuse"});
    Shot("gem-reward");
    EXPECT_EQ(Held(AllItems::Gold), 0);
    Wait(3);
    EXPECT_FALSE(IsShown(P::GetPowerGemReward_Window));
    Tap({"BtnOneKey"});
    EXPECT_EQ(Toast(), "No three energy gemstones satisfying the same quality of the same level!");
    ReloadStores();
    ASSERT_EQ(Gems()->SkinPowerGemList.Count(), 4);
    const auto fused = Gems()->SkinPowerGemList.back();
    EXPECT_EQ(fused->Level, 3);
    EXPECT_EQ(fused->Rarity, 3);
    EXPECT_EQ(fused->Attribute.Count(), 3);
}

TEST_F(FusionWindow, NothingIsTakenForAGemThatLeftOrWithoutTheGold) {
    GiveGems(kPlainRuby, 4);
    Hold(AllItems::Gold, 50);
    Open(P::FusionPowerGemPanel_Window);
    Tap({"parentNode/Cell0", "parentNode/Cell1", "parentNode/Cell2"});
    // One of the three chosen gems disappears from the store. The fusion must fail although the
    // gold would suffice. One-key choice then takes the three that are left, and now 49 gold is
    // one short of the price of 50.
    Gems()->RemovePowerGems(Gems()->JointsortPowerGemList(Gems()->SkinPowerGemList, {}, 0)[0]);
    Tap({"BtnFuse"});
    EXPECT_EQ(Toast(), "Insufficient synthetic materials! Please continue to choose");
    Hold(AllItems::Gold, 49);
    Tap({"BtnOneKey", "BtnFuse"});
    EXPECT_EQ(Held(AllItems::Gold), 49);
    EXPECT_EQ(Gems()->SkinPowerGemList.Count(), 3);
}

TEST_F(FusionWindow, PricesAndWeights) {
    for (auto [level, rarity, price] :
         {std::tuple(1, 1, 50), {9, 1, 450}, {3, 3, 16050}, {9, 4, 27000 + 1800 * 820}})
        EXPECT_EQ(GemFusion::getFusionPrice(level, rarity), price);
    // The weights add up to the borders 20, 50 and 100, and a draw on a border belongs to the next
    // place. So 19 gives 0, 20 and 49 give 1, 99 gives 2, and 100 lies beyond the last and gives
    // -1.
    for (auto [draw, place] : {std::pair(19.0f, 0), {20, 1}, {49, 1}, {99, 2}, {100, -1}})
        EXPECT_EQ(GemFusion::getComposProbIndex({20, 30, 50}, draw), place);
    EXPECT_EQ(GemFusion::getComposProbIndex({0.5f, 99.5f}, 0.5f), 1);
    for (const auto& [id, kind] : DataManager::Instance()->PowGems) {
        // The highest draw is tried for every kind, so even the gems at the top of the table must
        // lead to a result.
        Draws({99});
        EXPECT_TRUE(GemFusion::DrawFusedGem(Gems()->CreatePowerGem(id))) << id;
    }
}

}  // namespace
