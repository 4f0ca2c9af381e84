// The heroes' records, the roster that is made of them, and the skins.
#include "SaveTest.h"
#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "save/base/RoleSaveData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "support/Folders.h"

namespace {

using Role = std::shared_ptr<HeroData>;

// Takes heroes from stored text to the roster and back: a test puts texts under storage keys, the
// first call of Roster() makes the manager that reads them, and the checks look at heroes or at
// the text written afterwards. Texts therefore have to be stored before the roster is first asked
// for; later ones count after Restart() or RestartWithout(). Hero() and Owned() go through
// Roster() and so trigger the reading too. A hero fetched before a restart lives on through its
// shared pointer and serves as the expected value, though it is no longer in the roster.
struct Heroes : SaveTest {
    // The frames run on each call, not just when the manager is made, so every Hero() or Owned()
    // in a check also moves the game on.
    Ref<RoleDataManager> Roster() {
        Ref<RoleDataManager> roster = RoleDataManager::Instance();
        Frames();
        return roster;
    }
    Role Hero(int id) { return Roster()->FindRoleInRolelist(id); }
    // Counts by the flag, because the roster lists heroes that are not owned as well: a new player
    // has 60 entries or more and owns none.
    size_t Owned() {
        auto& list = Roster()->RoleList;
        return static_cast<size_t>(
            std::count_if(list.begin(), list.end(), [](auto& hero) { return hero->isOwn; }));
    }
    // The hero passed in merely tells which record is meant; what gets written is the roster's own
    // hero of that ID.
    static void Save(const Role& hero) { SaveDatas::Instance()->SaveRole(hero, true, true); }
};

// An empty slot has the ID -1 and keeps its colon although no attributes follow. Slots are joined
// by commas, so kEmpty4 is four of them.
const std::string kEmpty = "-1_0_0_0_0_0:", kEmpty4 = kEmpty + "," + kEmpty + "," + kEmpty + "," + kEmpty;
// Eight parts split by ';': the head, four equipment slots, eight rune slots, the zecter, ten
// skills as ID_Level, three ties levels, the cards and an empty last part. The head starts with
// ID, Level, Quality and Exp; its last four fields are isOwn, isNew, the worn form and the skin
// level.
const std::string k5006 = "5006_14_1_4502_0_1_0_5006_0;" + kEmpty4 + ";" + kEmpty4 + "," + kEmpty4 + ";" +
                          kEmpty + ";50060_1,50061_1,-1_0,-1_0,-1_0,-1_0,-1_0,-1_0,-1_0,-1_0;0_0_0;;";

// Parsing takes more than one spelling but ToString() writes a single one, so today's text comes
// back letter for letter while an older one is rewritten.
TEST_F(Heroes, TheRecordHasItsFixedText) {
    RoleSaveData role = RoleSaveData::Parse(k5006);
    EXPECT_EQ(role.ID, 5006);
    EXPECT_EQ(role.Level, 14);
    EXPECT_EQ(role.Exp, 4502);
    EXPECT_TRUE(role.isOwn && !role.isNew);
    EXPECT_EQ(role.Skills.at(1).ID, 50061);
    EXPECT_EQ(role.ToString(), k5006);

    // An older record: the head has eight fields, so the skin level is missing and becomes 1, the
    // flags are words, and empty parts stand for the zecter and the ties levels. Written again,
    // they turn into 1 and 0, an empty slot and 0_0_0.
    role = RoleSaveData::Parse("5001_1_1_0_0_True_false_5001;;;;;;3005_0_3_0_0_0:12_0.5=15_3");
    EXPECT_EQ(role.SkinLevel, 1);
    EXPECT_TRUE(role.isOwn && !role.isNew);
    EXPECT_EQ(role.tiesLevel, (std::vector<int>{0, 0, 0}));
    ASSERT_EQ(role.Cards.size(), 1u) << "seven parts hold cards, the eight that are written today do not";
    EXPECT_EQ(role.ToString(), "5001_1_1_0_0_1_0_5001_1;;;" + kEmpty + ";;0_0_0;3005_0_3_0_0_0:12_0.5=15_3;");
    // The closing ';' makes an eighth part, so the same card text in the seventh place is passed
    // over at the next reading.
    EXPECT_TRUE(RoleSaveData::Parse(role.ToString()).Cards.empty());

    // Each text breaks one rule, among them a head of seven fields, four parts instead of seven, a
    // flag of 2, an equipment that is nothing but an ID, a skill without a level, and ties levels
    // that are not numbers.
    for (const char* bad : {"", "x", "5001_1_1_0_0_1_0;;;;;;", "5001_1_1_0_0_1_0_5001_0;;;",
                            "5001_1_1_0_0_2_0_5001_0;;;;;;", "5001_1_1_0_0_1_0_5001_0;6001;;;;;",
                            "5001_1_1_0_0_1_0_5001_0;;;;7;;", "5001_1_1_0_0_1_0_5001_0;;;;;a_b;"})
        EXPECT_THROW(RoleSaveData::Parse(bad), FormatError) << bad;
}

TEST_F(Heroes, ANewPlayerHasNone) {
    auto roster = Roster();
    EXPECT_GE(roster->RoleList.size(), 60u);
    EXPECT_EQ(Owned(), 0u);
    EXPECT_EQ(roster->RoleList[0]->RoleID, 5001);
    EXPECT_EQ(roster->SkinList.Count(), DataManager::Roles.Count()) << "each form";
    EXPECT_TRUE(roster->FindSkin(5060)->isOwn);
    EXPECT_FALSE(roster->FindSkin(5101)->isOwn);
    // Making the roster already writes: 37 gets its levels and 38 an empty text, while 20 stays
    // unwritten. Stored() tells the last two apart by answering "nothing" for a missing key.
    EXPECT_EQ(Stored("37").substr(0, 14), "5001_0;5002_0;");
    EXPECT_EQ(Stored("38"), "");
    EXPECT_EQ(Stored("20"), "nothing");
    EXPECT_TRUE(roster->getHeadIconList().empty());
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(Heroes, AHeroComesBackWithAllItWears) {
    // Has to be stored before the first Hero(), since that call makes the managers.
    Store("21", "3001_0_0_2_0_0:1_4=4_3=2_3");
    Role hero = Hero(5006);
    hero->isOwn = hero->IsNewRole = true;
    hero->Level = 61;
    hero->RoleExp = 7;
    hero->breakExp = 8;
    hero->tiesLevel = List<int>{1, 0, 10};
    Roster()->setInitialSkills(hero);
    // addSkill() runs once per step, after the hero has the new quality. Slot 2 must be filled by
    // the end of the loop, as its level is set right below.
    while (hero->Quality < 4) {
        hero->Quality++;
        Roster()->addSkill(hero);
    }
    hero->OwnSkills[2]->Level = 5;
    hero->Equipments[1] = EquipmentDataManager::Instance()->CreateEquipment(6020, 9, false, 1);
    hero->Equipments[1]->changeAttributeID = {7};
    hero->Rune[7] = RuneDataManager::Instance()->CreateRune(1004, 3);
    hero->Zecter = ZecterDataManager::Instance()->CreateZecterSpecified(6502, 3, false);
    Save(hero);
    // Saving twice must not list the ID twice: "own" stays "5006" and does not become "5006_5006".
    Save(hero);
    EXPECT_EQ(MPlayerPrefs::GetString("own"), "5006");

    Restart();
    Role back = Hero(5006);
    // Shows that the restart made new objects; otherwise the checks below would compare the hero
    // with itself.
    ASSERT_NE(back, hero);
    EXPECT_TRUE(back->isOwn && back->IsNewRole);
    EXPECT_EQ(Owned(), 1u);
    EXPECT_GE(Roster()->RoleList.size(), 60u);
    EXPECT_EQ(Roster()->RoleList[0], back) << "owned heroes come first";
    EXPECT_EQ(std::tuple(back->Level, back->Quality, back->RoleExp, back->breakExp), std::tuple(61, 4, 7, 8));
    EXPECT_EQ(back->tiesLevel, hero->tiesLevel);
    // From level 61 the second exponent holds for the whole curve.
    const FightAttribute stats = Roster()->OwnStats(*back);
    // Level 61 is 60 steps above the first, and 1.6 is the factor at quality 4, which gives about
    // 340,600.
    EXPECT_NEAR(stats.HP, (15529.8 + 1708.28 * std::pow(60, 1.16)) * 1.6, 0.5);
    EXPECT_NEAR(stats.Attack, (1152.2 + 115.22 * std::pow(60, 1.14)) * 1.6, 0.05);
    // Defence grows in a straight line and has a factor of its own: (32.6 + 156.6) * 1.4 = 264.88.
    EXPECT_NEAR(stats.PhysicsDefense, (32.6 + 2.61 * 60) * 1.4, 0.01);
    for (size_t i = 0; i < 10; i++) {
        // Compares which slots are empty before looking inside, so that the pointers used below
        // are set on both sides.
        ASSERT_EQ(!back->OwnSkills[i], !hero->OwnSkills[i]) << i;
        if (!hero->OwnSkills[i]) continue;
        EXPECT_EQ(back->OwnSkills[i]->ID, hero->OwnSkills[i]->ID);
        EXPECT_EQ(back->OwnSkills[i]->Level, hero->OwnSkills[i]->Level);
    }
    ASSERT_TRUE(!back->Equipments[0] && back->Equipments[1] && !back->Rune[0] && back->Rune[7] &&
                back->Zecter);
    // The test does not set belongTo itself; after reading it has to name the wearer.
    EXPECT_EQ(back->Equipments[1]->belongTo, 5006);
    EXPECT_EQ(back->Equipments[1]->changeAttributeID, (std::vector<int>{7}));
    EXPECT_EQ(back->Rune[7]->Level, 3);
    EXPECT_EQ(back->Zecter->Attribute[2]->Value, hero->Zecter->Attribute[2]->Value);
    // One card was stored under 21 and five slots come back. They cannot stem from the hero's
    // record, since cards in an eight-part record are not read.
    ASSERT_EQ(back->Cards.size(), 5u);
    EXPECT_EQ(back->Cards[0]->id, 3001);
    // Two heroes must not share a card object, or a change to one would show on the other.
    EXPECT_NE(back->Cards[0], Hero(5007)->Cards.empty() ? nullptr : Hero(5007)->Cards[0]);

    Save(back);
    std::string text = Stored("5006");
    // The copy has the same ID but level 1. If either way of saving wrote the object it was
    // handed, the stored level 61 would be lost.
    Role lent = MakeShared<HeroData>(*back);
    lent->Level = 1;
    SaveDatas::Instance()->SaveRoleInCache(lent, true);
    Save(lent);
    EXPECT_EQ(Stored("5006"), text) << "whoever is saved, the record is the roster's own hero";
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(Heroes, TheQuickSaveLeavesOutSkinLevelAndCards) {
    Store("21", "3001_0_0_2_0_0:1_4");
    Store("37", "5102_4");
    Role hero = Hero(5002);
    hero->RoleID = 5102;
    hero->Cards = SaveDatas::Instance()->ReadEquipCardList();
    // Picks the two things that the ways of saving differ in: the ninth field of the head, which
    // is the skin level, and the seventh part, which holds the cards.
    auto ends = [&] {
        auto parts = Split(Stored("5002"), ';');
        return Split(parts.at(0), '_').at(8) + ";" + parts.at(6);
    };
    Save(hero);
    // The 4 is the level of form 5102 from key 37. The card's quality 2 stands in the third field
    // here, whereas under key 21 it is in the fourth.
    EXPECT_EQ(ends().substr(0, 26), "4;3001_0_2_0_0_0:1_4,-1_0_");
    SaveDatas::Instance()->SaveRoleInCache(hero, false);
    EXPECT_EQ(ends(), "0;");
}

TEST_F(Heroes, LevelSixtyHasTheFirstExponentAndQualityEndsAtSix) {
    std::string text = k5006;
    Store("30", "own=5006");
    // Replaces "5006_14_1", so the hero has level 60 and quality 7, and reading brings the quality
    // down to 6.
    Store("5006", text.replace(0, 9, "5006_60_7"));
    Role hero = Hero(5006);
    EXPECT_EQ(hero->Quality, 6);
    EXPECT_NEAR(Roster()->OwnStats(*hero).HP, (15529.8 + 1708.28 * std::pow(59, 1.12)) * 2.3, 0.5);
}

TEST_F(Heroes, ADamagedRecordHarmsNoOther) {
    // The list has a word in it, 5006 twice, and 5002, which has no record.
    Store("30", "own=5001_5006_what_5002_5006_5003_5004");
    Store("5001", "5001_1_1_0_0_1;");
    Store("5006", k5006);
    Store("5003", "5003_9_1_0_0_1_0_6666_0;;;;;;");                        // a form that nobody has
    Store("5004", "5004_9_1_0_0_1_0_5004_0;;;;99999_4,50041_3;0_0_0_0;");  // a skill that does not exist
    // These are 5006 and 5004: 5001 cannot be parsed, 5002 has no record and 5003 wears an unknown
    // form.
    EXPECT_EQ(Owned(), 2u);
    EXPECT_EQ(Hero(5006)->Level, 14);
    EXPECT_EQ(Hero(5004)->Level, 9);
    EXPECT_EQ(Hero(5004)->OwnSkills[0]->ID, Hero(5004)->SkillBox[0]) << "the hero's own skill stays";
    EXPECT_EQ(Hero(5004)->OwnSkills[0]->Level, 4) << "with the levels that were paid for";
    EXPECT_GE(Roster()->RoleList.size(), 60u);
    EXPECT_EQ(Stored("5001"), "5001_1_1_0_0_1;");
    EXPECT_TRUE(Logged("a damaged record of \"5001\""));
    Save(Hero(5010));
    // Saving rewrites the list: the word goes and 5006 stays once, but the IDs whose records could
    // not be used are kept, so their texts remain reachable.
    EXPECT_EQ(MPlayerPrefs::GetString("own"), "5001_5006_5002_5003_5004_5010");
}

TEST_F(Heroes, NothingIsLostWhenATableIsMissing) {
    Store("30", "own=5006");
    Store("5006", k5006);
    Store("20", "5101");
    Store("37", "5101_4");
    Store("38", "5040_9_0_0_2");
    StoreOld("RoleSaving", "[]");
    RestartWithout({"Hero", "Skill"});
    Roster();
    // With no hero table there is nothing sound to write, so these saves must leave the stored
    // texts as they are.
    SaveDatas::Instance()->SaveSkinList();
    SaveDatas::Instance()->SaveSkinLeveList();
    SaveDatas::Instance()->SaveSkinInfo();
    EXPECT_EQ(Stored("20") + " " + Stored("37") + " " + Stored("38"), "5101 5101_4 5040_9_0_0_2");
    RestartWithout({"Skill"});
    Files::Copy(BuildFolder() + "/package/Hero.bin", data + "/package/Hero.bin");
    for (auto& hero : Roster()->RoleList) Save(hero);
    // Skins do not depend on the skill table. Both changes are written at once and added to what
    // was stored, while the heroes' records stay untouched.
    Roster()->BuySkin(5102);
    Roster()->UpgradeSkin(5102, 1);
    EXPECT_TRUE(Stored("20").ends_with("5101_5102"));
    EXPECT_NE(Stored("37").find("5101_4;5102_1"), std::string::npos);
    EXPECT_EQ(Stored("5006"), k5006);
    EXPECT_EQ(Stored("5007"), "nothing");
    EXPECT_EQ(Stored("30"), "own=5006");
    EXPECT_TRUE(Preferences::Has("RoleSaving"));
}

TEST_F(Heroes, OlderHeroesMoveOverOnce) {
    // The skill's "Value" is its level, and the entry with ID -1 keeps the first slot, so 50061
    // lands in the second.
    auto json = [](int id, int level) {
        return R"({"ID":)" + std::to_string(id) + R"(,"Level":)" + std::to_string(level) +
               R"(,"Quality":2,"Exp":5,"breakExp":0,"isOwn":true,"isNew":false,"Equipments":[{"ID":6020,"Level":3,"Attribute":[]}],"Runes":[],)" +
               R"("Zecter":{"ID":-1},"Cards":[],"Skills":[{"ID":-1,"Value":0},{"ID":50061,"Value":2}]})";
    };
    // A number of records, one of them damaged.
    Preferences::SetInt("f2d1h45f2d", 3);
    // A record's key is the key of the number, the record's index and a fixed tail; the number 3
    // therefore covers the indexes 0 to 2.
    StoreOld("f2d1h45f2d0fg56d", json(5006, 20));
    Store("f2d1h45f2d1fg56d", "damaged");
    StoreOld("f2d1h45f2d2fg56d", json(5001, 3));
    EXPECT_EQ(Owned(), 2u);
    EXPECT_EQ(Hero(5006)->Level, 20);
    EXPECT_EQ(Hero(5006)->Equipments[0]->Level, 3);
    EXPECT_EQ(Hero(5006)->OwnSkills[1]->Level, 2);
    EXPECT_EQ(MPlayerPrefs::GetString("own"), "5006_5001");
    EXPECT_TRUE(SaveDataManager::HasKey("f2d1h45f2d")) << "one could not be read";
    Restart();
    EXPECT_EQ(Owned(), 2u);
    // The second start reads the new records and drops the number, while the old records
    // themselves are left in storage.
    EXPECT_FALSE(SaveDataManager::HasKey("f2d1h45f2d"));
    EXPECT_TRUE(Preferences::Has("f2d1h45f2d0fg56d"));

    // One list.
    Preferences::DeleteAll();
    Restart();
    // insert(1, ...) puts the field right behind the opening brace, so one record names a worn
    // form and the other does without.
    StoreOld("RoleSaving",
             "[" + json(5006, 20) + "," + json(5002, 4).insert(1, R"("useSkinId":5102,)") + "]");
    Roster();
    EXPECT_FALSE(Preferences::Has("RoleSaving"));
    Restart();
    // The old list is gone by now, so 5102 has to come from the record written when the heroes
    // moved over.
    EXPECT_EQ(Hero(5002)->RoleID, 5102);
}

TEST_F(Heroes, SkinsAndTheirLevels) {
    // Holds an empty entry and a word, which must not stop the others from being read.
    Store("20", "5101_5002__x");
    Store("37", "5101_4;5101_9;5102;;5103_2");
    auto roster = Roster();
    EXPECT_TRUE(roster->FindSkin(5101)->isOwn && roster->FindSkin(5001)->isOwn &&
                !roster->FindSkin(5102)->isOwn);
    EXPECT_EQ(roster->FindLevelSkin(5101)->SkinLevel, 4) << "the first one counts";
    EXPECT_EQ(roster->FindLevelSkin(5103)->SkinLevel, 2);
    // 5001 and 5002 are owned too but give no icon here.
    EXPECT_EQ(roster->getHeadIconList(), std::vector<std::string>{roster->FindSkin(5101)->RoleIcon});

    struct Case {
        const char *key, *json, *now, *text;
    };
    // In the first case the flag's value does not matter: 5103 moves over although it says false.
    for (const Case& c : {Case{"SkinSaving", R"({"5101":true,"5103":false})", "20", "_5101_5103"},
                          Case{"b2g4r8j9dfwe4", R"({"5101":7})", "37", "5101_7"}}) {
        for (bool damaged : {true, false}) {
            Preferences::DeleteAll();
            Restart();
            damaged ? Store(c.key, "damaged") : StoreOld(c.key, c.json);
            Roster();
            EXPECT_EQ(Preferences::Has(c.key), damaged);
            // As long as the old text cannot be read, the new key must stay unwritten, even 37,
            // which a new player gets filled at once.
            EXPECT_EQ(Stored(c.now) == "nothing", damaged) << c.now;
            EXPECT_EQ(Stored(c.now).find(c.text) == std::string::npos, damaged) << Stored(c.now);
        }
    }
}

TEST_F(Heroes, TheFormsOfDravikKeepTheirOwnProgress) {
    // The second field is the form's level and the fifth its quality, so 5136 has level 9 and
    // quality 3.
    Store("38", "5136_9_1_2_3;x_1_1_1_1;5040_30_0_7_5");
    Store("30", "own=5040");
    Store("5040", "5040_12_2_0_0_1_0_5136_0;;;;287_3,288_1,289_4;0_0_0;;");
    auto roster = Roster();
    std::string ids;
    for (auto& form : roster->SkinInfoLsit)
        ids += std::to_string(form->RoleID) + ":" + std::to_string(form->Level) + " ";
    // Stored forms keep their order, the unreadable one drops out, and the two without a record
    // follow at level 1.
    EXPECT_EQ(ids, "5136:9 5040:30 5137:1 5138:1 ");
    Role hero = Hero(5040);
    // The hero's own record says 2, and the form's 3 wins.
    EXPECT_EQ(hero->Quality, 3) << "that of the worn form";
    EXPECT_EQ(hero->OwnSkills[2]->Level, 4);
    SaveDatas::Instance()->SaveSkinInfo();
    EXPECT_EQ(Stored("38"), "5136_9_1_2_3;5040_30_0_7_5;5137_1_0_0_1;5138_1_0_0_1");

    // Without records the worn form starts from the hero.
    Restart();
    // The worn form 5136 takes level 12 from the hero's record; 5040 is not worn and starts at 1.
    Store("38", "");
    EXPECT_EQ(Roster()->FindSkinInfo(5136)->Level, 12);
    EXPECT_EQ(Roster()->FindSkinInfo(5040)->Level, 1);
}

}  // namespace
