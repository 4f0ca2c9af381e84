// Runes, power gems, cards and the skins' bonus.
#include "engine/ui/Canvas.h"
#include "equipment/GearTest.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/SkillData.h"
#include "shell/ui/UIManagerBase.h"

class Runes : public GearTest {
protected:
    using Rune = Shared<RunesData>;
    static Ref<RuneDataManager> Store() { return RuneDataManager::Instance(); }
    // Takes the first row listed for the quality, so two runes given with equal quality are of the
    // same kind and differ at most in level.
    static Rune Give(int quality, int level = 1) {
        Rune rune = Store()->CreateRune(Store()->ScreenRunes(quality)[0]->ID, level);
        Store()->AddToPackage(rune);
        return rune;
    }
};

TEST_F(Runes, ABlessingDrawsByItsStepAndMovesOnTheLadder) {
    struct Case {
        int step;
        double qualityDraw, climbDraw;
        int quality, nextStep;
    };
    // Pairs of neighbouring draws pin the borders. On step 1 a quality draw of 90 still gives
    // quality 2 and 91 gives 3, while a climb draw of 54 goes up to step 2 and 55 falls to 0. Step
    // 4 falls back to 3 for a climb draw of 1 as well as 100. The first entry is spelled Case{...}
    // because the compiler takes the type of the whole list from it.
    for (Case c : {Case{0, 99, 99, 2, 1},
                   {0, 0, 100, 2, 0},
                   {1, 90, 54, 2, 2},
                   {1, 91, 55, 3, 0},
                   {2, 99, 45, 3, 1},
                   {3, 97, 19, 4, 4},
                   {4, 95, 1, 4, 3},
                   {4, 96, 100, 5, 3}}) {
        // BlessKey is static and every blessing moves it, so it is set anew for each case. The 0
        // between the two draws of the case feeds the draw made between them.
        RuneDataManager::BlessKey = c.step;
        Draws({c.qualityDraw, 0, c.climbDraw});
        EXPECT_EQ(Store()->BlessProduceRune()->Quality, c.quality) << c.step << " " << c.qualityDraw;
        EXPECT_EQ(RuneDataManager::BlessKey, c.nextStep) << c.step << " " << c.climbDraw;
    }
}

// The locked rune has the highest quality but neither eats nor is eaten. The target, of quality 4
// and already level 2, eats the other one of quality 4 and the one of quality 2. The rune at level
// 9 and the one of quality 1 are spared.
TEST_F(Runes, OneKeyMergesIntoTheBestAndSparesLockedGrownAndFodder) {
    Rune locked = Give(5), target = Give(4, 2), senior = Give(4), grown = Give(3, 9), small = Give(2),
         fodder = Give(1);
    Store()->LockRune(locked);
    EXPECT_TRUE(Store()->IsContainSeniorRune());
    Store()->CompoundRunesOneKey();
    EXPECT_EQ(Store()->RuneList, (List<Rune>{locked, target, grown, fodder}));
    // Rising from level 2 to 3 uses up 2000 experience, and what the two eaten runes gave beyond
    // that stays in TotalExp.
    EXPECT_EQ(std::pair(target->Level, target->TotalExp), std::pair(3, senior->Exp + small->Exp - 2000));

    // A second rune of quality 1 is added and locked. The sale may take the unlocked one alone, so
    // the list goes from four to five and back to four, and the gold grows by one price.
    Store()->LockRune(Give(1));
    int gold = Gold();
    Store()->SaleRunesOneKey();
    EXPECT_EQ(Gold() - gold, fodder->Price);
    EXPECT_EQ(Store()->RuneList.Count(), 4);
}

