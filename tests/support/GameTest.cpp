/*
 * Gives each test a fresh engine: its own data folder, no display, a fixed seed and date, and a
 * scripted phone. SetUp installs these in the engine's global state and TearDown takes the world,
 * random source and phone out again, so one fixture can be active at a time. Time moves only when
 * a test asks for it, through Frames, Wait or the helpers that call them.
 */
#include "support/GameTest.h"

#include <cstdlib>
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/platform/Device.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/ScreenFaults.h"
#include "support/Folders.h"
#include "support/Processes.h"

using namespace engine;

// The log listener stays for the whole process and finds the current test through this; between
// tests it is null and lines are dropped.
static GameTest* running = nullptr;

void GameTest::SetUp() {
    static bool listening = false;
    // A second listener would record each line twice.
    if (!std::exchange(listening, true))
        Log::Listen([](LogLevel level, std::string_view text) {
            if (!running) return;
            running->log.emplace_back(text);
            if (level == LogLevel::Error) running->errors.emplace_back(text);
        });
    // Set before the rest, so that errors logged during the setup are recorded too.
    running = this;

    if (IsPart()) {
        // A part works in a folder named by the environment, which must be set. TearDown leaves
        // that folder in place.
        data = std::getenv(kPartFolder);
    } else {
        std::string folder = (std::filesystem::temp_directory_path() / "game-test-XXXXXX").string();
        // mkdtemp writes the final name into the string itself. On failure data stays empty, which
        // TearDown checks before it deletes anything.
        ASSERT_TRUE(mkdtemp(folder.data())) << "no temporary folder";
        data = folder;
    }
    Files::SetDataFolder(data);
    Files::SetPackageFolder(BuildFolder() + "/package");
    // Opened only once data is known, since the file lies in that folder.
    Preferences::Open(data + "/preferences.xml");

    Graphics::Open(Display::None, 1280, 720, "test");
    Assets::ClearFolders();
    Assets::AddFolder(ContentFolder());
    Random::Seed(1);
    Date(2024, 5, 6, 12);
    Device::SetKind(DeviceKind::Phone);
    Device::SetNetwork(true);
    phone = std::make_shared<ScriptedPhone>();
    Bridge::SetPhone(phone);
}

void GameTest::TearDown() {
    // The world goes first, while phone and preferences are still there for whatever its objects
    // do at their end.
    World::Clear();
    Random::SetSource(nullptr);
    Bridge::SetPhone(nullptr);
    Preferences::Flush();
    running = nullptr;
    std::error_code ignored;
    if (data.empty() || IsPart()) return;
    // A folder that can't be removed doesn't fail the test.
    for (const std::string& folder : {data, data + "-cloud"}) std::filesystem::remove_all(folder, ignored);
}

void GameTest::Draws(std::initializer_list<double> draws) {
    Random::SetSource(std::make_shared<ScriptedRandom>(draws));
}
void GameTest::Date(int year, int month, int day, int hour, int minute, int second) {
    Time::SetDate(DateTime(year, month, day, hour, minute, second));
}

std::string GameTest::Errors() const { return Join(errors, "\n"); }
bool GameTest::Logged(std::string_view part) const {
    return std::any_of(log.begin(), log.end(),
                       [&](auto& line) { return line.find(part) != std::string::npos; });
}
void GameTest::ClearLog() {
    log.clear();
    errors.clear();
}

void GameTest::Frames(int count) { World::Frames(count); }
// Rounded up, so any positive time plays at least one frame: 0.01 seconds is 0.6 of a frame and
// plays one.
void GameTest::Wait(float seconds) { World::Frames(static_cast<int>(std::ceil(seconds * 60))); }

Ref<Object> GameTest::Show(const std::string& panel) {
    Ref<Object> object = Assets::ShowAlone(panel);
    EXPECT_TRUE(object) << "there is no panel " << panel;
    Frames();
    return object;
}

// The driver answers with the reason why a press failed, and an empty string means it worked.
void GameTest::Press(const std::string& path) { EXPECT_EQ(ScreenDriver::Press(path), ""); }

std::string GameTest::Shot(const std::string& name) {
    if (Graphics::Kind() == Display::None &&
        !Graphics::Open(Display::Offscreen, Graphics::Width(), Graphics::Height(), "test")) {
        ADD_FAILURE() << "no offscreen picture can be drawn here";
        return "";
    }
    // A frame has to pass on the newly opened display before there is a picture to take.
    Frames();
    std::string file = BuildFolder() + "/shots/" + name + ".png";
    Files::MakeFolder(BuildFolder() + "/shots");
    EXPECT_TRUE(WritePicture(file, Graphics::TakePicture()));
    // A picture is also a check: each fault found on the screen fails the test.
    for (auto& fault : FindScreenFaults()) ADD_FAILURE() << name << ": " << fault;
    // Drawing is slow: the frames up to the next picture do without.
    Graphics::Open(Display::None, Graphics::Width(), Graphics::Height(), "test");
    return file;
}
