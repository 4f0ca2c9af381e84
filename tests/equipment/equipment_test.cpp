// Equipment and zecters: each gain counts in the hero's stats and is still there after a restart.
#include "GearTest.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "equipment/rows/Strengthening.h"
#include "events/AchievementDataManager.h"
#include "heroes/rows/SkillData.h"

// Builds pieces from the data tables, hands them to the equipment store, and checks what the store
// and the hero's stats say afterwards. Give finds a row by part and quality and puts the new piece
// into the package, from which the tests wear, raise, merge, break or sell it. Parts count from 1
// while the hero's slots count from 0, so a piece of part 1 goes into slot 0 and a cape of part 4
// into slot 3. Several tests restart the game and look again, because a change that was not saved
// would show only then.
class Equipments : public GearTest {
protected:
    using Piece = Shared<EquipmentData>;
    static Ref<EquipmentDataManager> Store() { return EquipmentDataManager::Instance(); }
    // Takes the first row that fits and returns null when there is none, so a gap in the table
    // reaches the caller as an empty pointer.
    static Piece Give(int part, int quality, int level = 1) {
        for (const Piece& row : DataManager::Instance()->Equipments) {
            if (row->Part != part || row->Quality != quality) continue;
            Piece piece = Store()->CreateEquipment(row->ID, level, true, 1);
            Store()->AddToPackage(piece, true);
            return piece;
        }
        return nullptr;
    }
    static Shared<Strengthening> Price(int row) {
        return DataManager::Instance()->EquipmentLevelData.At(row);
    }
};

TEST_F(Equipments, TheTablesHoldAllThatTheRulesReach) {
    PlayerLevel(30);
    for (int part = 1; part <= 4; part++) {
        EXPECT_EQ(Store()->GetAttributeShowList(part).Count(), 6);
        for (int quality = 1; quality <= 6; quality++) {
            // Level 29 is one below the player's 30, so the piece still has a next level whose
            // price can be asked.
            Piece piece = Give(part, quality, 29);
            ASSERT_TRUE(piece);
            for (float stat : Store()->getAttrbuteOfPart(piece, 1, 0)) EXPECT_GT(stat, 0);
            // The product is above zero only if neither factor is zero, so one check covers both
            // the gold and the chance.
            EXPECT_GT(Store()->getLevelUpGold(piece) * Store()->getLevelUpChance(piece), 0);
            if (quality < 5) continue;
            // Quality 6 is tested as it was made, quality 5 after a break through with no
            // materials and no worn list. Both roads must end at quality 6 of the same part.
            Piece top = quality == 6 ? piece : Store()->BreakEquip(piece, {}, nullptr);
            EXPECT_EQ(std::pair(top->Part, top->Quality), std::pair(part, 6));
            EXPECT_EQ(DataManager::Instance()->GetEquipmentChangeAttribute(top->AttributeId)->Type, part);
        }
    }
}

TEST_F(Equipments, ALevelThatWasEditedInTheSaveHasAPrice) {
    GoodsSaveData record;
    // Each row is read with a level far too high, with zero and with a negative one. Without a
    // bound on the level, the price lookup would leave the table.
    for (const Piece& row : DataManager::Instance()->Equipments)
        for (int level : {99999, 0, -7}) {
            record.ID = row->ID;
            record.Level = level;
            const Piece piece = SaveDatas::Instance()->ReadEquipment(record);
            EXPECT_GT(Store()->getLevelUpGold(piece) * Store()->getLevelUpChance(piece), 0) << level;
        }
}

TEST_F(Equipments, AWornPieceGrowsWithItsHeroAndComesBackTheSame) {
    PlayerLevel(5);
    float bare = Stats().Attack;
    Piece first = Give(1, 2), sword = Give(1, 6, 4);
    Store()->PutOnEquipment(Hero(), first, 0);
    Store()->PutOnEquipment(Hero(), sword, 0);
    // Putting the sword into the occupied slot sends the first piece back to the package, with its
    // owner reset to 0. Only the sword's attack may then be added to the bare value.
    EXPECT_EQ(Store()->EquipmentList, List<Piece>{first});
    EXPECT_EQ(first->belongTo, 0);
    EXPECT_NEAR(Stats().Attack, bare + sword->Attack, 0.01f);

    EXPECT_EQ(Store()->getLevelUpGold(sword), Price(32)->GoldCount);
    EXPECT_EQ(Store()->getLevelUpChance(sword), Price(33)->Prob);
    auto chance = static_cast<double>(Price(33)->Prob);
    // The first roll is one above the chance and fails, the second equals it and succeeds, so the
    // bound itself still wins. The two rolls of 1000 are left for what is drawn after that.
    Draws({chance + 1, chance, 1000, 1000});
    EXPECT_FALSE(Store()->TryLevelUp(sword));
    EXPECT_TRUE(Store()->TryLevelUp(sword));
    auto colour = [&] {
        return DataManager::Instance()->GetEquipmentChangeAttribute(sword->changeAttributeID[0])->Color;
    };
    EXPECT_EQ(colour(), 3) << "a level never brings the rarest";
    Store()->RemouldAttribute(sword, 0);
    EXPECT_EQ(colour(), 4);
    // The successful try took the sword from 4 to 5, which is the player's level, so this call has
    // to leave it there.
    Store()->EquipmentLevleUp(sword, false);
    EXPECT_EQ(sword->Level, 5) << "the player's level";

    FightAttribute before = Stats();
    StartAgain();
    ExpectSame(Stats(), before);
    // Taking the piece off after the restart must give exactly the bare attack, which shows that
    // loading did not add the bonus twice. The sword then stands ahead of the quality 2 piece.
    Store()->TakeOffEquipment(Hero(), 0);
    EXPECT_EQ(Stats().Attack, bare);
    EXPECT_EQ(Store()->EquipmentList[0]->Quality, 6);
}

