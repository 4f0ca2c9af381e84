/*
 * Plays the script tour.txt, one order a line. Play() splits a line into the order and what it
 * applies to, and Do() hands these to the scene, the panel, the automatic player or the screen
 * driver. A line that fails is logged with its number and the tour goes on, so one run can show
 * several faults.
 */
#include "app/Tour.h"

#include <cstdio>

#include "app/Start.h"
#include "devtools/AutoPlayer.h"
#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/ScreenFaults.h"

using namespace engine;

static constexpr float kLongestPlay = 600;  // seconds
static int pictures = 0;

// The number goes up even when the picture can't be written. A third shot named map becomes
// 03-map.png. A written picture still fails its line when faults are found on the screen.
static std::string Shoot(const std::string& folder, std::string_view name) {
    char number[16];
    std::snprintf(number, sizeof number, "%02d-", ++pictures);
    std::string file = folder + "/" + number + std::string(name) + ".png";
    return TakeShot(file) ? Join(FindScreenFaults(), "\n  ") : "can't write " + file;
}

/// "" when it went well.
static std::string Do(const std::string& folder, std::string_view order, std::string_view what) {
    // Splits at the first bar: "Name | Ann" gives "Name" and "Ann". Without a bar the second half
    // is empty.
    auto halves = [&] {
        size_t bar = what.find('|');
        return std::pair(Trim(what.substr(0, bar)),
                         bar == what.npos ? std::string_view() : Trim(what.substr(bar + 1)));
    };
    if (order == "scene") {
        World::LoadSceneNow(std::string(what));
        World::Frames(2);
        // Loading returns no result, so the scene's name afterwards tells whether it worked.
        return World::SceneName() == what ? "" : "there is no such scene";
    }
    if (order == "panel") return OpenPanel(std::string(what));
    if (order == "wait") {
        float seconds;
        if (!ParseFloat(what, seconds)) return "no number of seconds";
        // Waiting is counted in frames at 60 a second: 0.5 gives 30.
        World::Frames(static_cast<int>(seconds * 60));
        return "";
    }
    if (order == "play") return AutoPlayer::PlayUntil([&] { return AutoPlayer::Sees(what); }, kLongestPlay);
    if (order == "press") return ScreenDriver::Press(what);
    if (order == "type") return ScreenDriver::Type(halves().first, halves().second);
    if (order == "drag") return ScreenDriver::Drag(halves().first, halves().second);
    if (order == "key") return ScreenDriver::PressKey(what), "";
    if (order == "shot") return Shoot(folder, what);
    return "there is no such order";
}

bool Tour::Play(const std::string& folder) {
    auto script = Assets::GetText("tour.txt");
    if (!script) return false;
    int line = 0, refused = 0;
    for (auto& text : Split(*script, '\n')) {
        // Counted before empty lines and remarks are skipped, so that the number fits the file.
        line++;
        std::string_view order = Trim(text), what;
        if (order.empty() || order[0] == '#') continue;
        // Only the first blank splits, so names may hold blanks themselves.
        if (size_t blank = order.find(' '); blank != order.npos) {
            what = Trim(order.substr(blank));
            order = order.substr(0, blank);
        }
        std::string wrong = Do(folder, order, what);
        if (wrong.empty()) continue;
        refused++;
        Log::Error("tour.txt:" + std::to_string(line) + ": " + std::string(Trim(text)) + ": " + wrong);
    }
    int errors = refused + Log::Failures();
    std::printf("The tour left %d pictures in %s%s\n", pictures, folder.c_str(),
                errors ? (" and ran into " + std::to_string(errors) + " errors").c_str() : "");
    return errors == 0;
}
