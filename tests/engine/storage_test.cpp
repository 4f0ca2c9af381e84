// Preferences and files: what goes in comes out, and nothing that was stored is ever lost.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <limits>
#include <pugixml.hpp>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/storage/Companion.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/PreferencesFile.h"
#include "support/FullDisk.h"

using namespace engine;

/// A file system without locks, for this whole program.
static int lockError = 0;
// Defined in the program itself, it is taken in place of the C library's, also by the engine code
// linked in. Normally it hands on to the kernel directly, since a call to flock would end up here
// again. With `lockError` set, each call fails with that error.
extern "C" int flock(int file, int operation) noexcept {
    if (lockError == 0) return static_cast<int>(syscall(SYS_flock, file, operation));
    errno = lockError;
    return -1;
}

class Storage : public testing::Test {
protected:
    // `file` is built from `folder`, so the two have to stay in this order.
    std::string folder = Files::DataFolder(), file = folder + "/preferences.xml";
    // Static, because the listener is set once for the suite while each test gets a fixture of its
    // own.
    static inline std::vector<std::string> lines;  ///< errors told
    static void SetUpTestSuite() {
        Log::Listen([](LogLevel level, std::string_view text) {
            if (level == LogLevel::Error) lines.emplace_back(text);
        });
    }
    void SetUp() override { lines.clear(); }
    // A failed read counts as a failure of the test, but still returns, with an empty string.
    std::string Bytes(const std::string& path) {
        std::string bytes;
        EXPECT_TRUE(Files::Read(path, bytes)) << path;
        return bytes;
    }
};

// Holds the zero byte, the control characters and bytes that are no valid UTF-8.
static std::string AllBytes() {
    std::string all;
    for (int i = 0; i < 256; i++) all += static_cast<char>(i);
    return all;
}

TEST_F(Storage, ValuesOfEveryKindComeBackAsTheyWere) {
    // Mostly what XML can't hold as it is or what a parser may change: blanks alone, \r\n, markup,
    // control characters, broken UTF-8. The text with a zero inside needs its length given, or it
    // would end after the "a".
    const std::string texts[] = {"",
                                 " ",
                                 " both ends ",
                                 "\n",
                                 "line\nline\r\nline\ttab",
                                 "<a b=\"c\">&amp; 'd' ]]></a>",
                                 "英雄 Ω 😀",
                                 "\xff\xfe no UTF-8",
                                 std::string("a\0b", 3),
                                 "\x01\x1f\x7f",
                                 "\xef\xbf\xbe",
                                 AllBytes()};
    const int ints[] = {0, -1, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()};
    // The edges of float: 0.1 has no exact form, -1e-45 is the smallest step below zero,
    // 3.4028235e38 the largest number. 16777217 becomes 16777216 as soon as it is a float.
    const float floats[] = {0.1f, -1e-45f, 3.4028235e38f, 16777217.0f,
                            std::numeric_limits<float>::infinity()};

    Preferences::Open(file);
    // The text is part of the name too, so names have to survive the same bytes.
    for (auto& text : texts) Preferences::SetText("text " + text, text);
    for (int i : ints) Preferences::SetInt("int" + std::to_string(i), i);
    for (float f : floats) Preferences::SetFloat("float" + NumberText(f), f);
    // NaN is equal to nothing, not even itself, so it is checked apart with isnan.
    Preferences::SetFloat("nan", std::nanf(""));
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    ASSERT_TRUE(Preferences::Flush());

    // The file is what a saved game is uploaded and checked as.
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file(file.c_str()));
    ASSERT_TRUE(document.document_element());

    // Opening again makes the values come from the disk and not from memory.
    Preferences::Open(file);
    for (auto& text : texts) EXPECT_EQ(Preferences::GetText("text " + text, "none"), text);
    for (int i : ints) EXPECT_EQ(Preferences::GetInt("int" + std::to_string(i), 77), i);
    for (float f : floats) EXPECT_EQ(Preferences::GetFloat("float" + NumberText(f), 77), f);
    EXPECT_TRUE(std::isnan(Preferences::GetFloat("nan")));
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_EQ(Preferences::GetInt("gone", 5), 5);
    // "text " is the name under which the empty text was stored. The entry exists, so the default
    // of 5 isn't used.
    EXPECT_EQ(Preferences::GetInt("text ", 5), 0) << "an entry of another kind reads as 0";
    // The same the other way round: a number read as text is empty, not the default.
    EXPECT_EQ(Preferences::GetText("int0", "x"), "");
    Preferences::DeleteAll();
    Preferences::SetText("only", "one");
    ASSERT_TRUE(Preferences::Flush());
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetText("only"), "one");
    EXPECT_FALSE(Preferences::Has("int0"));
    EXPECT_TRUE(lines.empty());
}

