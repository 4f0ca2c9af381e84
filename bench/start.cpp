// From the start of the program to its first picture, against a process that only opens the same display.
#include <SDL.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>

#include "bench/Compare.h"

// Compares the time the game takes to its first picture with that of a bare process that opens a
// window and a graphics context. The bare process is this same program: TimeOf starts it with an
// environment variable set, and the initializer of only sees that before main, opens the display
// and leaves. Nine turns run both programs in alternation, and the quickest times are divided.
static constexpr const char* kOnlyDisplay = "BENCH_ONLY_DISPLAY";

/// This program, started with that variable set, is the other process.
static const bool only = [] {
    if (!std::getenv(kOnlyDisplay)) return false;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
    bool opened = window && SDL_GL_CreateContext(window);
    // _exit ends the process here, so neither main nor any destructor runs; code 1 tells TimeOf
    // that no context came about.
    _exit(opened ? 0 : 1);
}();

static double TimeOf(const std::vector<std::string>& command) {
    auto start = std::chrono::steady_clock::now();
    pid_t child = fork();
    if (child == 0) {
        std::vector<char*> arguments;
        for (auto& a : command) arguments.push_back(const_cast<char*>(a.c_str()));
        // execv finds the end of the arguments by this null.
        arguments.push_back(nullptr);
        execv(arguments[0], arguments.data());
        // Reached only when execv fails; the parent sees the code and throws.
        _exit(9);
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (status != 0) throw std::runtime_error(command[0] + " failed");
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

static Compare start("start to first picture, without a display", "a process that only opens one", AtMost(2),
                     [] {
                         // The game lies one folder above this program's own: build/bench/run
                         // leads to build/lumaron.
                         std::filesystem::path self = std::filesystem::read_symlink("/proc/self/exe");
                         std::string folder = std::filesystem::temp_directory_path() / "lumaron-bench";
                         std::vector<std::string> program = {self.parent_path().parent_path() / "lumaron",
                                                             "--data", folder, "--shot",
                                                             folder + "/shot.png"};
                         TimeOf(program);  // makes the player's folder
                         double ours = 1e9, other = 1e9;
                         for (int i = 0; i < 9; i++) {  // by turns, so that a busy moment hits both
                             ours = std::min(ours, TimeOf(program));
                             // The child inherits the variable; it is unset again before the
                             // game's next start.
                             setenv(kOnlyDisplay, "1", 1);
                             other = std::min(other, TimeOf({self}));
                             unsetenv(kOnlyDisplay);
                         }
                         std::filesystem::remove_all(folder);
                         return ours / other;
                     });
