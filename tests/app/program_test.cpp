// The program as it is started from a command line.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "app/Options.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "support/Folders.h"
#include "support/Processes.h"

using engine::Files;

struct Result {
    int code;
    std::string out, errors;
};

using Words = std::vector<std::string>;

// Runs the program to its end and hands back all it left. The words come by value because the
// program's path is put in front of them.
static Result Start(Words arguments) {
    arguments.insert(arguments.begin(), BuildFolder() + "/lumaron");
    // The display variables are emptied, so no window can open on a real screen. HOME leads into
    // the test's own folder and XDG_DATA_HOME is empty, so a run without --data saves below that
    // folder and not in the home of whoever runs the tests.
    Process game(
        arguments,
        {{"DISPLAY", ""}, {"WAYLAND_DISPLAY", ""}, {"XDG_DATA_HOME", ""}, {"HOME", Files::DataFolder()}});
    // Braces evaluate from left to right, so the wait for the end comes before both outputs are
    // read.
    return {game.Wait(), game.Out(), game.Errors()};
}

TEST(Program, HelpNamesEveryOption) {
    Result help = Start({"--help"});
    EXPECT_EQ(help.code, 0);
    EXPECT_EQ(help.errors, "");
    for (const char* option : {"--size", "--fullscreen", "--data", "--speed", "--seed", "--panel", "--shot",
                               "--tour", "--device", "--desktop", "--help"})
        EXPECT_NE(help.out.find(option), std::string::npos) << option;
}

// Every bad command line must end with code 2, print nothing to standard output and give exactly
// one line of error that names the culprit.
TEST(Program, WhatItCantDoIsOneLineAndCode2) {
    // A plain file, which one case below passes to --data where a folder is needed.
    Files::Write(Files::DataFolder() + "/file", "");
    // The named text is what the message must contain, and it may be less than the argument: for
    // --size=big just the value is looked for, and for the file only the end of its path.
    struct {
        Words arguments;
        std::string named;
    } cases[] = {
        {{"--fulscreen"}, "--fulscreen"},
        {{"picture.png"}, "picture.png"},
        {{"--size", "10x10"}, "10x10"},
        {{"--size=big"}, "big"},
        {{"--speed", "0"}, "0"},
        {{"--speed"}, "--speed"},
        {{"--seed", "x1"}, "x1"},
        {{"--device", "fridge"}, "fridge"},
        {{"--panel"}, "--panel"},
        {{"--shot", "a.png", "--tour", "b"}, "--tour"},
        {{"--data", "/proc/nothing"}, "/proc/nothing"},
        {{"--data", Files::DataFolder() + "/file"}, "/file"},
        {{"--tour", "/proc/nothing"}, "/proc/nothing"},
        {{"--panel", "NoSuchPanel", "--shot", "a.png"}, "NoSuchPanel"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.arguments));
        Result result = Start(c.arguments);
        EXPECT_EQ(result.code, 2);
        EXPECT_EQ(result.out, "");
        // Counting line ends catches both a message without one and a second line, such as a help
        // text printed after the error.
        EXPECT_EQ(std::count(result.errors.begin(), result.errors.end(), '\n'), 1) << result.errors;
        EXPECT_NE(result.errors.find(c.named), std::string::npos) << result.errors;
    }
}

TEST(Program, DrawsAPictureOfAPanel) {
    std::string file = Files::DataFolder() + "/gallery.png";
    Result result = Start({"--size", "640x360", "--panel", "Gallery", "--seed=5", "--shot", file});
    EXPECT_EQ(result.code, 0) << result.errors;
    engine::Picture picture;
    // Read back from the disk and asserted, since the size of a picture that could not be read
    // means nothing.
    ASSERT_TRUE(engine::ReadPicture(file, picture)) << result.errors;
    EXPECT_EQ(picture.width, 640);
    EXPECT_EQ(picture.height, 360);
    // No --data was given, so the folder follows from the HOME that Start sets.
    EXPECT_TRUE(Files::Exists(Files::DataFolder() + "/.local/share/lumaron/preferences.xml"))
        << "the data folder by default";
}