TEST_F(Storage, ADamagedFileCostsNothing) {
    Preferences::Open(file);
    Preferences::SetText("name", "Ω & co");
    Preferences::SetInt("level", 41);
    Preferences::Flush();
    // Saved twice with different levels: the 42 expected below shows that the copy is as new as
    // the file and not one save behind.
    Preferences::SetInt("level", 42);
    ASSERT_TRUE(Preferences::Flush());
    const std::string whole = Bytes(file);
    // The last one swaps two digits and is still good XML, so nothing but the sum can tell that it
    // is damaged.
    std::vector<std::string> damages = {"", std::string(whole.size(), '\0'), "<html>502</html", "plain text",
                                        Replace(whole, ">42<", ">24<")};
    // Cuts the file off at every seventh byte, as a broken write might. At least three bytes are
    // missing from each piece.
    for (size_t cut = 1; cut + 2 < whole.size(); cut += 7) damages.push_back(whole.substr(0, cut));
    for (auto& damage : damages) {
        lines.clear();
        ASSERT_TRUE(Files::Write(file, damage));
        Preferences::Open(file);
        // Comes from the copy, whatever the file looks like.
        EXPECT_EQ(Preferences::GetInt("level"), 42) << damage;
        EXPECT_EQ(Preferences::GetText("name"), "Ω & co");
        // Told once for each opening, neither kept quiet nor repeated.
        EXPECT_EQ(lines.size(), 1u) << damage;
        // The damaged bytes are put aside unchanged, so that something may still be got out of
        // them by hand.
        EXPECT_EQ(Bytes(file + ".damaged"), damage);
    }
    lines.clear();
    Files::Write(file, "<broken");
    // Now there is nothing to fall back on: the store starts empty, but the damage is still told
    // and kept.
    Files::Delete(file + ".copy");
    Preferences::Open(file);
    EXPECT_FALSE(Preferences::Has("level"));
    EXPECT_EQ(lines.size(), 1u);
    EXPECT_EQ(Bytes(file + ".damaged"), "<broken");

    Files::Write(file, R"(<preferences><int name="a">x</int><int name="level">7</int></preferences>)");
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetInt("level"), 7) << "one broken entry costs no other";
}

TEST_F(Storage, TwoDamagedFilesCostOnlyWhatIsBrokenInBoth) {
    Preferences::Open(file);
    for (const char* name : {"a", "b", "c", "d"}) Preferences::SetText(name, name);
    ASSERT_TRUE(Preferences::Flush());
    // Ends before c, so the file has a and b. In the copy the end tags of a and d are spoiled,
    // which leaves b and c. Together that makes a, b and c, while d is whole in neither.
    const std::string whole = Bytes(file), cut = whole.substr(0, whole.find("name=\"c\""));
    Files::Write(file, cut);
    Files::Write(file + ".copy", Replace(Replace(whole, ">a</", ">a<<"), ">d</", ">d<<"));
    {
        // The first opening has hardly any room to write down what it saved. It must not spoil the
        // damaged files by trying, as the second opening has to find the same values again.
        FullDisk full(10);
        Preferences::Open(file);
    }
    Preferences::Open(file);
    for (const char* name : {"a", "b", "c"}) EXPECT_EQ(Preferences::GetText(name), name);
    EXPECT_FALSE(Preferences::Has("d"));
    // Tells a store put together from pieces apart from one that was read from a whole copy.
    EXPECT_TRUE(PreferencesFile::WasSalvaged());

    // The copy is whole again after the repair, so damage to the file alone is no salvage.
    Files::Write(file, "later");
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetText("c"), "c");
    EXPECT_FALSE(PreferencesFile::WasSalvaged());
    // The pattern asks for at least one character after "damaged", so it finds the further files
    // and not the plain name. The first damaged bytes have to be there once: not overwritten by
    // "later" and not piled up by opening twice.
    const std::vector<std::string> kept = Files::List(folder, "preferences.xml.damaged?*");
    EXPECT_EQ(std::ranges::count(kept, cut, [&](auto& name) { return Bytes(folder + "/" + name); }), 1);
}

