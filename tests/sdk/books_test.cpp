// The stand-in's file and the game's save reach the disk together, or not at all.
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "local/LocalBooks.h"
#include "local/LocalService.h"
#include "support/Copies.h"
#include "support/FullDisk.h"
#include "support/GameTest.h"

namespace {

class Books : public GameTest {
protected:
    // Each test starts from settled books that read "old", which is what has to come back when a
    // change is undone.
    void SetUp() override {
        GameTest::SetUp();
        file = data + "/phone/state.json";
        LocalBooks::Write(file, "old");
        LocalBooks::Settle();
    }
    // Ten bytes hold the three of "new" but not the preferences file, so the books get through and
    // the save fails.
    static constexpr rlim_t kRoomForTheBooks = 10, kNoRoom = 0;  // the save is longer
    std::string AfterARestart() {
        // The preferences are opened before the books, since it is the save that decides whether a
        // pending change counts.
        Preferences::Open(data + "/preferences.xml");
        std::string text;
        LocalBooks::Read(file, [&](auto& stored) { return text = stored, true; });
        return text;
    }
    std::string file;
    std::optional<FullDisk> disk;
};

TEST_F(Books, AChangeThatTheSaveNeverGotIsTakenBack) {
    disk.emplace(kRoomForTheBooks);
    LocalBooks::Write(file, "new");
    Frames();
    EXPECT_FALSE(Preferences::Flush());
    // The disk has room again before the restart, so "old" comes from taking the change back and
    // not from a failed write.
    disk.reset();
    EXPECT_EQ(AfterARestart(), "old");
}

TEST_F(Books, AChangeThatTheSaveGotLateIsKept) {
    disk.emplace(kRoomForTheBooks);
    LocalBooks::Write(file, "new");
    Frames();
    EXPECT_FALSE(Preferences::Flush());
    disk.reset();
    // The same start as in the test above, but this flush succeeds before the restart and so
    // confirms the change.
    ASSERT_TRUE(Preferences::Flush());
    EXPECT_EQ(AfterARestart(), "new");
}

TEST_F(Books, TheSaveWaitsWithAChangeUntilTheDiskHasRoom) {
    disk.emplace(kNoRoom);
    Preferences::SetInt("goods of that change", 1);
    LocalBooks::Write(file, "new");
    Frames();
    // Neither file can be written now. The change stays pending, and the later flush brings both
    // to the disk.
    EXPECT_FALSE(Preferences::Flush());
    EXPECT_FALSE(errors.empty());
    ClearLog();
    disk.reset();
    EXPECT_TRUE(Preferences::Flush());
    std::string text;
    Files::Read(file, text);
    EXPECT_EQ(text, "new");
}

TEST_F(Books, AChangeAfterTheSaveWasReplacedIsLostWithItsGoods) {
    // A frozen save takes no more writes, so the change can never be confirmed and the restart
    // drops it.
    Preferences::Freeze();
    LocalBooks::Write(file, "new");
    LocalBooks::Settle();
    EXPECT_EQ(AfterARestart(), "old");
}

TEST_F(Books, ACopyOfTheProcessLeavesThemAsTheyAreAndWaitsForNobody) {
    // The change is made in a copy of the process, which then starts a copy of its own. The
    // original still reads "old" afterwards.
    const auto change = [this] {
        LocalBooks::Write(file, "new");
        LocalBooks::Settle();
        return InACopy([] { return "done"; }, 5);
    };
    EXPECT_EQ(InACopy(change, 10), "done");
    EXPECT_EQ(AfterARestart(), "old");
}

TEST_F(Books, BooksThatAreNestedWithoutEndAreDamaged) {
    // The brackets match, so only their depth is wrong. The request is still answered, and the
    // file is set aside.
    constexpr size_t kDepth = 200000;
    Files::Write(file, "{\"x\":" + std::string(kDepth, '[') + std::string(kDepth, ']') + "}");
    EXPECT_NE(LocalService().Reply("", "getgameArchiveT", {}).find("\"status\":1"), std::string::npos);
    EXPECT_TRUE(Files::Exists(file + ".damaged"));
}

TEST_F(Books, EachDamagedOneIsKept) {
    for (const std::string& book : {file, data + "/phone/ranks.json"})
        for (const char* kept : {".damaged1", ".damaged"}) {
            Files::Write(book, kept);
            LocalService().Reply("", "setAllRanksT", {"1", "7"});
            Preferences::Flush();
            std::string text;
            Files::Read(book + ".damaged", text);
            EXPECT_EQ(text, kept) << book;
            EXPECT_EQ(Files::Exists(book + ".damaged1"), text == ".damaged") << "an earlier one";
            Files::Read(book, text);
            EXPECT_TRUE(text.starts_with("{")) << book << ": " << text;
        }
}

TEST_F(Books, BooksThatCantBeReadAreKept) {
    Files::Delete(file);
    // A folder in the file's place can't be read as books, and it is moved aside with its content.
    Files::MakeFolder(file + "/kept");
    LocalService().Reply("", "gameArchiveT", {"{}"});
    EXPECT_TRUE(Files::Exists(file + ".damaged/kept"));
}

TEST_F(Books, AnEntryThatLacksAMemberFailsItsRequestOnly) {
    // This is sound JSON, so the books aren't damaged; only the request that needs the absent
    // member fails.
    LocalBooks::Write(file, R"({"payments": [{"price": 1}]})");
    LocalBooks::Settle();
    const std::string reply = LocalService().Reply("", "getTotelPriceT", {});
    EXPECT_NE(reply.find("the service failed"), reply.npos) << reply;
    EXPECT_FALSE(errors.empty());
    ClearLog();
}

}  // namespace