TEST_F(Equipments, OnlyWhatMakesTheHeroStrongerIsHeldOutToHim) {
    PlayerLevel(30);
    Piece grown = Give(1, 3, 20), rarer = Give(1, 5), cape = Give(4, 1);
    // Level 20 of quality 3 beats level 1 of quality 5, so the choice goes by the power gained and
    // not by quality.
    EXPECT_EQ(Store()->BestSpare(Hero(), 0), grown);
    Store()->PutOnEquipment(Hero(), grown, 0);
    const int power = Hero()->CalculatePower();
    EXPECT_LT(Store()->PowerWith(Hero(), rarer), power) << "a level is worth more than a colour";
    EXPECT_FALSE(Store()->BestSpare(Hero(), 0));
    EXPECT_EQ(Hero()->Equipments[0], grown) << "only a copy tries it on";
    EXPECT_EQ(Hero()->CalculatePower(), power);
    EXPECT_EQ(Store()->BestSpare(Hero(), 3), cape);
    // Nineteen steps take the rarer piece from level 1 to 20. At equal levels its quality decides,
    // and the offer turns round.
    for (int level = 1; level < 20; level++) Store()->EquipmentLevleUp(rarer, false);
    EXPECT_EQ(Store()->BestSpare(Hero(), 0), rarer);
    Store()->PutOnEquipment(Hero(), rarer, 0);
    EXPECT_FALSE(Store()->BestSpare(Hero(), 0)) << "the way back is no gain";
}

TEST_F(Equipments, OneKeyGoesToThePlayersLevelAndNeverDown) {
    PlayerLevel(8);
    Piece piece = Give(2, 4, 5);
    // From level 5 to the player's 8 there are three steps, priced by rows 5, 6 and 7. The row of
    // the level reached is not part of the sum.
    EXPECT_EQ(Store()->getCostDiamond(piece),
              Price(5)->TotalDiamond + Price(6)->TotalDiamond + Price(7)->TotalDiamond);
    Store()->EquipmentLevelUpOneKey(piece);
    EXPECT_NEAR(piece->HP, Store()->getAttribute(piece->ID, 8).HP, 0.01f);
    EXPECT_EQ(AchievementDataManager::Instance()->EquipmentLevelUpTimesToday, 3);
    // The player's level is now below the piece's 8. Setting the piece to the player's level
    // without comparing would lower it to 6.
    PlayerLevel(6);
    Store()->EquipmentLevelUpOneKey(piece);
    EXPECT_EQ(piece->Level, 8);
}

TEST_F(Equipments, FiveOfTheLowestQualityThatHasFiveMakeOneOfTheNext) {
    for (int i = 0; i < 3; i++) Give(1, 1);
    for (int level : {3, 9, 1, 4, 2, 1}) Give(2, 2, level);
    // The last piece in the list has quality 1, of which there are three. A chosen piece fixes the
    // quality, so the key fails and empties the list instead of moving on to quality 2.
    Store()->PutInCompoundList(Store()->EquipmentList.back());
    EXPECT_FALSE(Store()->PutInCompoundListOneKey()) << "only three are like the chosen one";
    EXPECT_TRUE(Store()->isCompoundListEmpty());

    ASSERT_TRUE(Store()->PutInCompoundListOneKey());
    // The chosen piece is put on after the selection was made, so the merge has to check its
    // materials again and not rely on the list.
    Store()->PutOnEquipment(Hero(), Store()->EquipmentCompoundList[0], 1);
    EXPECT_FALSE(Store()->EquipmentCompound()) << "one of them is worn by now";
    Store()->TakeOffEquipment(Hero(), 1);
    Piece made = Store()->EquipmentCompound();
    // The result has the next quality and level 9, the highest among the pieces given. Nine pieces
    // less five, plus the new one, leave the five counted after the restart.
    EXPECT_EQ(std::pair(made->Quality, made->Level), std::pair(3, 9));
    StartAgain();
    EXPECT_EQ(Store()->EquipmentList.Count(), 5);
}

