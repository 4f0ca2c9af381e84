// The store, the named values, the profile with its stars, stamina, currencies and the tutorial record.
#include "SaveTest.h"
#include "engine/platform/Device.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/ReNamePanelManager.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "net/ServerSaveManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/rows/MapData.h"

namespace {

using S = SaveDataManager;
using M = MPlayerPrefs;

// ---- The store

TEST_F(SaveTest, ValuesGoToThreePlacesAndComeFromOne) {
    // S::SaveData and SaveDataInCache feed SendDataCache, gameArchiveDic and the device's store.
    // While isUserLoad is false, GetGameArchiveDic answers from the store, so "theirs", put only
    // into the dictionary, stays unseen behind "b".
    S::SaveData("9", "a");
    EXPECT_EQ(ServerSaveManager::SendDataCache["9"], "a");
    // With isSend set, a save passes SendDataCache by: it keeps "a", while the dictionary and the
    // store already have "b".
    ServerSaveManager::isSend = true;
    S::SaveDataInCache("9", "b");
    EXPECT_EQ(ServerSaveManager::SendDataCache["9"], "a");
    EXPECT_EQ(S::gameArchiveDic["9"], "b");
    EXPECT_EQ(S::GetGameArchiveDic("9"), "b");
    Store("10", "mine");
    S::SetGameArchiveDic("9", "theirs");
    EXPECT_EQ(S::GetGameArchiveDic("9"), "b");
    // From here the dictionary answers. Key 10 was put only into the store, so its default comes
    // back. DeleteKey clears the store but not the dictionary, which is why "theirs" outlives it.
    PlayerLoad::isUserLoad = true;
    EXPECT_EQ(S::GetGameArchiveDic("9"), "theirs");
    EXPECT_EQ(S::GetGameArchiveDic("10", "none"), "none");
    S::DeleteKey("9");
    EXPECT_EQ(Stored("9"), "nothing");
    EXPECT_EQ(S::GetGameArchiveDic("9"), "theirs");
    // Enum members give their key as decimal text. Values are found only under these texts, so a
    // number that shifts would cut existing saves off from their data.
    EXPECT_EQ(SaveKey::GetEnumIntValue(SAVE_KEY_ENUM::Basics), "10000");
    EXPECT_EQ(SaveKey::GetEnumIntValue(SAVE_KEY_ENUM::Hero40), "5040");
    EXPECT_EQ(SaveKey::GetEnumIntValue(SAVE_KEY_ENUM::Spare7), SaveKey::RECORD_MISSION_STATE);
}

TEST_F(SaveTest, ValuesOfOldVersions) {
    EXPECT_EQ(S::ReadData<int>("none", 7), 7);
    // A plain preference is moved by the first read: the 12 leaves Preferences, HasKey still finds
    // it, and the second read takes it from its new place.
    Preferences::SetInt("count", 12);
    EXPECT_EQ(S::ReadData<int>("count"), 12);
    EXPECT_FALSE(Preferences::Has("count"));
    EXPECT_TRUE(S::HasKey("count"));
    EXPECT_EQ(S::ReadData<int>("count"), 12);
    S::DeleteKey("count");
    EXPECT_FALSE(S::HasKey("count"));

    // The default is the opposite of the wanted flag, so a text that wasn't understood can't pass
    // by luck. Upper and lower case make no difference.
    for (auto [text, flag] : {std::pair{"True", true}, {"FALSE", false}, {"true", true}}) {
        Store("flag", text);
        EXPECT_EQ(S::ReadData<bool>("flag", !flag), flag) << text;
    }
    StoreOld("list", "[1,-2,3]");
    EXPECT_EQ(S::ReadData<std::vector<int>>("list"), (std::vector<int>{1, -2, 3}));
    StoreOld("map", R"({"x":true,"y":false})");
    EXPECT_EQ((S::ReadData<std::map<std::string, bool>>("map")),
              (std::map<std::string, bool>{{"x", true}, {"y", false}}));

    // What can't be read counts as absent and stays.
    Store("text", "no cipher");
    // This one can be deciphered and is sound JSON, but an object where a list is asked for. It
    // counts as damaged just like a text without a cipher.
    StoreOld("shape", R"({"x":1})");
    Store("maybe", "perhaps");
    bool damaged = false;
    EXPECT_EQ(S::ReadData<std::vector<int>>("text", {9}, &damaged), std::vector<int>{9});
    EXPECT_TRUE(damaged);
    EXPECT_EQ(S::ReadData<std::vector<int>>("shape", {9}, &damaged), std::vector<int>{9});
    EXPECT_TRUE(damaged);
    EXPECT_TRUE(S::ReadData<bool>("maybe", true, &damaged));
    EXPECT_TRUE(damaged);
    EXPECT_EQ(Stored("text"), "no cipher");
}

// SeparateMissionState moves a record from key 34 to key 42 by its form: entries parted by commas
// go, and 34 is left empty. A text that begins with a number and a semicolon stays in 34, and no
// key 42 is made for it.
TEST_F(SaveTest, TheAirportHasAKeyOfItsOwn) {
    Store("34", "1_2_0,0_0_0");
    S::SeparateMissionState();
    EXPECT_TRUE(S::HasGameArchiveKey("42"));
    EXPECT_EQ(Stored("42"), "1_2_0,0_0_0");
    EXPECT_EQ(Stored("34"), "");
    // Key 42 exists by now, so a second run must not overwrite it, whatever 34 holds.
    Store("34", "no boss either");
    S::SeparateMissionState();
    EXPECT_EQ(Stored("42"), "1_2_0,0_0_0");

    Restart();
    Preferences::Delete("42");
    Store("34", "5;0_0;0_0;2024/05/06 00:00:00;0");
    S::SeparateMissionState();
    EXPECT_FALSE(S::HasGameArchiveKey("42"));
    EXPECT_EQ(Stored("34").substr(0, 2), "5;");
}

// ---- Named values

TEST_F(SaveTest, NamedValuesAreThreeTables) {
    // Texts lie in table 30, whole numbers in 31 and fractions in 32, each as name=value parted by
    // semicolons. The tables are independent, so "a" can be a number and a text at once.
    EXPECT_EQ(M::get31String(), "");
    M::SetInt("a", 1);
    M::SetInt("b", -2);
    M::SetFloat("f", 0.1f);
    M::SetFloat("big", 1e10f);
    M::SetString("a", "text", false);
    EXPECT_EQ(Stored("31"), "a=1;b=-2");
    EXPECT_EQ(Stored("32"), "f=0.1;big=1E+10");
    EXPECT_EQ(M::get30String(), "a=text");
    Restart();
    EXPECT_EQ(M::GetInt("b"), -2);
    EXPECT_EQ(M::GetFloat("big"), 1e10f);
    // One call removes a name from one table only. The first takes the text "a" and leaves the
    // number 1; the second takes the number, after which the default 5 shows.
    M::DeleteKey("a");
    EXPECT_EQ(M::GetInt("a"), 1);
    M::DeleteKey("a");
    EXPECT_EQ(M::GetInt("a", 5), 5);
    EXPECT_EQ(Stored("30"), "");
    // The stored table is removed behind the manager's back. Deleting an unknown name still writes
    // table 32 again from memory, so the fractions return.
    Preferences::Delete("32");
    M::DeleteKey("nothing");
    EXPECT_EQ(Stored("32"), "f=0.1;big=1E+10");
}

TEST_F(SaveTest, NamedValuesCannotBreakTheirNeighbours) {
    // Semicolon and equals sign part the entries, so a value loses them: "x;own=1" becomes
    // "xown1". Kept as it is, it would read back as a second entry "own" and replace the player's
    // list. A name that contains either sign is not stored at all.
    M::SetString("own", "5001,5002");
    M::SetString("chat", "x;own=1");
    M::SetString("a=b", "1");
    M::SetInt("c;d", 1);
    EXPECT_EQ(M::GetString("chat"), "xown1");
    EXPECT_FALSE(M::HasKey("a=b") || M::HasKey("c;d"));
    Store("old", "1;own=2");  // an old version wrote it
    EXPECT_EQ(M::GetString("old"), "1own2");
    Restart();
    EXPECT_EQ(M::GetString("own"), "5001,5002");

    // Broken entries cost only themselves. Of two entries with one name the last wins, so a is 4
    // and b is 3, joined to "43". In the number tables "b=x", "d" and "a=y" drop out and their
    // neighbours remain.
    Store("30", "a=1=2;;broken;b=3;a=4");
    Store("31", "a=1;b=x;c=3;d");
    Store("32", "a=y;b=0.5");
    Restart();
    EXPECT_EQ(M::GetString("a") + M::GetString("b"), "43");
    EXPECT_EQ(M::get31String(), "a=1;c=3");
    EXPECT_EQ(M::get32String(), "b=0.5");
}

TEST_F(SaveTest, OldNamedValuesMoveWhenTheyAreRead) {
    // HasKey also looks at plain preferences and at what LPlayerUtils saved, but GetString doesn't
    // fetch the latter. DeleteKey leaves the old preference alone, so the next GetInt still finds
    // 3 and moves it into table 31.
    Preferences::SetInt("n", 3);
    LPlayerUtils::Save("sdk", "x");
    EXPECT_TRUE(M::HasKey("n"));
    EXPECT_TRUE(M::HasKey("sdk"));
    EXPECT_EQ(M::GetString("sdk", "default"), "default");
    M::DeleteKey("n");
    EXPECT_EQ(M::GetInt("n"), 3);
    EXPECT_FALSE(Preferences::Has("n"));
    EXPECT_EQ(Stored("31"), "n=3");
}

// ---- Profile and stars

struct Profile : SaveTest {
    PlayerDataManager& Manager() { return *PlayerDataManager::Instance(); }
};

TEST_F(Profile, ANewPlayerIsStoredAtOnce) {
    // The drawn number becomes the name of a player who has none. The first use of the manager
    // already writes the whole profile under key 1, before anything is changed.
    Draws({8123456});
    EXPECT_EQ(Manager().Player.PlayerName, "8123456");
    EXPECT_EQ(Stored("1"), "8123456+name_quillar+0+1+1+1+0+0+0+0");
    Manager().SavePlayerName("Ada");
    Manager().SaveHeadImage("name_x");
    Manager().SaveVipLevel(2, false);
    Manager().SaveTotalPay(30, false);
    EXPECT_EQ(Stored("1"), "Ada+name_x+0+1+1+1+2+30+0+0");
    Restart();
    EXPECT_EQ(Manager().Player.PlayerName, "Ada");
}

TEST_F(Profile, TheTextIsReadFieldByField) {
    struct Case {
        const char *text, *wanted;
        int totalPower;
    };
    // Missing or unreadable fields take their defaults one by one: "x" in the fourth place gives 1
    // and spoils nothing after it. The tenth field is read into totalPower but written as 0, so 8
    // comes in and 0 goes out. Fields beyond the tenth are dropped.
    for (Case c : {Case{"A+i+1+2+3+4+5+6+7", "A+i+1+2+3+4+5+6+7+0", 0},
                   {"A+i+1+2+3+4+5+6+7+8+9", "A+i+1+2+3+4+5+6+7+0", 8},
                   {"A+i+1+x+3+4+5+6+7+y", "A+i+1+1+3+4+5+6+7+0", 0},
                   {"A", "A++0+1+1+1+0+0+0+0", 0}}) {
        PlayerData player = PlayerData::Parse(c.text);
        EXPECT_EQ(player.ToString(), c.wanted) << c.text;
        EXPECT_EQ(player.totalPower, c.totalPower);
        EXPECT_EQ(player.MaxScene, 54);
    }
}

TEST_F(Profile, DamageStaysSmall) {
    // The empty name is replaced by a drawn one of seven characters, and "twelve" costs only its
    // own field, as Level 9 behind it shows.
    Store("1", "+name_x+5+twelve+3+9+0+0+0");
    Store("18", "1_3,2_x,3,4_2");
    Store("19", "1_1");
    EXPECT_EQ(Manager().Player.PlayerName.size(), 7u);
    EXPECT_EQ(Manager().Player.Level, 9);
    EXPECT_EQ(Manager().Player.icon, "name_x");
    // Both results in one number: stage 1 has 3 stars and stage 4 has 2, so 3 * 10 + 2 = 32. The
    // entries "2_x" and "3" between them are skipped.
    EXPECT_EQ(Manager().LevelStars.At("1") * 10 + Manager().LevelStars.At("4"), 32);
    EXPECT_EQ(Manager().LevelStars.At("2"), 0);
    EXPECT_EQ(Manager().EliteLevelStars.At("1"), 1);
}

TEST_F(Profile, TheOldFormIsConvertedOnce) {
    // The old form has a preference for each value. The empty PlayerName still marks a player to
    // be converted, who then gets the drawn name.
    Store("PlayerName", "");
    Preferences::SetInt("CurrentScene", 12);
    Preferences::SetInt("PlayerLevle", 7);
    Preferences::SetInt("saveVipTowerLevel", 3);
    StoreOld("LevelStar", R"({"1":3,"2":0,"3":1})");
    Store("8935y9w55fb4l9ih45np8a84cb", "damaged");
    Draws({8000000});
    // Nothing is converted until the manager is first asked for, so the old values have to be in
    // place before that call.
    EXPECT_EQ(Stored("1"), "nothing");
    Manager();
    EXPECT_EQ(Stored("1"), "8000000+name_quillar+0+12+1+7+3+0+0+0");
    EXPECT_FALSE(Preferences::Has("PlayerName"));
    // Stage 2 with 0 stars counts in memory but is left out of the text, hence three entries here
    // and two under key 18.
    EXPECT_EQ(Manager().LevelStars.Count(), 3);
    EXPECT_EQ(Stored("18"), "1_3,3_1");
    EXPECT_FALSE(S::HasKey("LevelStar"));
    // The old record that couldn't be read keeps its key, and no elite stars are written in its
    // place. The readable one was deleted once converted.
    EXPECT_TRUE(S::HasKey("8935y9w55fb4l9ih45np8a84cb"));
    EXPECT_EQ(Stored("19"), "nothing");
    Restart();
    EXPECT_EQ(Manager().Player.Scene, 12);
}

TEST_F(Profile, StarsKeepTheBestResult) {
    using Mode = TOLLGATE_MODE;
    // A worse result doesn't lower a better one: stage 1 keeps 2 stars after a try with 1. An
    // unknown stage or mode is ignored. Normal and elite stars are apart, so stage 54 has none in
    // the normal list.
    Manager().setLevelStar("1", 2, Mode::Normal);
    Manager().setLevelStar("2", 3, Mode::Normal);
    Manager().setLevelStar("1", 1, Mode::Normal);
    Manager().setLevelStar("54", 1, Mode::Elite);
    Manager().setLevelStar("9999", 3, Mode::Normal);
    Manager().setLevelStar("3", 3, static_cast<Mode>(2));
    EXPECT_EQ(Stored("18"), "1_2,2_3");
    EXPECT_EQ(Stored("19"), "54_1");
    Restart();
    EXPECT_EQ(Manager().LevelStars.At("2"), 3);
    EXPECT_EQ(Manager().LevelStars.At("54"), 0);
}

TEST_F(Profile, LevelsNeedMoreThanTheirExperience) {
    int need = Manager().getLevelUpExp();
    ASSERT_GT(need, 0);
    // Experience equal to the need isn't enough; it has to be above it. With need + 5, the level
    // rises by one and 5 remain.
    Manager().AddExp(need, true);
    EXPECT_FALSE(Manager().IsExpEnough());
    Manager().AddExp(5, false);
    EXPECT_TRUE(Manager().IsExpEnough());
    PlayerData copy = Manager().Player;
    PlayerDataManager::LevelUp(copy);
    // Level 2 and 5 left over make 2 * 100 + 5 = 205. The static LevelUp changes only the player
    // it is given, so the manager's own is still at level 1.
    EXPECT_EQ(copy.Level * 100 + copy.Exp, 205);
    EXPECT_EQ(Manager().Player.Level, 1);
    Manager().LevelUp(true);
    EXPECT_EQ(PlayerData::Parse(Stored("1")).Level, 2);
    for (int level = 1; level < 30; level++) {
        copy.Level = level;
        EXPECT_GT(PlayerDataManager::GetLevelUpExp(copy), 0) << level;
    }
    // Level 30 is the last and needs 0, so IsExpEnough stays true there. Only CanLevelIncreased
    // tells that no further level follows, and a caller has to ask it.
    Manager().Player.Level = 30;
    EXPECT_EQ(Manager().getLevelUpExp(), 0);
    EXPECT_TRUE(Manager().IsExpEnough());
    EXPECT_FALSE(Manager().CanLevelIncreased());
}

TEST_F(Profile, TheFurthestStageOnlyRises) {
    UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
    // 100 is cut to the last stage, 54.
    Manager().setCurrentMaxLevel(100);
    EXPECT_EQ(Manager().Player.Scene, 54);
    // A marker takes the place of the stored profile. It survives only if the next two calls, one
    // with the same stage and one with a lower, write nothing.
    Store("1", "untouched");
    Manager().setCurrentMaxLevel(54);
    Manager().setCurrentMaxLevelInCache(3);
    EXPECT_EQ(Stored("1"), "untouched");
    Manager().setCurrentMaxLevelInCache(3, TOLLGATE_MODE::Elite);
    EXPECT_EQ(Manager().Player.EliteScene, 3);
    EXPECT_EQ(Manager().Player.Scene, 54);
}

TEST_F(Profile, NamesAreCleanedAtTheStart) {
    // Underscores, spaces, hyphens and exclamation marks go, while commas and Chinese letters
    // stay. If nothing is left, a name is drawn instead, here "100". The plus sign parts the
    // fields of the profile, so names share a text with their neighbours.
    for (auto [stored, clean] : {std::pair{"ab_cd", "abcd"},
                                 {"a, b!c", "a,bc"},
                                 {"龙 王", "龙王"},
                                 {"_-_", "100"},
                                 {"Ada", "Ada"}}) {
        Manager().Player.PlayerName = stored;
        Draws({1});
        ReNamePanelManager::CheckName();
        EXPECT_EQ(Manager().Player.PlayerName, clean);
    }
}

// ---- Currencies

struct Purse : SaveTest {
    void SetUp() override {
        SaveTest::SetUp();
        Object::Make("sdk")->Add<LTolvane>();  // hears of every payment
    }
    // Hides the Store(key, text) of the other tests, so the tests of this fixture prepare their
    // values through MPlayerPrefs.
    ItemsManager& Store() { return *ItemsManager::Instances(); }
};

TEST_F(Purse, ANewPlayerHasALittle) {
    // The old diamond count is moved into the joint text "curr", and the other amounts start at
    // their defaults: 1000 gold and 100 energy. The order is diamonds, gold, energy and a fourth
    // amount.
    Preferences::SetInt("Diamond", 7);
    EXPECT_EQ(Store().GetItems(Items::Diamond), 7);
    EXPECT_EQ(M::GetString("curr"), "7_1000_100_0");
    EXPECT_FALSE(Preferences::Has("Diamond"));
}

TEST_F(Purse, PaymentsAreAllOrNothing) {
    // The unreadable gold falls back to 1000 and the missing fourth amount to 0, while the energy
    // of 3 behind the damage is kept.
    M::SetString("curr", "100_x_3");
    M::SetString("ds63a5g354co", "1_20_3_4");
    M::SetInt("tcd", 5);
    int paid = 0, refused = 0;
    EXPECT_EQ(Store().GetItems(Items::Gold), 1000);
    EXPECT_EQ(Store().GetItems(Items::Energy), 3);
    // The sign of a price doesn't matter: -30 costs 30 and leaves 70. A price of 71 is then
    // refused as a whole, and only the second callback runs.
    EXPECT_TRUE(Store().UseItem(Items::Diamond, -30, [&] { paid++; }, {}, true));
    EXPECT_FALSE(Store().UseItem(Items::Diamond, 71, [&] { paid++; }, [&] { refused++; }, true));
    EXPECT_EQ(Store().GetItems(Items::Diamond), 70);
    EXPECT_EQ(std::pair(paid, refused), std::pair(1, 1));
    // Only the payment that went through is counted: the second number rises from 20 to 50 and
    // today's diamonds from 5 to 35.
    EXPECT_EQ(M::GetString("ds63a5g354co"), "1_50_3_4");
    EXPECT_EQ(ItemsManager::GetTodayConsumeDiamond(), 35);
    ItemsManager::ClearData();
    EXPECT_EQ(M::GetInt("tcd", -1), 0);
    // The sum with the 1000 already there would overflow an int, so it stops at the largest one.
    // Downwards there is no stop at zero: 3 - 10 gives -7.
    EXPECT_EQ(Store().AddItems(Items::Gold, 2147483647), 2147483647);
    EXPECT_EQ(Store().AddItems(Items::Energy, -10), -7);
    EXPECT_EQ(Store().SetItems(Items::Energy, 80), 80);
    EXPECT_EQ(M::GetString("curr"), "70_2147483647_80_0");
}

// ---- Stamina

struct Stamina : SaveTest {
    void SetUp() override {
        SaveTest::SetUp();
        Assets::ClearFolders();
    }
    /// Closed with so much stamina and so many seconds to the full, opened again later.
    void Reopen(int count, int secondsToFull, int later) {
        // The stored values and the clock have to be ready before a test first calls Energy(),
        // because the time away is credited from them. World::Clear drops the objects of the
        // previous round, so several cases can run in one test.
        M::SetString("curr", "0_0_" + std::to_string(count) + "_0");
        M::SetString("EnergysTime", "2024/05/06 12:00:00");
        M::SetInt("enRT", secondsToFull);
        World::Clear();
        UIGameManager::Instance();
        UIGameManager::AllowTestButton = false;  // developers' clocks start by themselves
        TimeDataManager::isServerTime = false;
        TimeDataManager::SetNowTime(DateTime(2024, 5, 6, 12).AddSeconds(later));
    }
    EnergysManager& Energy() { return *EnergysManager::Instance(); }
    int Count() { return Energy().GetEnergys(); }
};

TEST_F(Stamina, TheTimeAwayIsCredited) {
    struct Case {
        int count, toFull, later, wanted, countdown;
    };
    // One point takes 300 seconds. With 98 points and 420 seconds to the full, the next is due in
    // 120 and the last 300 later. After 250 seconds 170 are left, which is one point short: 99.
    // After 100 seconds 320 are left, two points short, so the count stays at 98 with 20 to go.
    for (Case c : {Case{98, 420, 250, 99, 170},
                   {98, 420, 400, 99, 200},
                   {98, 420, 420, 100, 0},
                   {98, 420, 90000, 100, 0},
                   {98, 420, 100, 98, 20},
                   {100, 0, 5000, 100, 0},
                   {250, 420, 5000, 250, 0},      // gifts have filled it meanwhile
                   {99, 3000, 2900, 100, 100},    // nearly so: no more than fits
                   {50, 15000, -3600, 50, 300}})  // the clock was set back
    {
        Reopen(c.count, c.toFull, c.later);
        EXPECT_EQ(Count(), c.wanted) << c.count << " after " << c.later;
        EXPECT_EQ(Energy().ShowTime, static_cast<float>(c.countdown)) << c.count << " after " << c.later;
        // The stored time moves on to the present in each case, even when the clock was set back,
        // so the same absence can't be credited twice.
        EXPECT_EQ(M::GetString("EnergysTime"), DateTimeText(DateTime(2024, 5, 6, 12).AddSeconds(c.later)));
    }
}

TEST_F(Stamina, APointComesEveryFiveMinutes) {
    Reopen(98, 420, 0);
    EXPECT_EQ(Energy().ShowTime, 120);
    // The countdown goes on although time is stopped until this object leaves scope.
    const Time::Hold still = Time::Stop();
    // 119 seconds leave one of the 120, and two more bring the point. enRT then holds 300, the
    // time to the full for the one point still missing.
    World::Frames(119, 1);
    EXPECT_EQ(Count(), 98);
    World::Frames(2, 1);
    EXPECT_EQ(Count(), 99);
    EXPECT_EQ(M::GetInt("enRT"), 300);
    World::Frames(301, 1);
    EXPECT_EQ(Count(), 100);
    World::Frames(1000, 1);
    EXPECT_EQ(Count(), 100);
    // Gifts may go above 100, where the countdown has nothing to do and enRT is 0.
    Energy().AddEnergys(30, -1);
    EXPECT_EQ(Count(), 130);
    EXPECT_EQ(M::GetInt("enRT"), 0);
}

TEST_F(Stamina, SpendingStartsTheCountdown) {
    Reopen(100, 0, 0);
    std::string heard;
    auto spend = [&](int count) {
        Energy().UseEnergys(count, [&] { heard += "y"; }, [&] { heard += "n"; }, true);
    };
    // 200 is more than there is, so the refusal is heard and nothing is taken. Spending 10 starts
    // a countdown of 300, and enRT becomes 10 * 300 = 3000.
    spend(200);
    spend(10);
    EXPECT_EQ(heard, "ny");
    EXPECT_EQ(Energy().ShowTime, 300);
    EXPECT_EQ(M::GetInt("enRT"), 3000);
    World::Frames(180, 1);
    float left = Energy().ShowTime;
    // A countdown that already runs isn't begun anew by further spending, or each use would push
    // the next point away.
    spend(5);
    EXPECT_EQ(Energy().ShowTime, left);
    EXPECT_EQ(Count(), 85);
}

TEST_F(Stamina, PausesCountToo) {
    Reopen(90, 3000, 0);
    auto pause = [](double seconds) {
        World::ReportPause(true);
        World::PassRealTime(seconds);
        World::ReportPause(false);
    };
    Frames();
    pause(1);
    Energy().ShowTime = 100;
    // Of the 650 seconds, 100 finish the current point and 300 bring another, which makes 92. The
    // last 250 leave 50 of the next 300.
    pause(650);
    EXPECT_EQ(Count(), 92);
    EXPECT_NEAR(Energy().ShowTime, 50, 0.01);
    Frames();  // accounted for already
    EXPECT_NEAR(Energy().ShowTime, 50, 0.01);
    // 50 seconds bring point 93 and the other 30 leave 270.
    pause(80);
    EXPECT_EQ(Count(), 93);
    EXPECT_NEAR(Energy().ShowTime, 270, 0.1);
    pause(1e6);
    EXPECT_EQ(Count(), 100);
}

// ---- Tutorials

struct Tutorials : SaveTest {
    using P = MainPanelManager;
    // The tutorial record is reached through static calls, so ResetData follows the restart to
    // have it read from the store again.
    void Again() {
        Restart();
        P::ResetData();
    }
};

TEST_F(Tutorials, OneRecordHoldsThemAll) {
    // Asking for FirstCG enters it with 0, while asking whether TeamTeach is complete enters
    // nothing. Entries keep the order in which they came.
    EXPECT_EQ(P::GetTutorial("FirstCG"), 0);
    EXPECT_FALSE(P::IsCompleteTutorial("TeamTeach"));
    P::SetTutorial("teach22", 1);
    EXPECT_EQ(Stored("7"), "FirstCG_0,teach22_1");
    Store("7", "FirstCG_2,broken,x_y,teach22_1");
    Again();
    EXPECT_EQ(P::GetTutorial("FirstCG") * 10 + P::GetTutorial("teach22"), 21);
}

TEST_F(Tutorials, OldValuesMoveIn) {
    // For TeamTeach the mere presence of the old preference means completed, even with the value
    // 0. It moves into the record as 1, whereas Teach12 keeps its 3.
    Preferences::SetInt("Teach12", 3);
    Preferences::SetInt("TeamTeach", 0);
    EXPECT_EQ(P::GetTutorial("Teach12"), 3);
    EXPECT_TRUE(P::IsCompleteTutorial("TeamTeach"));
    EXPECT_FALSE(Preferences::Has("Teach12") || Preferences::Has("TeamTeach"));
    Again();
    EXPECT_EQ(P::GetTutorial("Teach12"), 3);
    EXPECT_TRUE(P::IsCompleteTutorial("TeamTeach"));
    // Adds the remaining names with 0 and leaves the entries already there as they are, at the
    // front.
    P::ReadTeachOldData();
    EXPECT_EQ(Stored("7"),
              "Teach12_3,TeamTeach_1,FirstCG_0,teach22_0,Teach18_0,Teach20_0,Teach11_0,autoGet_0");
}

}  // namespace
