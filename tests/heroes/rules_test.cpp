// The hero model, without a screen.
#include <numeric>

#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkinPowerGemData.h"
#include "heroes/rows/TiesInfo.h"
#include "heroes/rows/TiesPlues.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "support/HeroPanelTest.h"

namespace {

using HeroModel = HeroPanelTest;
using HeroIds::kDravik;

TEST(HeroPower, WeighsTheStats) {
    EXPECT_EQ(CombatPower({}), 0);
    EXPECT_EQ(CombatPower({.HP = 100}), 4);
    EXPECT_EQ(CombatPower({.ColdDown = 0.1f}), 45);
    EXPECT_EQ(CombatPower({.Speed = 9, .AbnormalCondition = 9}), 0);
    FightAttribute ones;
    for (auto stat : FightAttribute::kAll) ones.*stat = 1;
    // The terms add up to 610. As the loop above sets every stat listed in kAll to one, a changed
    // weight or a stat missing from that list would alter the sum.
    EXPECT_EQ(CombatPower(ones), 1 + 13 * 7 + 3 + 15 * 32 + 24 + 11);
}

// The numbers are written into the row of the base hero, but the stats are asked of one of its
// skins, which must follow that row.
TEST_F(HeroModel, StatsFollowTheLevelCurveOfTheBaseHero) {
    HeroData& row = *Roster()->FindRoleNotClone(kLeader);
    row.HP = 1000, row.HPInc = 50, row.HPWeighing = 1.2f, row.HPWeighingsuper = 1, row.PhysicsDefense = 100,
    row.PhysicsDefenseInc = 5;
    auto best = Roster()->getRoleQualityData(9);
    best->HPRatio = 1.5f, best->PDRatio = 2;
    auto skin = Roster()->FindRole(row.skins[1]);
    // Up to the break level the growth bends: ten levels above the first give 50 * 10^1.2, about
    // 792.45, and (1000 + 792.45) * 1.5 is 2688.67. Level 61 uses the other exponent, which is 1
    // here, and so grows in a straight line.
    EXPECT_NEAR(Roster()->getRoleAttribute(skin, 11, 6).HP, 2688.67f, 0.01f);
    // Quality 7 uses the ratios of the best row, as does 6. The defence is (100 + 5 * 10) * 2 =
    // 300.
    EXPECT_EQ(Roster()->getRoleAttribute(skin, 11, 7).PhysicsDefense, 300);
    EXPECT_EQ(Roster()->getRoleAttribute(skin, 61, 6).HP, (1000 + 50 * 60) * 1.5f);
    // A level or a quality of zero gives no stats at all, not those of the first level.
    EXPECT_EQ(Roster()->getRoleAttribute(skin, 0, 1), FightAttribute());
    EXPECT_EQ(Roster()->getRoleAttribute(skin, 1, 0), FightAttribute());
}

TEST_F(HeroModel, GearAddsPointsAndPercentAndTiesComeOnTop) {
    auto hero = Hero();
    hero->Equipments[1] = EquipmentDataManager::Instance()->CreateEquipment(6001, 5, false, 1);
    hero->Rune[0] = RuneDataManager::Instance()->CreateRune(1001, 3);
    hero->Zecter = ZecterDataManager::Instance()->CreateZecterSpecified(6501, 3, false);
    hero->tiesLevel = List<int>{3, 1, 2};
    Ref<DataManager> tables = DataManager::Instance();
    FightAttribute base = Roster()->getRoleAttribute(hero, 1, 1),
                   worn = EquipmentDataManager::Instance()->getAttribute(hero);
    FightAttribute runes = RuneDataManager::Instance()->getRuneAttribute(hero),
                   percent = ZecterDataManager::Instance()->getAttribute(hero);
    FightAttribute ties = TiesDataManager::Instance()->GetFightAttribute(hero),
                   gain = tables->getExternalAttribute(hero, true);
    FightAttribute guest = tables->getFightAttribute(hero, true, true), full = Stats();
    for (auto stat : FightAttribute::kAll) {
        float points = worn.*stat + runes.*stat;
        // The percentages work on the hero's own stats and the points together, while the ties are
        // added afterwards and are not raised by them. With a base of 100, points of 20 and 10
        // percent, the gain is 20 + 12 = 32 plus the ties.
        EXPECT_NEAR(gain.*stat, points + (base.*stat + points) * percent.*stat / 100 + ties.*stat, 0.01f);
        EXPECT_NEAR(full.*stat,
                    (base.*stat + gain.*stat) / (stat == &FightAttribute::ColdDown ? 30.0f : 1.0f), 0.01f);
        // A guest fights with half of each stat except speed and the chance of a critical hit,
        // which stay whole.
        bool whole = stat == &FightAttribute::Speed || stat == &FightAttribute::CritChance;
        EXPECT_NEAR(guest.*stat, full.*stat * (whole ? 1.0f : 0.5f), 0.01f);
    }
    // A tie gives a share of the partner's stats, not of the hero's own. The first tie is at level
    // 3, so its row for that level supplies the percentage.
    int partner = TiesDataManager::Instance()->GetTiesInfo(kLeader)->TiesID[0];
    EXPECT_FLOAT_EQ(ties.HP,
                    Stats(partner).HP *
                        static_cast<float>(TiesDataManager::Instance()->GetTiesPluesByLevel(0, 3)->Plues1) /
                        100);
}

// Heroes got through Own() count as new until the flag is cleared, so 5012 and 5013 stay new. With
// ten fragments 5020 is complete and comes first, while 5021 with nine does not appear among the
// first seven. Of the new ones 5013 leads because it came later, despite having fewer stars than
// 5012. Two stars then beat one, even against level 9.
TEST_F(HeroModel, TheRosterPutsCompleteFragmentsBeforeTheNewestBeforeTheStrongest) {
    Roster()->SetHeroNew(Hero(), false);
    Roster()->SetHeroNew(Own(5010, 9, 1), false);
    Roster()->SetHeroNew(Own(5011, 1, 2), false);
    Own(5012, 1, 3);
    Own(5013);
    Hold(Hero(5020)->DebrisID, 10);
    Hold(Hero(5021)->DebrisID, 9);
    List<int> order;
    for (int i = 0; i < 7; i++) order.push_back(Roster()->RoleList[i]->RoleID);
    EXPECT_EQ(order, (List<int>{5020, 5013, 5012, 5011, 5010, kLeader, 5001}));
}

TEST_F(HeroModel, LevelsStopAtTheCapAndNeverFall) {
    // The largest possible amount must neither overflow nor carry over: the level stops at 20 for
    // this quality and the rest of the experience is dropped.
    Roster()->AddExp(Hero(), INT32_MAX, true);
    Roster()->LevelUp(Hero(), true);
    EXPECT_EQ(Hero()->Level, 20);
    EXPECT_EQ(Hero()->RoleExp, 0);
    EXPECT_FALSE(Roster()->HeroBreak(kLeader, 5000));

    auto veteran = Own(5036, 70, 6);
    // Asking for level 50 must not pull a hero of level 70 down, and ten further levels are not
    // granted either. TestBreak() takes him to 80, where another break has nothing to add.
    Roster()->LevelUpTo(veteran, 50);
    Roster()->AddLevelUp(veteran, 10);
    EXPECT_EQ(veteran->Level, 70);
    Roster()->TestBreak(veteran);
    EXPECT_FALSE(Roster()->HeroBreak(5036, 5000));
    EXPECT_EQ(veteran->Level, 80);
}

// Changing the form replaces the object behind Hero(), so it is looked up again after each change.
// The variable first still holds form 0, whose power can be asked for while form 1 is worn.
TEST_F(HeroModel, EachFormOfDravikKeepsItsOwnProgress) {
    auto first = Own(kDravik, 25, 5);
    ExpectKept(kDravik);
    EXPECT_EQ(Hero(kDravik)->Quality, 5);
    EXPECT_EQ(Roster()->getInitiativeSkill(Hero(kDravik)).Count(), 4);

    Roster()->BuySkin(Hero(kDravik), 1);
    Roster()->ChangeSkin(Hero(kDravik), 1);
    EXPECT_EQ(Hero(kDravik)->Level, 1);
    EXPECT_EQ(Roster()->getInitiativeSkill(Hero(kDravik)).Count(), 2);
    EXPECT_FALSE(Roster()->getPassivitySkill(Hero(kDravik)));
    EXPECT_EQ(Roster()->CalculatePowerWithSkinLevel(kDravik, 0), first->CurrentPower());
    Roster()->SkinQualityUp(Hero(kDravik), 1);
    ExpectKept(kDravik);
    // The star went to form 1 and has to be loaded as such. Going back to form 0 below must find
    // its level 25 untouched.
    EXPECT_EQ(Hero(kDravik)->Quality, 2);
    EXPECT_EQ(Roster()->getInitiativeSkill(Roster()->getBossData(kDravik, 5, 30)).Count(), 4)
        << "an opponent's has stars of its own";
    Roster()->ChangeSkin(Hero(kDravik), 0);
    EXPECT_EQ(Hero(kDravik)->Level, 25);
}

// The star is bought for a form that is not worn. The experience added afterwards writes the worn
// form, and this must not copy either quality over the other.
TEST_F(HeroModel, AStarForAnotherFormLeavesTheWornOneItsOwn) {
    auto hero = Own(kDravik, 25, 5);
    Roster()->BuySkin(hero, 1);
    Roster()->SkinQualityUp(hero, 1);
    Roster()->AddExp(hero, 1, true);
    EXPECT_EQ(Roster()->FindSkinInfo(5136)->Quality, 2);
    EXPECT_EQ(Roster()->FindSkinInfo(kDravik)->Quality, 5);
    ExpectKept(kDravik);
}

TEST_F(HeroModel, ASkinWithStatsOfItsOwnShowsThemAndGoesIntoTheNextBattle) {
    auto plain = Own(Roster()->FindRole(HeroIds::kKestorSkin)->BaseID(), 10, 2);
    const int id = plain->BaseID(), place = plain->skins.IndexOf(HeroIds::kKestorSkin);
    // The hero is put into the fight list before the change. Each change makes another object
    // current, and the list must follow it in both directions, or the next battle would be fought
    // with the old form.
    Roster()->FightRoleList[0] = plain;
    Roster()->BuySkin(plain, place);
    for (int form : {place, 0}) {
        Roster()->ChangeSkin(Hero(id), form);
        EXPECT_FLOAT_EQ(Roster()->OwnStats(*Hero(id)).HP, Stats(id).HP);
        EXPECT_EQ(Roster()->FightRoleList[0], Hero(id));
    }
}

TEST_F(HeroModel, GemsAndRunesGoAlongIntoASkinAndAreKept) {
    auto before = Hero();
    int plain = before->CurrentPower();
    auto gem =
        PowerGemDataManager::Instance()->CreateNewPowerGem(DataManager::Instance()->PowGems.begin()->first);
    gem->Attribute = {{2, 0.5f}, {1, 0.25f}};
    // The gem goes into the slots of form 1 while form 0 is worn, so the power must not move yet.
    // After the change it counts on top of what Stats() holds.
    before->SkinEquipmentDic[1][4] = gem;
    EXPECT_EQ(before->CurrentPower(), plain);

    Roster()->BuySkin(before, 1);
    Roster()->ChangeSkin(before, 1);
    before->Rune[0] = RuneDataManager::Instance()->CreateRune(1001, 1);
    // The rune is set through the old object and seen through the new one, because both forms
    // share the hero's runes. The gems, in contrast, are kept for each form.
    ASSERT_EQ(Hero()->Rune[0], before->Rune[0]);
    Hero()->Rune[0]->TotalExp = 17;
    Hero()->Rune[0]->isLocked = true;
    SaveDatas::Instance()->SaveRole(kLeader, false);
    EXPECT_GT(Hero()->CurrentPower(), CombatPower(Stats()));
    ExpectKept();
    EXPECT_EQ(Hero()->SkinEquipmentDic[1][4]->ToString(), gem->ToString());
    EXPECT_EQ(Hero()->Rune[0]->TotalExp, 17);
    EXPECT_TRUE(Hero()->Rune[0]->isLocked);
    EXPECT_FALSE(Roster()->FindRole(kLeader)->Rune[0]) << "a copy of a row has slots of its own";
}

// A record from elsewhere is bent into range where that is possible and refused where it is not.
// An unknown skin yields no hero. Level -5 becomes 1, quality 8 becomes 6 and skill level 99
// becomes 6. Lists longer than the hero's slots must not write past them.
TEST_F(HeroModel, AnOpponentsRecordMayHoldAnything) {
    RoleSaveData record;
    record.useSkinId = 4711;
    EXPECT_FALSE(Roster()->CreatRoleFromRoleSave(record));
    record.useSkinId = kLeader;
    record.Level = -5;
    record.Quality = 8;
    record.Skills.assign(30, {Hero()->SkillBox[0], 99});
    record.Skills[1].ID = 99999999;
    record.Skills[2].ID = -1;
    record.Equipments.resize(9);
    record.Runes.resize(20);
    record.tiesLevel.resize(7);
    auto hero = Roster()->CreatRoleFromRoleSave(record);
    EXPECT_EQ(hero->Level, 1);
    EXPECT_EQ(hero->Quality, 6);
    EXPECT_EQ(hero->OwnSkills[0]->Level, 6);
    // An unknown id and a negative one both leave their slot empty and do not spoil the skill
    // beside them. The unknown id is logged, and the log is cleared because that entry is expected
    // here.
    EXPECT_FALSE(hero->OwnSkills[1] || hero->OwnSkills[2]);
    EXPECT_GT(hero->CurrentPower(), 0);
    EXPECT_TRUE(Logged("there is no skill 99999999"));
    ClearLog();
}

TEST_F(HeroModel, OnlyARiseOfPowerIsShown) {
    EXPECT_TRUE(ImprovePowerManager::OnShow(nullptr));
    EXPECT_FALSE(ImprovePowerManager::OnShow(Hero()));
    auto reserve = Own(5001);
    // The result is not used. The call comes before the levels are added, so there is a power to
    // measure the rise against.
    reserve->CurrentPower();
    Roster()->LevelUpTo(reserve, 5);
    EXPECT_TRUE(ImprovePowerManager::OnShow(reserve));
    EXPECT_FALSE(ImprovePowerManager::intoBattle);
}

TEST_F(HeroModel, TheTablesLetEveryHeroGrowToTheTop) {
    // Each quality below the top must stop short of the break level, so that breaking through is
    // open to quality 6 alone.
    for (int quality = 1; quality < HeroData::kTopQuality; quality++)
        EXPECT_LT(Roster()->getRoleQualityData(quality)->MaxLevel, HeroData::kBreakLevel);
    EXPECT_EQ(Roster()->getRoleQualityData(6)->MaxLevel, HeroData::kBreakLevel);
    for (int level = HeroData::kBreakLevel; level < HeroData::kTopLevel; level++) {
        auto step = Roster()->GetBreakData(level);
        // The chances of a step must fill 100 exactly, and each needs its own amount of
        // experience, since the two lists are read side by side.
        EXPECT_EQ(std::accumulate(step->Pro.begin(), step->Pro.end(), 0), 100);
        EXPECT_EQ(step->AddExp.Count(), step->Pro.Count());
    }
    for (auto& form : Roster()->SkinList) {
        // Bosses are made for every form at a high quality and level 70, so that all five active
        // skills and the passive one are unlocked and a gap in any row shows up.
        auto boss = Roster()->getBossData(form->RoleID, 9, 70);
        EXPECT_EQ(Roster()->getInitiativeSkill(boss).Count(), 5) << form->RoleID;
        EXPECT_EQ(boss->OwnSkills[HeroData::kPassiveSlot]->SkillType, SkillData::kPassiveType)
            << form->RoleID;
        EXPECT_TRUE(Roster()->getDebrisOfRole(form)) << form->RoleID;
        for (int partner : TiesDataManager::Instance()->GetTiesInfo(form->BaseID())->TiesID) {
            // A tie with oneself would feed a hero's own stats back into him, so no partner may be
            // the hero. Nor may a partner be on the list of heroes that cannot be swapped.
            EXPECT_NE(partner, form->BaseID());
            EXPECT_FALSE(UIGameManager::canntSwap.Contains(partner));
        }
    }
}

}  // namespace
