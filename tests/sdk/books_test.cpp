// The stand-in's file and the game's save reach the disk together, or not at all.
#include <filesystem>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "sdk/local/LocalBooks.h"
#include "sdk/local/LocalService.h"
#include "support/GameTest.h"

namespace {

class Books : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        file = data + "/phone/state.json";
        LocalBooks::Write(file, "old");
        Frames();
    }
    /// A folder in the place of a file's side file: no write gets through.
    static void Bar(const std::string& path) { Files::MakeFolder(path + ".new"); }
    static void Free(const std::string& path) { std::filesystem::remove(path + ".new"); }

    std::string AfterARestart() {
        Preferences::Open(data + "/preferences.xml");
        return LocalBooks::Read(file);
    }
    std::string file;
};

TEST_F(Books, AChangeThatTheSaveNeverGotIsTakenBack) {
    Bar(Preferences::File());
    LocalBooks::Write(file, "new");
    Frames();
    EXPECT_EQ(AfterARestart(), "old");
}

TEST_F(Books, AChangeThatTheSaveGotLateIsKept) {
    Bar(Preferences::File());
    LocalBooks::Write(file, "new");
    Frames();
    Free(Preferences::File());
    ASSERT_TRUE(Preferences::Flush());
    EXPECT_EQ(AfterARestart(), "new");
}

TEST_F(Books, AChangeWaitsUntilTheDiskHasRoom) {
    Bar(file + ".next");
    LocalBooks::Write(file, "new");
    Wait(2);
    EXPECT_EQ(errors.size(), 1u);
    Free(file + ".next");
    Wait(10);
    std::string text;
    Files::Read(file, text);
    EXPECT_EQ(text, "new");
}

TEST_F(Books, AnEntryThatLacksAMemberFailsItsRequestOnly) {
    LocalBooks::Write(file, R"({"payments": [{"price": 1}]})");
    LocalBooks::Settle();
    const std::string reply = LocalService().Reply("", "getTotelPriceT", {});
    EXPECT_NE(reply.find("the service failed"), reply.npos) << reply;
    EXPECT_EQ(errors.size(), 1u);
    ClearLog();
}

}  // namespace