TEST_F(Storage, AFileWithoutItsSumLineIsTakenAsItIs) {
    Preferences::Open(file);
    Preferences::SetInt("level", 41);
    ASSERT_TRUE(Preferences::Flush());
    // With its sum line still there, this change would count as damage.
    std::string edited = Replace(Bytes(file), ">41<", ">99<");
    const size_t sum = edited.find("<!--");
    // Takes out the comment with the sum up to the end of its line. The other line ends are those
    // of an editor on another system; they mustn't matter either.
    Files::Write(file, Replace(edited.erase(sum, edited.find('\n', sum) - sum), "\n", "\r\n"));
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetInt("level"), 99);
    EXPECT_TRUE(lines.empty());
}

TEST_F(Storage, AFullDiskLeavesTheOldFile) {
    Preferences::Open(file);
    Preferences::SetInt("level", 1);
    ASSERT_TRUE(Preferences::Flush());
    const std::string before = Bytes(file);

    {
        // There is room again when `full` goes out of scope at the brace.
        FullDisk full(1000);
        Preferences::SetText("much", std::string(5000, 'x'));
        EXPECT_FALSE(Preferences::Flush());
    }

    EXPECT_EQ(lines.size(), 1u);
    // The old save must not be touched before the new one is complete.
    EXPECT_EQ(Bytes(file), before);
    // A half-written side file would take up room that the next try needs.
    EXPECT_EQ(Files::List(folder, "*.new").size(), 0u);
    // Nothing was set since the failure, so the failed save must have left the change marked as
    // still to be written.
    ASSERT_TRUE(Preferences::Flush()) << "with room again, all is written";
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetText("much").size(), 5000u);
}

TEST_F(Storage, ACompanionWithoutRoomHoldsTheSaveBack) {
    const std::string book = folder + "/books/book";
    Preferences::Open(file);
    Preferences::SetInt("gold", 1);
    // Nothing here makes the folder "books"; that is left to the saving.
    Companion::Write("seal", book, "sold nothing");
    ASSERT_TRUE(Preferences::Flush());
    {
        FullDisk full(1000);
        Preferences::SetInt("gold", 2);
        // The gold alone would fit. It is the companion that doesn't, and then the preferences
        // have to wait as well, or the gold would be that of one save and the book that of
        // another.
        Companion::Write("seal", book, "sold " + std::string(5000, 'x'));
        EXPECT_FALSE(Preferences::Flush());
    }
    // Drops what is in memory, so both values below are what reached the disk: the pair of the
    // first save.
    Preferences::Open(file);  // as after a kill
    EXPECT_EQ(Preferences::GetInt("gold"), 1);
    EXPECT_EQ(Companion::Read("seal", book), "sold nothing");
}

/// Root and a player whose folder is `home`.
class SharedFolder : public Storage {
protected:
    static constexpr uid_t kPlayer = 12345;
    const std::string home = folder + "/home", save = home + "/preferences.xml", books = home + "/books",
                      book = books + "/book";
    // The skip leaves this function at once, so without root no owner is changed and the test
    // doesn't run.
    void SetUp() override {
        Storage::SetUp();
        if (geteuid() != 0) GTEST_SKIP() << "only root can give a folder away";
        Files::MakeFolder(home);
        ASSERT_EQ(chown(home.c_str(), kPlayer, kPlayer), 0);
        // Others may pass through the folder but not list it. Without that the player couldn't
        // reach his own home.
        std::filesystem::permissions(folder, std::filesystem::perms(0711));
    }
    void TearDown() override {
        // Both are settings of the whole process and would carry over into later tests. Going back
        // to root works because seteuid has changed only the effective user.
        umask(022);
        ASSERT_EQ(seteuid(0), 0);
    }
    // Leaves a first save of gold and book in the player's home, written by root. An ASSERT that
    // fails in here leaves this helper only, not the test that calls it.
    void PlayAsRoot() {
        ASSERT_TRUE(Preferences::Open(save));
        Preferences::SetInt("gold", 1);
        Companion::Write("seal", book, "sold nothing");
        ASSERT_TRUE(Preferences::Flush());
    }
};