// Builds a small checkout from the real play and build scripts and a fake setup script, then goes
// through three stages: setup fails and nothing is built, setup fails beside an older program,
// setup works but the build fails.
TEST(Program, StartsAsItWasBuiltWherePackagesCantBeInstalled) {
    const std::string root = Files::DataFolder() + "/checkout", setup = root + "/tools/setup.sh";
    // Bash scripts need the right to execute before they can be started directly, so it is set
    // after each write.
    auto write = [](const std::string& file, const std::string& script) {
        Files::Write(file, "#!/bin/bash\n" + script);
        std::filesystem::permissions(file, std::filesystem::perms::owner_all);
    };
    auto play = [&] {
        Process script({root + "/play"});
        const int code = script.Wait();
        return Result{code, script.Out(), script.Errors()};
    };
    for (const char* folder : {"/tools", "/build/release"}) Files::MakeFolder(root + folder);
    for (const char* file : {"/play", "/tools/build.sh"})
        std::filesystem::copy_file(ContentFolder() + "/.." + file, root + file);
    write(setup, "echo apt is broken >&2; exit 100");

    Result result = play();
    EXPECT_NE(result.code, 0) << "nothing was built";
    EXPECT_EQ(result.errors, "apt is broken\n");
    // The fake program only prints a line, and that line in the output proves that the play script
    // started it.
    write(root + "/build/release/lumaron", "echo it plays");
    result = play();
    EXPECT_EQ(result.code, 0);
    EXPECT_EQ(result.out, "it plays\n");
    EXPECT_NE(result.errors.find("as it was last built"), std::string::npos) << result.errors;
    // An empty setup script succeeds, so the play script goes on to the build. The older program
    // still lies there, but the empty output shows that it is not started after a failed build.
    write(setup, "");
    result = play();
    EXPECT_NE(result.code, 0) << "the build itself fails: there is nothing to build from";
    EXPECT_EQ(result.out, "");
}

/// The real program in a window that nobody sees.
class Running : public Process {
public:
    // All runs of this class share this one folder. A test that needs a fresh start must remove it
    // first, or Saves may find what an earlier run wrote.
    static std::string Data() { return Files::DataFolder() + "/player"; }

    // The two SDL drivers let the program run with neither a screen nor a sound device.
    explicit Running(const std::string& program = BuildFolder() + "/lumaron",
                     const Words& options = {"--size", "320x180"})
        : Process(Command(program, options),
                  {{"SDL_VIDEODRIVER", "offscreen"}, {"SDL_AUDIODRIVER", "dummy"}}) {}
    /// Whether the text comes to stand in the saved file while the program runs.
    bool Saves(const std::string& text) const {
        // Looks every 50 ms, 2400 times, so it gives up after about two minutes. A file that is
        // not there yet just counts as one more try.
        for (int tries = 0; tries < 2400; tries++, usleep(50000))
            if (std::string saved;
                Files::Read(Data() + "/preferences.xml", saved) && saved.find(text) != saved.npos)
                return true;
        return false;
    }

private:
    // Static because its result goes to the constructor of the base, when this object does not
    // exist yet.
    static Words Command(const std::string& program, const Words& options) {
        Words command{program, "--data", Data()};
        command.insert(command.end(), options.begin(), options.end());
        return command;
    }
};

TEST(Program, SavesWhileItRunsAndEndsCleanlyWhenItIsAskedTo) {
    for (int signal : {SIGTERM, SIGHUP}) {
        Running game;
        // Waiting for the save also makes sure that the program is well past its start before the
        // signal reaches it.
        ASSERT_TRUE(game.Saves("MusicControl")) << "the title screen stores it, and nothing asks for a write";
        EXPECT_EQ(game.Stop(signal), 0);
        // Without this the second round would find the file of the first, and Saves would return
        // at once.
        std::filesystem::remove_all(Running::Data());
    }
}