// The inlaid rune has left RuneList, which holds seven others. A rune of quality 5 arrives after
// the choice was made and must not be drawn into it. Five are eaten, so 7 + 1 - 5 = 3 remain.
TEST_F(Runes, FeedingAnInlaidRuneKeepsItsExperienceAndWhatArrivedMeanwhile) {
    Rune inlaid = Give(3), fodder = Give(1);
    for (int i = 0; i < 6; i++) Give(2);
    float bare = Stats().Attack;
    Store()->InlayRune(Hero(), inlaid, 0);
    Store()->SelectUpgradeRune(inlaid, false);
    ASSERT_TRUE(Store()->OnKeySelectRune());
    EXPECT_FALSE(Store()->CurrentRuneSelected(fodder));
    Give(5);
    // It ends by showing the hero's power.
    Ref<Object> screens = Object::Make("Screens");
    // This fixture brings no screens, so the test builds the few objects needed. The roots and the
    // mask are in place before UIManagerBase is added last.
    for (const char* root : {"NormalRoot", "PopUpRoot"}) Object::Make(root, screens.Get());
    Object::Make("mask", screens->Child(1).Get())->Add<Canvas>();
    screens->Add<UIManagerBase>();
    ASSERT_TRUE(Store()->SureUpgrade(Hero()));

    StartAgain();
    EXPECT_EQ(Store()->RuneList.Count(), 3);
    EXPECT_EQ(std::pair(Hero()->Rune[0]->Level, Hero()->Rune[0]->TotalExp), std::pair(2, 500));
    // The variable still points to the rune from before the restart, with its grown values. The
    // reloaded hero must gain exactly what that rune gives.
    EXPECT_NEAR(Stats().Attack, bare + inlaid->Attack, 0.01f);
}

using Gems = GearTest;

// Both keys are deleted and the load flag is set before the store is first asked for, which makes
// this a first start with an archive. Of the three entries parted by semicolons the damaged one is
// skipped and two are kept. ResetSaveList() must then empty the storage too, as the restart shows.
TEST_F(Gems, ThoseOfARestoredPlayerSurviveTheFirstStart) {
    Restart();
    Preferences::Delete("InitPowerGem");
    Preferences::Delete("35");
    PlayerLoad::isUserLoad = true;
    SaveDataManager::SetGameArchiveDic("35", "15001_1_1_1:1_12.5;damaged;15004_1_1_2:1_2=9_3");
    EXPECT_EQ(PowerGemDataManager::Instance()->SkinPowerGemList.Count(), 2);
    PowerGemDataManager::Instance()->ResetSaveList();
    StartAgain();
    EXPECT_TRUE(PowerGemDataManager::Instance()->SkinPowerGemList.empty());
}

TEST_F(Gems, EveryKindFitsASlotAndTheyAreOrderedAsAsked) {
    Ref<PowerGemDataManager> store = PowerGemDataManager::Instance();
    for (const auto& [id, row] : DataManager::Instance()->PowGems) {
        auto gem = store->CreateNewPowerGem(id);
        EXPECT_EQ(gem->Attribute.Count(), row->Rarity);
        EXPECT_LE(gem->Attribute[0].ID, 3);
        EXPECT_GT(store->GetPowerGemSellPrice(gem), 0);
    }
    // Before the colon, high leads by its 5 in the second place and rare by its 3 in the fourth.
    // Mode 0 ranks by the former and mode 1 by the latter. Asking for Dodge brings rare to the
    // front, but it filters nothing: the other two still follow in order.
    auto gem = [](const char* text) { return MakeShared<SkinPowerGemData>(SkinPowerGemData::Parse(text)); };
    auto high = gem("1_5_1_1:3_4"), rare = gem("2_1_1_3:3_2=10_2.5"), bare = gem("3_1_1_1:");
    using Sorted = Rows<SkinPowerGemData>;
    EXPECT_EQ(store->JointsortPowerGemList({bare, rare, high}, PowerGemAttributeType::All, 0),
              (Sorted{high, rare, bare}));
    EXPECT_EQ(store->JointsortPowerGemList({bare, high, rare}, PowerGemAttributeType::All, 1),
              (Sorted{rare, high, bare}));
    EXPECT_EQ(store->JointsortPowerGemList({bare, high, rare}, PowerGemAttributeType::Dodge, 0),
              (Sorted{rare, high, bare}));
}

class Cards : public GearTest {
protected:
    using Card = Shared<CardData>;
    static Ref<CardDataManager> Store() { return CardDataManager::Instance(); }
    static Card Give(int quality, int id = 3001) {
        Card card = Store()->CreateCard(id, quality, true);
        Store()->AddCardToPackage(card);
        return card;
    }
};