TEST_F(SharedFolder, WhatRootMakesForAPlayerIsThePlayers) {
    // New files are closed to all but their owner, so a file that stayed root's would be
    // unreadable for the player below.
    umask(077);
    PlayAsRoot();
    Files::MakeFolder(home + "/a/b/c");
    Files::Append(home + "/a/b/c/list", "x");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(home)) {
        struct stat made{};
        // lstat looks at the entry itself and doesn't follow a link.
        ASSERT_EQ(lstat(entry.path().c_str(), &made), 0);
        EXPECT_EQ(made.st_uid, kPlayer) << entry.path();
        EXPECT_EQ(made.st_gid, kPlayer) << entry.path();
    }

    const std::string theirs = folder + "/theirs", link = home + "/link";
    Files::Write(theirs, "root's own");
    // A hard link is the same file under a second name. Giving away what is found in the player's
    // folder would hand him root's file outside it, so only what is newly made may change its
    // owner.
    std::filesystem::create_hard_link(theirs, link);
    Files::Append(link, " file");
    struct stat kept{};
    ASSERT_EQ(stat(theirs.c_str(), &kept), 0);
    EXPECT_EQ(kept.st_uid, 0u);

    // From here the kernel checks rights as for the player. Root would be able to read everything,
    // whoever owned it.
    ASSERT_EQ(seteuid(kPlayer), 0);
    ASSERT_TRUE(Preferences::Open(save));
    EXPECT_EQ(Preferences::GetInt("gold"), 1);
    EXPECT_EQ(Companion::Read("seal", book), "sold nothing");
    EXPECT_TRUE(lines.empty());
}

TEST_F(SharedFolder, ASaveThatCantBeReadIsLeftAlone) {
    PlayAsRoot();
    // Makes a file root's and unreadable for others. It takes root's rights itself, hence the
    // changes of user around its calls.
    const auto close = [](const std::string& file) {
        ASSERT_EQ(chown(file.c_str(), 0, 0), 0);
        ASSERT_EQ(chmod(file.c_str(), 0600), 0);
    };
    close(save);
    ASSERT_EQ(seteuid(kPlayer), 0);
    EXPECT_TRUE(Preferences::Open(save)) << "there is a good copy";
    EXPECT_EQ(Preferences::GetInt("gold"), 1);
    // Keeps this store from writing while the files are prepared for the second part.
    Preferences::Freeze();

    ASSERT_EQ(seteuid(0), 0);
    for (const char* file : {"", ".copy"}) close(save + file);
    const auto before = Files::List(home);
    ASSERT_EQ(seteuid(kPlayer), 0);
    // Neither file can be read, which is not the same as having no save. Taken for a new game, the
    // next flush would replace the old one.
    EXPECT_FALSE(Preferences::Open(save));
    Preferences::SetInt("gold", 2);
    EXPECT_FALSE(Preferences::Flush());
    ASSERT_EQ(seteuid(0), 0);
    // Nothing was added, moved aside or removed, as it would be for a damaged file.
    EXPECT_EQ(Files::List(home), before);
    ASSERT_TRUE(Preferences::Open(save));
    EXPECT_EQ(Preferences::GetInt("gold"), 1);
}

TEST_F(SharedFolder, OnlyWhatIsCertainlyNotThereIsMissing) {
    PlayAsRoot();
    // The player can't look into this folder any more, so whether the book is there can't be known
    // to him.
    ASSERT_EQ(chown(books.c_str(), 0, 0), 0);
    ASSERT_EQ(chmod(books.c_str(), 0700), 0);
    ASSERT_EQ(seteuid(kPlayer), 0);
    // The save exists and the book may exist. The third path is surely absent, and the fourth too,
    // since nothing can lie below a plain file.
    for (const auto& [path, isMissing] :
         {std::pair{save, false}, {book, false}, {home + "/other", true}, {save + "/other", true}})
        EXPECT_EQ(Files::IsMissing(path), isMissing) << path;
}

TEST_F(SharedFolder, AFolderThatTakesNoFilesStopsNoSave) {
    PlayAsRoot();
    Files::Write(books + "/other", "stays");
    // The player can still read these but can't make or replace a file in the folder. Only the
    // home around it is his.
    for (const std::string& left : {books, book, books + "/other"})  // as an earlier version has left them
        ASSERT_EQ(chown(left.c_str(), 0, 0), 0);

    ASSERT_EQ(seteuid(kPlayer), 0);
    Preferences::Open(home + "/preferences.xml");
    EXPECT_EQ(Companion::Read("seal", book), "sold nothing");
    Preferences::SetInt("gold", 2);
    Companion::Write("seal", book, "sold one");
    // The save has to get through in spite of the folder, and without an error being told.
    EXPECT_TRUE(Preferences::Flush());
    Preferences::Open(home + "/preferences.xml");
    EXPECT_EQ(Preferences::GetInt("gold"), 2);
    EXPECT_EQ(Companion::Read("seal", book), "sold one");
    // Whatever is done to make room for the new book, the neighbour in the same folder has to keep
    // its content.
    EXPECT_EQ(Bytes(books + "/other"), "stays");
    EXPECT_TRUE(lines.empty());
}

