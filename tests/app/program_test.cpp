// The program as it is started from a command line.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "support/Folders.h"

using engine::Files;

struct Result {
    int code;
    std::string out, errors;
};

static Result Start(const std::string& arguments) {
    std::string folder = Files::DataFolder();
    std::string command = std::string("env -u DISPLAY -u WAYLAND_DISPLAY HOME='") + folder +
                          "' XDG_DATA_HOME= '" + BuildFolder() + "/lumaron' " + arguments + " >'" + folder +
                          "/out' 2>'" + folder + "/errors'";
    Result result;
    int status = std::system(command.c_str());
    result.code = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    Files::Read(folder + "/out", result.out);
    Files::Read(folder + "/errors", result.errors);
    return result;
}

TEST(Program, HelpNamesEveryOption) {
    Result help = Start("--help");
    EXPECT_EQ(help.code, 0);
    EXPECT_EQ(help.errors, "");
    for (const char* option :
         {"--size", "--data", "--speed", "--seed", "--panel", "--shot", "--tour", "--device", "--help"})
        EXPECT_NE(help.out.find(option), std::string::npos) << option;
}

TEST(Program, WhatItCantDoIsOneLineAndCode2) {
    Files::Write(Files::DataFolder() + "/file", "");
    struct {
        std::string arguments, named;
    } cases[] = {
        {"--fullscreen", "--fullscreen"},
        {"picture.png", "picture.png"},
        {"--size 10x10", "10x10"},
        {"--size=big", "big"},
        {"--speed 0", "0"},
        {"--speed", "--speed"},
        {"--seed x1", "x1"},
        {"--device fridge", "fridge"},
        {"--panel", "--panel"},
        {"--shot a.png --tour b", "--tour"},
        {"--data /proc/nothing", "/proc/nothing"},
        {"--data '" + Files::DataFolder() + "/file'", "/file"},
        {"--tour /proc/nothing", "/proc/nothing"},
        {"--panel NoSuchPanel --shot a.png", "NoSuchPanel"},
    };
    for (auto& c : cases) {
        Result result = Start(c.arguments);
        EXPECT_EQ(result.code, 2) << c.arguments;
        EXPECT_EQ(result.out, "") << c.arguments;
        EXPECT_EQ(std::count(result.errors.begin(), result.errors.end(), '\n'), 1) << c.arguments << ":\n"
                                                                                   << result.errors;
        EXPECT_NE(result.errors.find(c.named), std::string::npos) << result.errors;
    }
}

TEST(Program, DrawsAPictureOfAPanel) {
    std::string file = Files::DataFolder() + "/gallery.png";
    Result result = Start("--size 640x360 --panel Gallery --seed=5 --shot '" + file + "'");
    EXPECT_EQ(result.code, 0) << result.errors;
    engine::Picture picture;
    ASSERT_TRUE(engine::ReadPicture(file, picture)) << result.errors;
    EXPECT_EQ(picture.width, 640);
    EXPECT_EQ(picture.height, 360);
    EXPECT_TRUE(Files::Exists(Files::DataFolder() + "/.local/share/lumaron/preferences.xml"))
        << "the data folder by default";
}

/// The real program in a window that nobody sees.
class Running {
public:
    const std::string data = Files::DataFolder() + "/player";

    explicit Running(const std::string& program = BuildFolder() + "/lumaron") : child_(fork()) {
        if (child_ != 0) return;
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        execl(program.c_str(), program.c_str(), "--size", "320x180", "--data", data.c_str(), nullptr);
        _exit(9);
    }
    ~Running() {
        if (child_ > 0) End(SIGKILL);
    }
    /// Whether the text comes to stand in the saved file while the program runs.
    bool Saves(const std::string& text) const {
        for (int tries = 0; tries < 2400; tries++, usleep(50000))
            if (std::string saved;
                Files::Read(data + "/preferences.xml", saved) && saved.find(text) != saved.npos)
                return true;
        return false;
    }
    /// Its exit code; -1 when the signal killed it. Signal 0 only waits.
    int End(int signal) {
        kill(child_, signal);
        int status = 0;
        waitpid(std::exchange(child_, 0), &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

private:
    pid_t child_;
};

TEST(Program, SavesWhileItRunsAndEndsCleanlyWhenItIsAskedTo) {
    for (int signal : {SIGTERM, SIGHUP}) {
        Running game;
        ASSERT_TRUE(game.Saves("MusicControl")) << "the title screen stores it, and nothing asks for a write";
        EXPECT_EQ(game.End(signal), 0);
        std::filesystem::remove_all(game.data);
    }
}

TEST(Program, ASecondGameOnOneFolderRefusesToStart) {
    Running first;
    ASSERT_TRUE(first.Saves("<preferences>"));
    const std::string arguments = "--panel Gallery --shot /dev/null --data '" + first.data + "'";
    Result second = Start(arguments);
    EXPECT_EQ(second.code, 2);
    EXPECT_EQ(second.errors, "The game is running already with " + first.data + "\n");
}

TEST(Program, EndsWithAMessageWhenItsStartIsBroken) {
    namespace fs = std::filesystem;
    const std::string folder = Files::DataFolder() + "/installed";
    fs::create_directories(folder);
    fs::copy_file(BuildFolder() + "/lumaron", folder + "/lumaron");
    fs::create_directory_symlink(BuildFolder() + "/package", folder + "/package");
    fs::copy(ContentFolder(), folder + "/content", fs::copy_options::recursive);
    for (const char* scene : {"Game", "First"}) {
        Files::Write(folder + "/content/scenes/" + scene + ".xml", "<scene><objec");
        EXPECT_EQ(Running(folder + "/lumaron").End(0), 2) << scene;
    }
}