// Places 0 and 1 hold a card's own attributes, and the two rolled ones follow at 2 and 3. The
// draws 0 and 99 hit both ends of the range, which is 1 to 9 for ids up to 3014 and 10 to 15
// above. The count is asserted first because those places are read next.
TEST_F(Cards, EachHasTwoAttributesOfItsOwnAndDrawsFromItsRange) {
    for (const Card& row : DataManager::Cards) {
        Draws({0, 99});
        Card card = Store()->CreateCard(row->id, 3, false);
        ASSERT_EQ(card->Attribute.Count(), 4) << row->id;
        EXPECT_EQ(std::pair(card->Attribute[2]->ID, card->Attribute[3]->ID),
                  row->id <= 3014 ? std::pair(1, 9) : std::pair(10, 15));
    }
}

TEST_F(Cards, GrowingOneInASlotCountsAtOnceAndAfterARestart) {
    Draws({});  // every rolled attribute is attack
    Card card = Give(4);
    float attack = Stats().Attack;
    // std::exchange hands the old figure to the comparison and stores the new one. Each call
    // therefore demands more attack than the step before, not merely more than at the start.
    auto expectStronger = [&] { EXPECT_GT(Stats().Attack, std::exchange(attack, Stats().Attack)); };
    Store()->InlayCard(card, 1);
    expectStronger();
    Store()->InlayCard(card, 2);
    EXPECT_FALSE(Store()->CardEquipList[2]) << "one card never fills two slots";

    // The loop runs by reference, so it fills the material slots of the store itself. The
    // materials are of another kind than the card, which a star allows.
    for (Card& material : Store()->CardQualityUpList) material = Give(4, 3002);
    Store()->CardQualityUp(card);
    expectStronger();
    for (int i = 0; i < 4; i++) Give(5);
    List<Card> materials = Store()->GetFiveQualityCard(card);
    Draws({0.2, 0.2, 0.2, 0.2, 250, 250, 250, 250});
    Store()->CardBreak(card, materials);
    expectStronger();
    Store()->ChangeCardAttribute(card);
    expectStronger();

    StartAgain();
    EXPECT_NEAR(Stats().Attack, attack, 0.01f);
    // The materials are spent and the grown card sits in its slot, so the bag must be empty after
    // loading.
    EXPECT_TRUE(Store()->CardList.empty());
    EXPECT_EQ(Store()->GetEquipSkillID(), List<int>{card->Skill});
}

TEST_F(Cards, ASalePaysOnlyForWhatLeaves) {
    Card inlaid = Give(5);
    for (int stars : {1, 2, 3}) Give(stars);
    // The card is marked for sale while in the bag and inlaid afterwards. Neither selling the
    // marked cards nor selling it by name may pay for it now.
    Store()->RefreshSellList(inlaid);
    Store()->InlayCard(inlaid, 0);
    int gold = Gold();
    Store()->SellChooseCard();
    Store()->SellCard(inlaid);
    // The places mean the list as it stands before the sale, and the doubled 2 counts once. The
    // one-star card brings 50 and the three-star card 2000, and the two-star card stays.
    Store()->SellCardList({0, 2, 2});
    EXPECT_EQ(Gold() - gold, 50 + 2000);
    EXPECT_EQ(Store()->CardList.Count(), 1);
}

TEST_F(GearTest, EveryFormHasABonusThatRisesWithItsLevel) {
    Ref<SkinDataManager> skins = SkinDataManager::Instance();
    for (const auto& [id, form] : DataManager::Roles) {
        ASSERT_TRUE(skins->FindSkin(id, 0)) << id;
        EXPECT_EQ(skins->getSkinFulllAttributeBonus(id), skins->getSkinRarityValue(id));
        // Level 0 is the starting point of the comparison, so even the first level has to add
        // something, and no two neighbouring levels up to 25 may be equal.
        for (int level = 1; level <= 25; level++)
            ASSERT_GT(skins->getSkinFullAttributeBonusWithLevel(id, level),
                      skins->getSkinFullAttributeBonusWithLevel(id, level - 1));
    }
}