TEST_F(Storage, ARemovedFolderComesBackWithAllThatWasSaved) {
    const std::string gone = folder + "/player";
    Files::MakeFolder(gone);
    Preferences::Open(gone + "/preferences.xml");
    Preferences::SetInt("level", 1);
    ASSERT_TRUE(Preferences::Flush());
    std::filesystem::remove_all(gone);
    // Only the gold is new, yet the level has to be written along with it, because the file that
    // held it is gone. The folder has to be made again too.
    Preferences::SetInt("gold", 2);
    EXPECT_TRUE(Preferences::Flush());
    Preferences::Open(gone + "/preferences.xml");
    EXPECT_EQ(Preferences::GetInt("level"), 1);
    EXPECT_EQ(Preferences::GetInt("gold"), 2);
}

/// Reports the number that it finds, -1 when the entries don't fit together. Then writes growing numbers into
/// all of them and reports each one that it believes safe.
[[noreturn]] static void WriteUntilKilled(const std::string& file, int reports) {
    // The length changes with the number, from no x to 18000, so that parts of two saves can't
    // pass for one. For i = 9 it is 2 * 3000 = 6000 x and then "9".
    auto text = [](int i) { return std::string(static_cast<size_t>(i % 7 * 3000), 'x') + std::to_string(i); };
    // _exit ends the child without the cleaning up that belongs to the test program it was forked
    // from.
    auto report = [&](int i) {
        if (write(reports, &i, sizeof i) != sizeof i) _exit(3);
    };
    Preferences::Open(file);
    int now = Preferences::GetInt("int");
    const std::string companion = file + ".companion";
    // An empty store has to fit as well: the number is 0, the default text(0) is "0", and the
    // companion reads as empty.
    bool fits = Preferences::GetFloat("float") == static_cast<float>(now) &&
                Preferences::GetText("text", text(0)) == text(now) &&
                Companion::Read("seal", companion) == (now == 0 ? "" : text(now));
    report(fits ? now : -1);
    for (int i = now + 1;; i++) {
        Preferences::SetInt("int", i);
        Preferences::SetText("text", text(i));
        Preferences::SetFloat("float", static_cast<float>(i));
        Companion::Write("seal", companion, text(i));
        // A write in the background may not have reached the disk yet, so these numbers are never
        // reported. They only put a kill into that way of saving too.
        if (i % 3 == 0)
            Preferences::FlushSoon();
        else if (Preferences::Flush())
            report(i);
        else
            _exit(3);
    }
}

