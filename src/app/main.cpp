#include <SDL.h>

#include <cstdio>
#include <filesystem>
#include <random>

#include "app/Events.h"
#include "app/Options.h"
#include "app/Start.h"
#include "app/Tour.h"
#include "engine/audio/Audio.h"
#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "sdk/local/LocalPhone.h"

using namespace engine;

static constexpr const char* kTitle = "Lumaron";

static int Refuse(const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    return 2;
}

/// "" when files can be written there; the folder is made when it is missing.
static std::string TryFolder(std::string& folder) {
    std::error_code error;
    folder = std::filesystem::absolute(folder, error).lexically_normal().string();
    if (!Files::MakeFolder(folder)) return "Can't use the folder " + folder + ": it can't be made";
    std::string probe = folder + "/.lumaron-XXXXXX";
    int fd = ::mkstemp(probe.data());
    if (fd < 0) return "Can't use the folder " + folder + ": " + std::strerror(errno);
    ::close(fd);
    Files::Delete(probe);
    return "";
}

/// The content lies beside the program, or in the project that the program was built in.
static void FindFolders() {
    std::filesystem::path here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    Files::SetPackageFolder((here / "package").string());
    std::filesystem::path content = here / "content";
    if (!std::filesystem::exists(content)) content = here.parent_path().parent_path() / "content";
    Assets::AddFolder(content.string());
}

static void Run(float speed) {
    constexpr double kLongest = 0.1, kStep = 0.05, kShortest = 0.004;  // seconds
    uint64_t last = SDL_GetPerformanceCounter();
    while (!World::QuitAsked()) {
        auto frequency = static_cast<double>(SDL_GetPerformanceFrequency());
        last += static_cast<uint64_t>(Events::Take() * frequency);
        uint64_t now = SDL_GetPerformanceCounter();
        double seconds = now > last ? static_cast<double>(now - last) / frequency : 0;
        if (seconds < kShortest) {  // nothing slows the frames down: a screen without a rhythm of its own
            SDL_Delay(4);
            continue;
        }
        last = now;
        // A machine that hangs for a moment does not throw the game forward, but its clock goes on.
        if (seconds > kLongest) World::PassRealTime((seconds - kLongest) * static_cast<double>(speed));
        for (double left = std::min(seconds, kLongest) * static_cast<double>(speed); left > 0; left -= kStep)
            World::Frame(static_cast<float>(std::min(left, kStep)));
    }
}

/// "" when pictures can be drawn. Without a display the tour is played.
static std::string OpenDisplay(Options& options) {
    if (options.tour.empty() && options.shot.empty()) {
        bool there =
            std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER");
        if (there && Graphics::Open(Display::Window, options.width, options.height, kTitle)) return "";
        options.tour = "pictures";
        if (std::string why = TryFolder(options.tour); !why.empty()) return why;
        std::printf("There is no display here: the scripted tour plays without one. Its pictures go to %s\n",
                    options.tour.c_str());
        std::fflush(stdout);
    }
    if (!Graphics::Open(Display::Offscreen, options.width, options.height, kTitle))
        return "No pictures can be drawn here: OpenGL 3.3 is missing";
    Graphics::Open(Display::None, options.width, options.height, kTitle);
    return "";
}

static int Play(const Options& options) {
    std::string wrong = options.panel.empty() ? OpenFirstScene() : OpenPanel(options.panel);
    if (!wrong.empty()) return Refuse(wrong);
    if (!options.shot.empty()) {
        if (!options.panel.empty()) World::Frames(60);  // until it has opened
        return TakeShot(options.shot) ? 0 : 1;
    }
    if (!options.tour.empty()) return Tour::Play(options.tour) ? 0 : 1;

    Device::AllowBrowser(true);
    Device::SetScreenKeeper([](bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); });
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_StartTextInput();
    Audio::Open();
    Run(options.speed);
    return 0;
}

int main(int count, char** arguments) {
    Device::KeepFreedMemory();
    Options options;
    std::string wrong = options.Read({arguments + 1, arguments + count});
    if (!wrong.empty()) return Refuse(wrong);
    if (options.help) return std::fputs(Options::Help(), stdout), 0;
    if (wrong = TryFolder(options.data); !wrong.empty()) return Refuse(wrong);
    if (!options.tour.empty())
        if (wrong = TryFolder(options.tour); !wrong.empty()) return Refuse(wrong);

    if (wrong = OpenDisplay(options); !wrong.empty()) return Refuse(wrong);
    // The tour shows a new player's way, in a folder of its own that goes with the program.
    if (options.tour.empty() || options.dataGiven) Files::SetDataFolder(options.data);
    Preferences::Open(Files::DataFolder() + "/preferences.xml");
    Device::SetKind(options.device);
    Random::Seed(options.seed ? *options.seed : std::random_device()());
    FindFolders();
    LocalPhone::Install();

    int result = 1;
    Guard("the program ends", [&] { result = Play(options); });
    World::ReportQuit();
    World::Clear();
    Audio::Close();
    Graphics::Close();
    if (LocalPhone::restartAsked) ::execv("/proc/self/exe", arguments);
    return result;
}
