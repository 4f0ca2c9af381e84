// The inventories: their texts, what is made of them, older forms, and damage of every kind.
#include "SaveTest.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "events/rows/Achievement.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/rows/SkillData.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "support/Folders.h"

namespace {

// Puts the inventories through shared checks: a test stores texts, read() makes the owner and with
// it the list, and save() writes the list back for comparison. Since an owner reads when it is
// made, a text stored later counts after Restart(). Other tests set single keys by hand to try
// unknown IDs, odd values and the older keys whose contents move to the numbered ones. Two rules
// run through them: what the tables know is taken from them, and an old save that cannot be read
// stays in storage.
struct Inventory {
    const char* key;
    const char* table;
    const char* text;              ///< two items
    std::function<size_t()> read;  ///< the owner reads its list when it is made; its size
    std::function<void()> save;
};

const std::vector<Inventory>& Inventories() {
    // Made once and kept, so the returned reference stays valid. The sample texts are exactly what
    // saving writes; any change of format has to be made here as well. The row of 21 has five
    // slots, where -1 marks an empty one.
    static const std::vector<Inventory> all{
        {"21", "Card", "-1_0_0_0_0_0:?3001_0_0_2_0_0:1_4=4_3=2_3?-1_0_0_0_0_0:?-1_0_0_0_0_0:?-1_0_0_0_0_0:",
         [] { return CardDataManager::Instance()->CardEquipList.size(); },
         [] { SaveDatas::Instance()->SaveEquipCardList(); }},
        {"22", "Equipments", "6001_0_5_0_0_0:3_0=7_0?6020_0_1_0_0_0:",
         [] { return EquipmentDataManager::Instance()->EquipmentList.size(); },
         [] { SaveDatas::Instance()->SaveEquipmentList(); }},
        {"23", "Rune",
         "1004_0_4_0_250_1:?1008_0_1_0_0_0:", [] { return RuneDataManager::Instance()->RuneList.size(); },
         [] { SaveDatas::Instance()->SaveRuneList(); }},
        {"24", "Zecter", "6501_0_0_3_70_0:1_8=2_5=10_184?6502_0_0_1_0_0:2_4",
         [] { return ZecterDataManager::Instance()->ZecterList.size(); },
         [] { SaveDatas::Instance()->SaveZecterList(); }},
        {"25", "CardAttribute", "3001_0_0_6_0_0:1_4.5=4_3?3002_0_0_1_0_0:3_4=6_3",
         [] { return CardDataManager::Instance()->CardList.size(); },
         [] { SaveDatas::Instance()->SaveCardList(); }},
        {"26", "Items",
         "16_12_0_0_0_0:?18_1_0_0_0_0:", [] { return ItemDataManager::Instance()->PropList.size(); },
         [] { SaveDatas::Instance()->SavePropList(); }},
        {"27", "Items",
         "2001_12_0_0_0_0:?2006_1_0_0_0_0:", [] { return ItemDataManager::Instance()->DebrisList.size(); },
         [] { SaveDatas::Instance()->SaveDebrisList(); }},
        {"28", "Achievement", "2_True_False_False_True_3_0;3_True_True_True_True_0_1",
         [] {
             // The owner is made just for its reading and the size is fixed at 2, so it is the
             // saved text that shows whether this inventory came through.
             AchievementDataManager::Instance();
             return size_t{2};
         },
         [] { SaveDatas::Instance()->SaveAchievementList(true); }},
        {"29", "Gift", "4001_4001", [] { return GiftDataManager::Instance()->GiftList.size(); },
         [] { SaveDatas::Instance()->SaveGiftList(); }},
        {"35", "PowerGem", "15001_1_1_1:1_12.5=9_3;15002_1_2_1:",
         [] { return PowerGemDataManager::Instance()->SkinPowerGemList.size(); },
         [] { SaveDatas::Instance()->SaveSkinPowerGemList(); }},
    };
    return all;
}

TEST_F(SaveTest, EveryInventoryComesBackAsItWas) {
    // Without this entry, a first start writes an empty text under 35, as the test of the power
    // gems shows.
    Store("InitPowerGem", "false");
    // Texts go in before the first read(), because one owner can hold two lists: 21 and 25 belong
    // to the cards, 26 and 27 to the items.
    for (auto& i : Inventories()) Store(i.key, i.text);
    for (auto& i : Inventories()) {
        EXPECT_EQ(i.read(), i.key == std::string("21") ? 5u : 2u) << i.key;
        // Removes the sample, so the text found afterwards must have been written by save().
        Preferences::Delete(i.key);
        i.save();
        EXPECT_EQ(Stored(i.key), i.text);
        // Saving has to fill the archive in memory as well as the device's storage.
        EXPECT_EQ(SaveDataManager::gameArchiveDic[i.key], i.text);
    }
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(SaveTest, NothingIsLostWhenATableIsMissing) {
    Store("InitPowerGem", "false");
    for (auto& i : Inventories()) Store(i.key, i.text);
    StoreOld("EquipmentSaving", "[]");
    RestartWithout({"Card", "CardAttribute", "Equipments", "Rune", "Zecter", "Items", "Achievement", "Gift",
                    "PowerGem"});
    // The lists cannot be made without their tables. If save() wrote them all the same, the
    // player's items would be gone, so the stored text must not change.
    for (auto& i : Inventories()) {
        i.read();
        i.save();
        EXPECT_EQ(Stored(i.key), i.text);
    }
    // The old save may go once its contents have moved over, which damaged tables prevent.
    EXPECT_TRUE(Preferences::Has("EquipmentSaving"));
    // One missing table harms no other inventory.
    RestartWithout({"Rune"});
    Files::SetPackageFolder(BuildFolder() + "/package");
    EXPECT_EQ(EquipmentDataManager::Instance()->EquipmentList.size(), 2u);
}

TEST_F(SaveTest, AReaderDoesNotWaitForTheTables) {
    Store("26", "16_12_0_0_0_0:");
    // Starts the loading, and no frame is run after it. Item 16 can be found just when its table
    // is at hand without waiting for LoadOver.
    DataManager::Instance();
    EXPECT_FALSE(DataManager::LoadOver);
    EXPECT_EQ(ItemDataManager::Instance()->PropList.size(), 1u);
}

TEST_F(SaveTest, ADamagedRecordTakesNoOtherWithIt) {
    Store("InitPowerGem", "false");
    for (const char* damage : {"x", "6001_1", "1_2_3_4_5_6_7_8:9",
                               "99999999999_0_0_0_0_0:", "1_0_0_0_0_maybe:", "\xff\xfe", "1_0_0_0_0_0:x=="})
        for (auto& i : Inventories()) {
            if (i.key == std::string("28")) continue;  // one bad achievement drops them all
            // The damage has to be joined with the inventory's own separator: gifts use '_', power
            // gems ';' and the others '?'.
            char joint = i.key == std::string("29") ? '_' : i.key == std::string("35") ? ';' : '?';
            // Gifts are plain IDs joined by '_', so a text such as "6001_1" would be two numbers
            // there and not one damaged record.
            if (joint == '_' && std::string_view(damage).find('_') != std::string_view::npos) continue;
            Store(i.key, std::string(damage) + joint + i.text + joint + damage);
        }
    Restart();
    for (auto& i : Inventories()) {
        if (i.key == std::string("28")) continue;
        // The slots under 21 keep their places, so two unreadable ones make 5 + 2 = 7. In the
        // other lists they drop out and the two good items remain.
        EXPECT_EQ(i.read(), i.key == std::string("21") ? 7u : 2u) << i.key;
    }
    EXPECT_FALSE(CardDataManager::Instance()->CardEquipList[0]);
    // Index 0 is the damage, 1 the empty first slot of the sample and 2 its card.
    EXPECT_TRUE(CardDataManager::Instance()->CardEquipList[2]) << "a slot that can't be read keeps its place";
    EXPECT_TRUE(Logged("a damaged record of \"22\""));
}

TEST_F(SaveTest, ItemsAreMadeAnewFromTheTables) {
    Store("22", "6001_0_5_0_0_0:3_0=7_0");
    Store("24", "6501_0_0_3_70_0:1_8=2_99=10_184?6501_0_0_1_0_0:1_4=3_1=10_180=77_2");
    Store("25", "3001_0_0_6_0_0:1_4.5=99_3=4_1=1_1=1_1=1_1=1_1=1_1?3001_0_0_5_0_0:?3001_0_0_9_0_0:");
    auto equ = EquipmentDataManager::Instance()->EquipmentList.at(0);
    // Row 6001: attack 280 + 33.6 a level; 480 and 5400 by the attributes gained.
    EXPECT_FLOAT_EQ(equ->Attack, 280 + 4 * 33.6f + 480);
    EXPECT_FLOAT_EQ(equ->HP, 5400);
    EXPECT_EQ(equ->changeAttributeID, (std::vector<int>{3, 7}));

    auto& zecters = ZecterDataManager::Instance()->ZecterList;
    ASSERT_EQ(zecters.size(), 2u);
    EXPECT_EQ(zecters[0]->Quality, 3);
    // The text says 8 as well; it is the next attribute, saved as 99, that shows where the values
    // come from.
    EXPECT_FLOAT_EQ(zecters[0]->Attribute.at(0)->Value, 4 + 2 * 2);
    EXPECT_FLOAT_EQ(zecters[0]->Attribute.at(1)->Value, 5) << "the table's value, not the saved one";
    EXPECT_FLOAT_EQ(zecters[0]->Attribute.at(2)->Value, 184);
    EXPECT_EQ(zecters[1]->Attribute.size(), 4u) << "more than its quality gives";

    auto& cards = CardDataManager::Instance()->CardList;
    ASSERT_EQ(cards.size(), 3u);
    // The text has eight attributes. The first six are taken, 99 is among them and unknown, and
    // five remain; the limit is applied before the unknown ones are dropped.
    EXPECT_EQ(cards[0]->Attribute.size(), 5u) << "six at most, and the unknown one is left out";
    EXPECT_FLOAT_EQ(cards[0]->Attribute[0]->Value, 4.5f);
    // Quality 6 brings the card's skill, while the card of quality 5 below has none.
    ASSERT_TRUE(cards[0]->cardSkill);
    EXPECT_EQ(cards[0]->cardSkill->ID, cards[0]->Skill);
    EXPECT_FALSE(cards[1]->cardSkill);
    // Saved as 9 and held at the highest quality.
    EXPECT_EQ(cards[2]->Quality, 6);
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(SaveTest, WhatTheTablesLackIsLeftOut) {
    Store("26", "16_3_0_0_0_0:?999_5_0_0_0_0:");
    // An empty entry and the unknown 4999 drop out, which leaves 4001 and 4003.
    Store("29", "4001__4999_4003");
    Store("22", "0_0_1_0_0_0:?-1_0_0_0_0_0:?6499_0_1_0_0_0:");
    EXPECT_EQ(ItemDataManager::Instance()->PropList.size(), 1u);
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.size(), 2u);
    // None of the three IDs is in the table. As the table itself can be read, the empty list is a
    // true result and is written, unlike when a table is missing.
    SaveDatas::Instance()->SaveEquipmentList();
    EXPECT_EQ(Stored("22"), "");
}

TEST_F(SaveTest, OlderSavesMoveOverOnce) {
    // The second item has just two fields; those it lacks count as 0 and its attributes as none,
    // giving "6020_0_1_0_0_0:".
    const char* items =
        R"([{"ID":6001,"Num":0,"Level":5,"Quality":0,"exp":0,"BoolValue":false,"Attribute":[{"ID":3,"Value":0}]},{"ID":6020,"Level":1}])";
    struct Case {
        const char *oldKey, *json, *key, *text;
    };
    // Under one old key a list may hold short texts, with "bD" for the fields and "aS" for the
    // attributes, or whole objects; both forms have to be understood. One damaged entry in a
    // readable list is left out and the rest moves over, so that the old key can go.
    const Case cases[] = {
        {"EquipmentSaving", items, "22", "6001_0_5_0_0_0:3_0?6020_0_1_0_0_0:"},
        {"njsjksadf3da234", R"([{"bD":"6001_5","aS":"3;7"},{"bD":"6020_1","aS":""}])", "22",
         "6001_0_5_0_0_0:3_0=7_0?6020_0_1_0_0_0:"},
        {"njsjksadf3da234", R"([{"bD":"damaged"},{"bD":"6020_1","aS":""}])", "22", "6020_0_1_0_0_0:"},
        {"njsjksadf3da234", items, "22", "6001_0_5_0_0_0:3_0?6020_0_1_0_0_0:"},
        {"sdfs2f7189njysjh", R"([{"bD":"1004_4_True"},{"bD":"1004_4_False_250"}])", "23",
         "1004_0_4_0_0_1:?1004_0_4_0_250_0:"},
        {"dfs5a4fa1f2ds1a", R"([{"bD":"6501_3_70","aS":"1_8;2_5;10_184"}])", "24",
         "6501_0_0_3_70_0:1_8=2_5=10_184"},
        {"fas8f23af1a", R"([{"bD":"3001_0_0_2_0_False","aS":"1_4.5;4_3"}])", "25",
         "3001_0_0_2_0_0:1_4.5=4_3"},
        {"fas8f23af1a", R"([{"ID":3001,"Quality":2,"Attribute":[{"ID":1,"Value":4.5}]}])", "25",
         "3001_0_0_2_0_0:1_4.5"},
        {"23ds5f6a121f", R"([{"ID":-1},{"ID":3001,"Quality":1,"Attribute":[]}])", "21",
         "-1_0_0_0_0_0:?3001_0_0_1_0_0:"},
        {"PropSaving", R"([{"ID":16,"Num":12}])", "26", "16_12_0_0_0_0:"},
        {"adg4afsdg3541a5", R"([{"ID":2001,"Num":12}])", "27", "2001_12_0_0_0_0:"},
        {"9a45ef121fa", "[4001,4001]", "29", "4001_4001"},
        {"AchievementSaving", "2_True_False_False_True_3_0", "28", "2_True_False_False_True_3_0"},
        {"AchievementSaving",
         R"({"2":{"ID":2,"isReached":true,"isAwardGet":false,"isTeachFinish":false,"isShow":true,"passedTimes":3,"intensifyTimes":0}})",
         "28", "2_True_False_False_True_3_0"},
    };
    for (const Case& c : cases) {
        // Must clear storage each time: a numbered key left by the case before would win over the
        // old one.
        Preferences::DeleteAll();
        Restart();
        StoreOld(c.oldKey, c.json);
        // Reads just the inventory concerned and does not call save(), so the new text has to be
        // written by the reading itself.
        for (auto& i : Inventories())
            if (i.key == std::string(c.key)) i.read();
        EXPECT_EQ(Stored(c.key), c.text) << c.oldKey << " " << c.json;
        EXPECT_FALSE(Preferences::Has(c.oldKey)) << c.oldKey;
    }
}

TEST_F(SaveTest, AnOldSaveThatCannotBeReadStays) {
    const char* keys[] = {"EquipCardSaving",  "23ds5f6a121f",     "EquipmentSaving", "njsjksadf3da234",
                          "RuneSaving",       "sdfs2f7189njysjh", "ZecterSaving",    "dfs5a4fa1f2ds1a",
                          "CardSaving",       "fas8f23af1a",      "PropSaving",      "f8ds7a5af1a2d",
                          "DebrisSaving",     "adg4afsdg3541a5",  "GiftSaving",      "9a45ef121fa",
                          "AchievementSaving"};
    // The first two fail before there is any JSON. The others are encrypted properly, and one has
    // the wrong shape while the other breaks off.
    for (const char* damage : {"no Base64!", "AAAAAAAAAAA=", "{\"a\":1}", "[1,"}) {
        Preferences::DeleteAll();
        Restart();
        for (const char* key : keys)
            if (damage[0] == '{' || damage[0] == '[')
                StoreOld(key, damage);
            else
                Store(key, damage);
        for (auto& i : Inventories()) {
            // Power gems have no old key in the list above, and a first start writes their empty
            // text anyway.
            if (i.key == std::string("35")) continue;
            i.read();
            // Not even an empty list may be written: a numbered key wins from then on, and the old
            // save would be deleted unread.
            EXPECT_EQ(Stored(i.key), "nothing") << i.key << damage;
        }
        for (const char* key : keys) EXPECT_TRUE(Preferences::Has(key)) << key << damage;
    }
    // A newer form that can be read counts, and goes; the damaged one stays.
    Restart();
    // The last round's texts are still stored, so a damaged "GiftSaving" lies beside this readable
    // one.
    StoreOld("9a45ef121fa", "[4001]");
    GiftDataManager::Instance();
    EXPECT_EQ(Stored("29"), "4001");
    EXPECT_TRUE(Preferences::Has("GiftSaving"));
    EXPECT_FALSE(Preferences::Has("9a45ef121fa"));
}

TEST_F(SaveTest, TheNumberedKeyWinsOverOlderOnes) {
    Store("22", "6001_0_5_0_0_0:");
    // Neither text is encrypted, so any attempt to read them would fail; they are to be deleted
    // without that.
    Store("EquipmentSaving", "never read");
    Store("njsjksadf3da234", "never read");
    EXPECT_EQ(EquipmentDataManager::Instance()->EquipmentList.size(), 1u);
    EXPECT_EQ(Stored("22"), "6001_0_5_0_0_0:");
    EXPECT_FALSE(Preferences::Has("EquipmentSaving") || Preferences::Has("njsjksadf3da234"));
}

TEST_F(SaveTest, AchievementsStandOrFallTogether) {
    // The second record lacks four fields. The first is complete and is dropped with it all the
    // same.
    Store("28", "2_True_False_False_True_3_0;3_True_True");
    AchievementDataManager::Instance();
    auto& rows = AchievementDataManager::Instance()->getAchievementList();
    EXPECT_TRUE(std::none_of(rows.begin(), rows.end(), [](auto& row) { return row->isReached; }));
    Restart();
    // Flags may be words in any case or digits. They stand for isReached, isAwardGet,
    // isTeachFinish and isShow, followed by passedTimes and intensifyTimes.
    Store("28", "2_true_FALSE_0_1_3_0");
    auto row =
        DataManager::FindRow(AchievementDataManager::Instance()->getAchievementList(), &Achievement::ID, 2);
    EXPECT_TRUE(row->isReached && row->isShow && !row->isAwardGet && row->passedTimes == 3);
}

TEST_F(SaveTest, PowerGemsStartEmptyAndAreReadFromTheDeviceFirst) {
    EXPECT_TRUE(PowerGemDataManager::Instance()->SkinPowerGemList.empty());
    EXPECT_EQ(Stored("35"), "");
    Restart();
    Store("35", "15001_9_9_9:1_2");
    // Restart() has emptied the archive in memory, so with a user logged in the gem can only come
    // from the device's own storage.
    PlayerLoad::isUserLoad = true;
    auto& gems = PowerGemDataManager::Instance()->SkinPowerGemList;
    ASSERT_EQ(gems.size(), 1u);
    EXPECT_EQ(gems[0]->ToString(), "15001_1_1_1:1_2") << "level, type and rarity are the table's";
}

}  // namespace