TEST_F(Storage, AKillAtAnyMomentLosesNothing) {
    // This process itself never opens the store: a child would inherit a store whose writing thread is
    // missing.
    if (!Preferences::File().empty()) GTEST_SKIP() << "needs a process of its own, as CTest gives it";
    // In memory, where no write waits for the disk: more of the moments fall between two steps.
    std::string quick = "/dev/shm/lumaron-XXXXXX";
    // Without such a folder the test runs in the usual one.
    if (mkdtemp(quick.data())) file = quick + "/preferences.xml";
    // A fixed start gives the same row of waits in each run.
    unsigned random = 7;
    int safe = 0, moved = 0;
    for (int round = 0; round <= 200; round++) {
        // -2 is neither a number that the writer finds nor its -1 for entries that don't fit.
        int pipes[2], status = 0, found = -2, first = 0;
        ASSERT_EQ(pipe(pipes), 0);
        pid_t writer = fork();
        if (writer == 0) {
            close(pipes[0]);
            // Never returns, so the child doesn't run on into the parent's part.
            WriteUntilKilled(file, pipes[1]);
        }
        // As long as the parent held this end open, the last read loop below would wait forever
        // instead of coming to the end.
        close(pipes[1]);
        ASSERT_EQ(read(pipes[0], &found, sizeof found), ssize_t{sizeof found});
        // What was reported safe must be there after the kill. It may be more: a save can be
        // complete though its report never came. A -1 fails here too, as `safe` starts at 0.
        ASSERT_GE(found, safe) << "round " << round;
        ASSERT_EQ(read(pipes[0], &first, sizeof first), ssize_t{sizeof first})
            << "the writer failed by itself";
        // A plain generator of its own; unsigned numbers wrap around when they overflow.
        random = random * 1664525u + 1013904223u;
        safe = first;
        // Waits for 0 to 3 further saves and then up to 2 milliseconds more, so that the kill
        // meets the writer in ever different steps.
        for (unsigned more = (random >> 24) % 4; more > 0; more--)
            ASSERT_EQ(read(pipes[0], &safe, sizeof safe), ssize_t{sizeof safe})
                << "the writer failed by itself";
        std::this_thread::sleep_for(std::chrono::microseconds((random >> 8) % 2000));
        kill(writer, SIGKILL);
        waitpid(writer, &status, 0);
        // A writer that gave up by itself has ended with _exit and not by the signal.
        ASSERT_TRUE(WIFSIGNALED(status)) << "the writer failed by itself";
        // The pipe keeps what was reported before the kill. The last number is what the next round
        // has to find at least.
        for (int i; read(pipes[0], &i, sizeof i) == sizeof i;) safe = i;
        close(pipes[0]);
        moved += safe > first;
    }
    // Guards the test itself: if the kills came too early, later saves would hardly be tried.
    EXPECT_GT(moved, 80) << "most writers were killed before their second write";
    EXPECT_FALSE(Files::Exists(file + ".damaged"));
    EXPECT_LE(Files::List(file.substr(0, file.rfind('/'))).size(), 7u) << "side files pile up";
    std::filesystem::remove_all(quick);
}