TEST_F(Equipments, ABreakThroughReplacesTheWornPiece) {
    Piece worn = Give(3, 5, 30);
    Store()->PutOnEquipment(Hero(), worn, 2);
    for (int i = 0; i < 4; i++) Give(3, 5);
    // The third argument is the hero's own list of worn pieces, through which the new piece takes
    // the place of the old one. The four spares are used up, and the level starts again at 1.
    Store()->BreakEquip(worn, Store()->ScreenBreakEquip(3), &Store()->getRoleEquipmentList(Hero()));
    StartAgain();
    EXPECT_TRUE(Store()->EquipmentList.empty());
    EXPECT_EQ(std::pair(Hero()->Equipments[2]->Quality, Hero()->Equipments[2]->Level), std::pair(6, 1));
}

TEST_F(Equipments, ASalePaysOnlyForWhatLeaves) {
    Piece sold = Give(1, 2), kept = Give(2, 3);
    // The same piece is marked twice and another is put on after being marked. The pay must be one
    // price, and the second sale must find nothing left to sell.
    for (const Piece& piece : {sold, kept, sold}) Store()->RefeshSellList(piece, true);
    Store()->PutOnEquipment(Hero(), kept, 1);
    int gold = Gold();
    Store()->SellEquipment();
    Store()->SellEquipment();
    EXPECT_EQ(Gold() - gold, sold->Price);
    EXPECT_TRUE(Store()->EquipmentList.empty());
}

// Makes zecters of a wanted quality and puts them into the package, for tests of wearing,
// improving and selling them.
class Zecters : public GearTest {
protected:
    using Zecter = Shared<ZectersData>;
    static Ref<ZecterDataManager> Store() { return ZecterDataManager::Instance(); }
    static Zecter Give(int quality, int id = 6501) {
        Zecter zecter = Store()->CreateZecterSpecified(id, quality, true);
        Store()->Add(zecter, true);
        return zecter;
    }
};

TEST_F(Zecters, TheThirdStarBringsASkillThatGoesWithTheZecter) {
    float bare = Stats().Attack;
    Draws({20, 4});  // health at the second star, the fifth skill at the third
    Zecter worn = Give(2);
    Store()->PutOn(Hero(), worn);
    // Two stars raise the attack by six percent of the bare value.
    EXPECT_NEAR(Stats().Attack, bare * 1.06f, 0.01f);
    // A one-star zecter is worth 200 points, too few for the next star, so they stay on the worn
    // one as TotalExp.
    Store()->ChooseMaterial(Give(1));
    Store()->AddExp(worn, Hero());
    EXPECT_EQ(std::pair(worn->Quality, worn->TotalExp), std::pair(2, 200));
    Zecter rich = Give(1);
    // The quality is raised by hand to get a material worth far more than one step needs. The
    // surplus is dropped: the star goes from 2 to 3 and the points to 0.
    rich->Quality = 4;
    Store()->ChooseMaterial(rich);
    Store()->AddExp(worn, Hero());
    EXPECT_EQ(std::pair(worn->Quality, worn->TotalExp), std::pair(3, 0)) << "one star at a time";

    FightAttribute before = Stats();
    StartAgain();
    ExpectSame(Stats(), before);
    EXPECT_EQ(Hero()->OwnSkills[HeroData::kZecterSlot]->ID, 182);
    // The one-star zecter has no skill, so the slot must be emptied and not keep the skill of the
    // one before. The three-star zecter is now a spare, and the better one.
    Store()->PutOn(Hero(), Give(1));
    EXPECT_FALSE(Hero()->OwnSkills[HeroData::kZecterSlot]);
    EXPECT_TRUE(Store()->HaveBestZector(Hero()));
}

TEST_F(Zecters, OneKeyTakesTheWeakestUntilTheStepIsCovered) {
    Zecter raised = Give(1), best = Give(3), second = Give(2), weak = Give(1, 6502);
    // The zecter to be raised is taken out of the package first, yet it must be back in the list
    // at the end.
    Store()->Remove(raised);
    Store()->ChooseMaterialOneKey(raised);
    // The weakest comes first, and the choice stops before the best one. Unused places of the five
    // stay null.
    EXPECT_EQ(Store()->ZecterExpList, (List<Zecter>{weak, second, nullptr, nullptr, nullptr}));

    Store()->RefreshSellList(second, true);
    Store()->RefreshSellList(raised, true);
    int gold = Gold();
    Store()->Sell();
    EXPECT_EQ(Gold() - gold, second->Price) << "the one being improved stays, unpaid";
    // Of the two materials only the weak one is still there, so 200 points arrive and the sold one
    // adds none.
    Store()->AddExp(raised, nullptr);
    EXPECT_EQ(raised->TotalExp, 200) << "the sold one gives nothing";
    EXPECT_EQ(Store()->ZecterList, (List<Zecter>{best, raised}));
}
