#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <random>
#include <thread>

#include "app/Events.h"
#include "app/Options.h"
#include "app/PlayersWindow.h"
#include "app/Start.h"
#include "app/Tour.h"
#include "engine/audio/Audio.h"
#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/platform/Program.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "local/LocalPhone.h"
#include "title/ui/StartLoading.h"

using namespace engine;

static constexpr const char* kTitle = "Lumaron";
static bool fromDesktop = false;  ///< where nobody reads what is printed, and a window says it

static int Refuse(const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    if (!fromDesktop) return 2;
    if (SDL_Window* empty = SDL_GL_GetCurrentWindow()) SDL_HideWindow(empty);
    // The message reads no events, which is what SDL makes of a request to end.
    for (int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, SIG_DFL);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, kTitle, why.c_str(), nullptr);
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

/// False while another game plays in the folder. The locks go with the process, however that ends. Whoever
/// may look into the folder can lock it, so it counts only where its file can't be opened (root's, after a
/// run with sudo).
static bool LockFolder(const std::string& folder) {
    auto isTaken = [](int fd) { return ::flock(fd, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    const int file = ::open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const bool folderIsTaken = isTaken(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    return !(file < 0 ? folderIsTaken : isTaken(file));
}

/// Opens the save. Which of its files lies there and can't be read; "" when all can.
static std::string OpenSave(const std::string& folder) {
    const std::string save = folder + "/preferences.xml";
    if (!Preferences::Open(save)) return save;
    std::string text;
    for (const char* book : {"/phone/state.json", "/phone/ranks.json"})
        if (const std::string file = folder + book; !Files::Read(file, text) && !Files::IsMissing(file))
            return file;
    return "";
}

/// The content lies in the project that the program was built in, or where a desktop keeps it: for
/// /usr/games/lumaron in /usr/share/games/lumaron.
static void FindFolders() {
    std::error_code error;  // a folder that others may not look into counts as missing
    const std::filesystem::path here = std::filesystem::path(Program::File()).parent_path();
    std::filesystem::path package = here / "package", content = here.parent_path().parent_path() / "content";
    if (const auto installed = here.parent_path() / "share/games/lumaron";
        std::filesystem::exists(installed, error)) {
        package = installed / "package";
        content = installed / "content";
    }
    Files::SetPackageFolder(package.string());
    Assets::AddFolder(content.string());
}

static double Now() {
    return static_cast<double>(SDL_GetPerformanceCounter()) /
           static_cast<double>(SDL_GetPerformanceFrequency());
}

static void Run(double speed) {
    constexpr double kLongest = 0.1, kStep = 0.05, kFrame = 1.0 / 60;  // seconds
    constexpr double kShortest = 1.0 / 250;  // some drivers only claim to wait for the screen
    Graphics::RestWhenStill(true);
    double last = Now(), keptAt = last;
    while (!World::QuitAsked()) {
        const double pace = Graphics::WaitedForScreen() ? kShortest : kFrame;
        if (double early = last + pace - Now(); early > 0)
            std::this_thread::sleep_for(std::chrono::duration<double>(early));
        last += Events::Take();
        const double now = Now(), seconds = now - std::exchange(last, now);
        if (now - keptAt >= 1) {  // a hard end forgets no window
            keptAt = now;
            PlayersWindow::Remember();
        }
        // A machine that hangs for a moment does not throw the game forward, but its clock goes on.
        if (seconds > kLongest) World::PassRealTime((seconds - kLongest) * speed);
        for (double left = std::min(seconds, kLongest) * speed; left > 0; left -= kStep) {
            if (left > kStep) Graphics::SkipNextFrame();
            World::Frame(static_cast<float>(std::min(left, kStep)));
        }
    }
}

/// "" when pictures can be drawn. Without a display the tour is played.
static std::string OpenDisplay(Options& options) {
    if (options.tour.empty() && options.shot.empty()) {
        bool there =
            std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER");
        if (there && Graphics::Open(Display::Window, options.width, options.height, kTitle)) return "";
        if (options.desktop) return "The game can't open its window: this display has no OpenGL 3.3";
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
    const int errorsBefore = Log::Errors();
    std::string wrong = options.panel.empty() ? OpenFirstScene() : OpenPanel(options.panel);
    if (!wrong.empty()) return Refuse(wrong);
    if (!options.shot.empty()) {
        if (!options.panel.empty()) World::Frames(60);  // until it has opened
        return TakeShot(options.shot) && Log::Errors() == errorsBefore ? 0 : 1;
    }
    if (!options.tour.empty()) return Tour::Play(options.tour) ? 0 : 1;

    Device::AllowBrowser(true);
    Device::SetScreenKeeper([](bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); });
    PlayersWindow::Open(Files::DataFolder(), options.sizeGiven, options.fullScreen);
    Events::Open();
    Audio::Open();
    // A terminal that goes away ends the game as a request to end does.
    std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    Run(static_cast<double>(options.speed));
    return StartLoading::failed ? Refuse("The game can't start: its content is missing or damaged") : 0;
}

int main(int count, char** arguments) {
    Device::KeepFreedMemory();
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads the errors may end before the game
    Options options;
    std::string wrong = options.Read({arguments + 1, arguments + count});
    fromDesktop = options.desktop;
    if (!wrong.empty()) return Refuse(wrong);
    if (options.help) return std::fputs(Options::Help(), stdout), 0;
    // A folder that was there before the game is as open as its owner wants it.
    if (!options.dataGiven || !Files::Exists(options.data)) Files::MakePrivateFolder(options.data);
    if (wrong = TryFolder(options.data); !wrong.empty()) return Refuse(wrong);
    if (!options.tour.empty())
        if (wrong = TryFolder(options.tour); !wrong.empty()) return Refuse(wrong);

    if (wrong = OpenDisplay(options); !wrong.empty()) return Refuse(wrong);
    // The tour shows a new player's way, in a folder of its own that goes with the program.
    if (options.tour.empty() || options.dataGiven) Files::SetDataFolder(options.data);
    if (!LockFolder(Files::DataFolder()))
        return Refuse("The game is running already with " + Files::DataFolder());
    Log::OpenFile(Files::DataFolder() + "/log.txt");
    for (const char* made : {"/lock", "/log.txt"})
        Files::GiveToOwnerOf(Files::DataFolder(), Files::DataFolder() + made);
    if (const std::string closed = OpenSave(Files::DataFolder()); !closed.empty())
        return Refuse("Can't read the saved game " + closed + ". It may belong to another user.");
    Device::SetKind(options.device);
    Random::Seed(options.seed ? *options.seed : std::random_device()());
    std::error_code error;
    Program::RunsFrom(std::filesystem::read_symlink("/proc/self/exe", error));
    FindFolders();
    LocalPhone::Install();

    int result = 1;
    Guard("the program ends", [&] { result = Play(options); });
    World::ReportQuit();
    World::Clear();
    Preferences::Flush();  // what was saved while being destroyed
    Audio::Close();
    PlayersWindow::Remember(true);
    Graphics::Close();
    if (LocalPhone::restartAsked) ::execv(Program::File().c_str(), arguments);
    return result;
}