TEST_F(Storage, SavingInABattleDoesNotWaitForTheDisk) {
    Preferences::Open(file);
    // 300 texts of 20000 bytes are 6 MB, enough for a write in the calling thread to show in the
    // times.
    for (int i = 0; i < 300; i++) Preferences::SetText("key" + std::to_string(i), std::string(20000, 'a'));
    ASSERT_TRUE(Preferences::Flush());
    std::vector<double> costs;
    for (int i = 0; i < 200; i++) {
        // Built before the clock starts, since only the calls to the store are to be measured.
        std::string text = std::string(20000, 'b') + std::to_string(i);
        auto start = std::chrono::steady_clock::now();
        Preferences::SetInt("coins", i);
        Companion::Write("seal", folder + "/companion", std::move(text));
        Preferences::FlushSoon();
        costs.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    std::sort(costs.begin(), costs.end());
    // The middle of 200 sorted times, so a few steps that the system held up don't decide.
    EXPECT_LT(costs[100], 0.0002) << "a write of 6 MB takes far longer";
    // Gives the background up to 5 seconds (500 times 10 ms) to bring the last number to the disk.
    for (int tries = 0; tries < 500 && Bytes(file).find(">199</int>") == std::string::npos; tries++)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_NE(Bytes(file).find(">199</int>"), std::string::npos) << "written in the background";
    EXPECT_TRUE(Companion::Read("seal", folder + "/companion").ends_with("b199"));
}

TEST_F(Storage, WrittenOnPauseAndExitButNotOverARestoredFile) {
    Preferences::Open(file);
    Preferences::SetInt("a", 1);
    // There is no Flush in between: the report of the pause itself has to write, and the quitting
    // further down as well.
    World::ReportPause(true);
    EXPECT_NE(Bytes(file).find(">1</int>"), std::string::npos);
    Preferences::SetInt("a", 2);
    World::ReportQuit();
    EXPECT_NE(Bytes(file).find(">2</int>"), std::string::npos);

    Preferences::SetInt("a", 3);
    // A write is already on its way when the store is frozen. It must not arrive later and cover
    // the restored file.
    Preferences::FlushSoon();
    Preferences::Freeze();
    const std::string restored = "<preferences><int name=\"a\">9</int></preferences>";
    Files::Write(file, restored);
    // Setting still works, but none of the three ways to the disk may write it: Flush, FlushSoon
    // and quitting.
    Preferences::SetInt("a", 4);
    EXPECT_FALSE(Preferences::Flush());
    Preferences::FlushSoon();
    World::ReportQuit();
    EXPECT_EQ(Bytes(file), restored);
    // Opening ends the freeze and takes the restored 9, not the 4 left in memory.
    Preferences::Open(file);
    EXPECT_FALSE(Preferences::IsFrozen());
    EXPECT_EQ(Preferences::GetInt("a"), 9);
}

TEST_F(Storage, Files) {
    std::string bytes = "untouched", a = folder + "/a.txt";
    EXPECT_FALSE(Files::Read(a, bytes));
    EXPECT_FALSE(Files::Read(folder, bytes)) << "a folder is no file";
    // A failed read leaves what the caller had.
    EXPECT_EQ(bytes, "untouched");
    // -1 tells a file that isn't there from an empty one, which has 0.
    EXPECT_EQ(Files::Size(a), -1);
    EXPECT_TRUE(Files::Write(a, AllBytes()));
    EXPECT_TRUE(Files::Append(a, "end"));
    EXPECT_EQ(Bytes(a), AllBytes() + "end");
    // 256 bytes and the 3 of "end".
    EXPECT_EQ(Files::Size(a), 259);
    EXPECT_TRUE(Files::MakeFolder(folder + "/x/y"));
    // A folder that exists already is a success.
    EXPECT_TRUE(Files::MakeFolder(folder + "/x/y"));
    EXPECT_FALSE(Files::MakeFolder(a + "/below a file"));
    EXPECT_TRUE(Files::Copy(a, folder + "/x/c.txt"));
    EXPECT_TRUE(Files::Move(a, folder + "/x/b.txt"));
    EXPECT_FALSE(Files::Exists(a));
    Files::Write(folder + "/x/d.bin", "");
    // In the order of their names, although c.txt was made first. The pattern leaves d.bin out.
    EXPECT_EQ(Files::List(folder + "/x", "*.txt"), (std::vector<std::string>{"b.txt", "c.txt"}));
    EXPECT_EQ(Files::List(folder + "/x").size(), 3u) << "no subfolders";
    EXPECT_TRUE(Files::List(folder + "/none").empty());
    // The failed reads and the failed folder so far have told no error; the failed write below
    // does.
    EXPECT_TRUE(lines.empty());
    // Write doesn't make the folder it needs.
    EXPECT_FALSE(Files::Write(folder + "/none/a.txt", "a"));
    EXPECT_EQ(lines.size(), 1u);
    // What could lead out of a folder or to no file at all: empty, dots alone, anything with a
    // slash. Two dots inside a name, as in "a..b", do no harm.
    for (const char* name : {"", ".", "..", "../a", "/etc", "a/b"})
        EXPECT_FALSE(Files::IsPlainName(name)) << name;
    for (const char* name : {"a", "聊天.txt", "a..b"}) EXPECT_TRUE(Files::IsPlainName(name)) << name;
}

TEST_F(Storage, OddFoldersTakeWritesToo) {
    // `side` is where a new version is prepared, so each case puts something in its way there or
    // takes the locks away.
    const std::string side = file + ".new", elsewhere = folder + "/elsewhere";
    const struct {
        const char* what;
        std::function<void()> make;
    } cases[] = {
        {"no locks", [] { lockError = ENOLCK; }},
        {"locks that nobody has made", [] { lockError = ENOSYS; }},
        {"another user's side file",
         [&] {
             Files::Append(side, "theirs");
             // The skip leaves only this function; the loop goes on with the other cases.
             if (chown(side.c_str(), 12345, 12345) != 0) GTEST_SKIP() << "only root can give a file away";
         }},
        {"a link to another file", [&] { std::filesystem::create_symlink(elsewhere, side); }},
        {"a pipe that nobody reads", [&] { mkfifo(side.c_str(), 0600); }},
        {"a folder", [&] { Files::MakeFolder(side); }},
        {"a lock that is never given back",
         [&] {
             Files::Append(side, "left by a crash");
             // The descriptor is kept open on purpose, and the lock with it. A lock belongs to the
             // opened file, so it keeps out a second opening in this very process: waiting for it
             // would never end.
             flock(open(side.c_str(), O_RDONLY | O_CLOEXEC), LOCK_EX);
         }},
    };
    Files::Write(elsewhere, "untouched");
    int number = 0;
    for (const auto& c : cases) {
        c.make();
        const std::string text = std::to_string(number++);
        // The write has to succeed and to come back: waiting for the lock or for a reader of the
        // pipe would hang the test.
        EXPECT_TRUE(Files::Write(file, text)) << c.what;
        EXPECT_EQ(Bytes(file), text) << c.what;
        // Set back here, or the cases that follow would run without locks as well.
        lockError = 0;
        std::filesystem::remove(side);
    }
    // A write that followed the link would have changed this file.
    EXPECT_EQ(Bytes(elsewhere), "untouched");
    // The pattern wants at least one character more than the file's own name, so it also finds
    // side files under other names.
    EXPECT_EQ(Files::List(folder, "preferences.xml?*").size(), 0u) << "side files pile up";
}

TEST_F(Storage, ASaveThatIsALinkStaysOne) {
    const std::string real = folder + "/disk/save.xml";
    Files::MakeFolder(folder + "/disk");
    // The target is given from the link's own folder and doesn't exist yet: the first save has to
    // create it through the link.
    std::filesystem::create_symlink("disk/save.xml", file);
    for (int level : {1, 2}) {
        Preferences::Open(file);
        // The first round finds nothing and reads 0, the second finds the 1 that went through the
        // link.
        EXPECT_EQ(Preferences::GetInt("level"), level - 1);
        Preferences::SetInt("level", level);
        ASSERT_TRUE(Preferences::Flush());
    }
    // Moving a new file onto this name would have put a plain file in the link's place and left
    // the real one old.
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    EXPECT_NE(Bytes(real).find(">2<"), std::string::npos);

    Files::Write(file, "damaged");
    Preferences::Open(file);
    EXPECT_EQ(Preferences::GetInt("level"), 2);
    EXPECT_EQ(Bytes(file + ".damaged"), "damaged");
    // The repair from the copy has to respect the link just as saving does.
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(Storage, WhatANewerVersionStoresIsKept) {
    const std::string number = "<double name=\"exact\">1.25</double>\n",
                      list = "<list name=\"of &lt;some\"><item>1 &amp; 2</item><item/></list>\n";
    Files::Write(file, "<preferences>" + number + list + "<int name=\"level\">7</int></preferences>");
    // Two rounds, so that the entries survive a file which this code has itself written.
    for (int level : {7, 8}) {
        Preferences::Open(file);
        EXPECT_EQ(Preferences::GetInt("level"), level);
        // Entries of an unknown kind can't be seen through the store: they count as absent, and
        // the default is returned.
        EXPECT_FALSE(Preferences::Has("exact"));
        EXPECT_EQ(Preferences::GetInt("exact", 5), 5);
        Preferences::SetInt("level", level + 1);
        ASSERT_TRUE(Preferences::Flush());
    }
    // Kept letter for letter, with the escapes and the empty item, not read and written anew.
    for (const std::string& entry : {number, list})
        EXPECT_NE(Bytes(file).find(entry), std::string::npos) << Bytes(file);
    // A value set under the same name takes the place of the unknown entry, so the two never stand
    // side by side.
    Preferences::SetText("exact", "older");
    ASSERT_TRUE(Preferences::Flush());
    EXPECT_EQ(Bytes(file).find("<double"), std::string::npos) << "one name has one value";
}

TEST_F(Storage, OneOldLogIsKept) {
    const std::string log = folder + "/log.txt";
    for (const char* run : {"first", "second", "third"}) {
        // Opening moves the log of the run before to ".old" and begins an empty one, so by the
        // third run the first is gone.
        Log::OpenFile(log);
        Log::Error(run);
    }
    EXPECT_EQ(Bytes(log), "error: third\n");
    EXPECT_EQ(Bytes(log + ".old"), "error: second\n");
}

TEST_F(Storage, TwoWritersNeverMixTheirBytes) {
    std::string shared = folder + "/shared";
    std::vector<std::thread> writers;
    for (char c : {'a', 'b', 'c'})
        writers.emplace_back([&, c] {
            // Each writer has a letter of its own and texts from 500 to 29500 bytes, so bytes of
            // two writers in one file show at once.
            for (int i = 1; i < 60; i++) Files::Write(shared, std::string(static_cast<size_t>(i * 500), c));
        });
    for (int i = 0; i < 200; i++) {
        std::string seen;
        // Before the first write is complete there may be no file yet, which is no fault.
        if (!Files::Read(shared, seen)) continue;
        // All bytes have to equal the first one, whichever writer it came from.
        ASSERT_EQ(seen, std::string(seen.size(), seen[0]));
    }
    for (auto& w : writers) w.join();
    std::string seen = Bytes(shared);
    // The last write of all is the last of some writer, and that is its longest: 59 * 500 = 29500.
    // Any other size would be a remnant of an earlier one.
    EXPECT_EQ(seen.size(), 59u * 500);
    EXPECT_TRUE(lines.empty());
}