/// The screen has 1024 x 768. Without a window manager there is no frame around it, and nothing can be
/// maximized.
TEST(Program, TheWindowComesBackAsItWasLeft) {
    // The first two numbers are the position and the next two the size. The last one is 1 for full
    // screen, as the case with --fullscreen shows.
    const std::string file = Running::Data() + "/window.txt", left = "100 50 640 360 0 0",
                      filled = "100 50 640 360 0 1";
    // A window is moved until it fits: 640 wide on a screen of 1024 it can start at 384 at most,
    // and -20 becomes 0. One that is too large shrinks in proportion: 1600 x 900 becomes 1024 wide
    // and 900 * 1024 / 1600 = 576 high. A line cut short gives that size too.
    const struct {
        std::string before;
        Words options;
        std::string after;  ///< its end
    } cases[] = {
        {left, {}, left},
        {filled, {}, filled},
        {left, {"--fullscreen"}, filled},
        {left, {"--size", "400x300"}, " 400 300 0 0"},
        {"700 -20 640 360 0 0", {}, "384 0 640 360 0 0"},
        {"90000 50 640 360 0 0", {}, "384 50 640 360 0 0"},  // on a screen that is gone
        {"0 0 1600 900 0 0", {}, " 1024 576 0 0"},           // on one that was larger
        {"0 0 1600 900 0 1", {}, " 1024 576 0 1"},
        {"100 50 64", {}, " 1024 576 0 0"},
    };
    for (auto& c : cases) {
        std::filesystem::remove_all(Running::Data());
        Files::MakeFolder(Running::Data());
        // Written before the program starts, because the window is opened from it.
        Files::Write(file, c.before);
        Running game(BuildFolder() + "/lumaron", c.options);
        ASSERT_TRUE(game.Saves("MusicControl"));
        EXPECT_EQ(game.Stop(SIGTERM), 0);
        std::string after;
        Files::Read(file, after);
        // Only the end is compared, as some cases leave the position open. Their leading space
        // keeps 400 from matching a number such as 1400.
        EXPECT_TRUE(after.ends_with(c.after)) << c.before << " became " << after;
    }
}

TEST(Program, AHardEndForgetsNoFullScreen) {
    Running game(BuildFolder() + "/lumaron", {"--size", "640x360", "--fullscreen"});
    ASSERT_TRUE(game.Saves("MusicControl"));
    std::string kept;
    // SIGKILL can't be caught, so the file has to be written while the program runs. It is read
    // before the kill, for up to about five seconds.
    for (int tries = 0; tries < 100 && kept.empty(); tries++, usleep(50000))
        Files::Read(Running::Data() + "/window.txt", kept);
    game.Stop(SIGKILL);
    EXPECT_TRUE(kept.ends_with(" 640 360 0 1")) << kept;
}

TEST(Program, APipeThatNobodyReadsEndsNothing) {
    int ends[2];
    // The flag keeps both ends out of the game. The copy that dup2 puts on standard error does not
    // carry it, so that one is inherited.
    ASSERT_EQ(pipe2(ends, O_CLOEXEC), 0);
    const int kept = dup(STDERR_FILENO);
    dup2(ends[1], STDERR_FILENO);
    // Its errors go where those of the test go.
    Process game({BuildFolder() + "/lumaron", "--panel", "NoSuchPanel", "--shot", "a.png", "--data",
                  Files::DataFolder() + "/pipe"},
                 {}, Process::Output::Shown);
    // The test gets its own standard error back at once, so that its failures can be seen.
    dup2(kept, STDERR_FILENO);
    // With the reading end closed nobody reads the pipe, and a write to it raises SIGPIPE, which
    // by default ends a process.
    for (int end : {kept, ends[0], ends[1]}) close(end);
    // 2 is the code for the unknown panel, so the game ended by its own decision and not by the
    // signal.
    EXPECT_EQ(game.Wait(), 2);
}

TEST(Program, TheSaveIsThePlayersOwnBusiness) {
    namespace fs = std::filesystem;
    const fs::path home = Files::DataFolder() + "/home", folder = home / ".local/share/lumaron",
                   given = home / "given", there = home / "there";
    // The default folder exists beforehand with ordinary rights and must be closed to others all
    // the same. The one called given is left for the program to make.
    fs::create_directories(folder);
    fs::create_directories(there);
    for (const Words& arguments : {Words{}, Words{"--data", given}, Words{"--data", there}}) {
        Words command{BuildFolder() + "/lumaron", "--panel", "NoSuchPanel", "--shot", "a.png"};
        command.insert(command.end(), arguments.begin(), arguments.end());
        // The unknown panel ends each run early, but the data folder has been dealt with by then.
        Process(command, {{"XDG_DATA_HOME", ""}, {"HOME", home}}).Wait();
    }
    const auto others = fs::perms::group_all | fs::perms::others_all;
    for (const fs::path& own : {folder, given})
        EXPECT_EQ(fs::status(own).permissions() & others, fs::perms::none) << own;
    // A folder that the player made and named with --data keeps its rights. This needs a umask
    // that leaves the group or others at least one.
    EXPECT_NE(fs::status(there).permissions() & others, fs::perms::none) << "it was there before";
}

