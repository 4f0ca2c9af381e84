// The program as it is started from a command line.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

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

TEST(Program, EndsCleanlyWhenItIsAskedTo) {
    std::string data = Files::DataFolder() + "/player", program = BuildFolder() + "/lumaron";
    pid_t child = fork();
    if (child == 0) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);  // a window that nobody sees
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        execl(program.c_str(), program.c_str(), "--data", data.c_str(), nullptr);
        _exit(9);
    }
    // The window is open once the program listens for the end.
    auto listens = [&] {
        std::ifstream status("/proc/" + std::to_string(child) + "/status");
        for (std::string line; std::getline(status, line);)
            if (line.rfind("SigCgt:", 0) == 0)
                return (std::stoull(line.substr(7), nullptr, 16) >> (SIGTERM - 1) & 1) != 0;
        return false;
    };
    for (int i = 0; i < 3000 && !listens(); i++) usleep(10000);
    usleep(500000);
    kill(child, SIGTERM);
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFEXITED(status));
    EXPECT_EQ(WEXITSTATUS(status), 0);
    EXPECT_TRUE(Files::Exists(data + "/preferences.xml"));
}