TEST(Program, TheSaveIsAtHomeAlsoWhereNoVariableSaysWhereThatIs) {
    const char* given = getenv("HOME");
    // Copied before the variable is removed, since the pointer from getenv need not outlive that.
    const std::string home = given ? given : "";
    for (const char* variable : {"XDG_DATA_HOME", "HOME"}) unsetenv(variable);
    // The options are read inside the test itself, so the changed environment is that of this
    // process and HOME has to be put back at the end.
    Options options;
    EXPECT_EQ(options.Read({}), "");
    // With neither variable set, the home folder comes from the user's entry in the password
    // database.
    EXPECT_EQ(options.data, std::string(getpwuid(getuid())->pw_dir) + "/.local/share/lumaron");
    setenv("HOME", home.c_str(), 1);
}

TEST(Program, BeginsNothingWhereASaveCantBeRead) {
    for (const char* file : {"/preferences.xml", "/phone/state.json", "/phone/ranks.json"}) {
        std::filesystem::remove_all(Running::Data());
        const std::string closed = Running::Data() + file;
        Files::MakeFolder(closed);  // nobody can read that as a file
        const Result result = Start({"--panel", "Gallery", "--shot", "/dev/null", "--data", Running::Data()});
        EXPECT_EQ(result.code, 2);
        EXPECT_EQ(result.errors,
                  "Can't read the saved game " + closed + ". It may belong to another user.\n");
        // The thing in the way must still be there: the program may neither delete nor replace a
        // save that it can't read.
        EXPECT_TRUE(std::filesystem::is_directory(closed));
    }
}

TEST(Program, ASecondGameOnOneFolderRefusesToStart) {
    for (bool lockOpens : {true, false}) {
        std::filesystem::remove_all(Running::Data());
        // A folder with the name of the lock can't be opened as a file for writing. The second
        // game must notice the first even then.
        if (!lockOpens) Files::MakeFolder(Running::Data() + "/lock");
        Running first;
        // The first game has to be up before the second starts, or the second could be the one
        // that gets the folder.
        ASSERT_TRUE(first.Saves("<preferences>"));
        Result second = Start({"--panel", "Gallery", "--shot", "/dev/null", "--data", Running::Data()});
        EXPECT_EQ(second.code, 2);
        EXPECT_EQ(second.errors, "The game is running already with " + Running::Data() + "\n");
    }
}

TEST(Program, EndsWithAMessageWhenItsStartIsBroken) {
    namespace fs = std::filesystem;
    // The program gets copies of its package and content at the same relative places, so the
    // damage done below never touches the real files.
    const std::string folder = Files::DataFolder() + "/project", program = folder + "/build/dev/lumaron";
    fs::create_directories(folder + "/build/dev");
    fs::copy_file(BuildFolder() + "/lumaron", program);
    fs::copy(BuildFolder() + "/package", folder + "/build/dev/package", fs::copy_options::recursive);
    fs::copy(ContentFolder(), folder + "/content", fs::copy_options::recursive);
    // Shows that the copies are enough to run, so that a later failure can only come from the
    // damaged file. This run ends with the statement.
    EXPECT_TRUE(Running(program).Saves("MusicControl")) << "it starts while all is whole";
    for (const char* name :
         {"build/dev/package/Hero.bin", "build/dev/package/Items.bin", "build/dev/package/Vip.bin",
          "content/scenes/Game.xml", "content/scenes/First.xml"}) {
        const std::string file = folder + "/" + name;
        std::string whole;
        ASSERT_TRUE(Files::Read(file, whole));
        // Half a file is still there and can be opened, so the program has to notice the damage
        // while it reads the content.
        Files::Write(file, whole.substr(0, whole.size() / 2));
        Running game(program);
        EXPECT_EQ(game.Wait(), 2) << name;
        EXPECT_TRUE(game.Errors().ends_with("The game can't start: its content is missing or damaged\n"))
            << game.Errors();
        // Made whole again, so that each round has exactly one damaged file.
        Files::Write(file, whole);
    }
}
