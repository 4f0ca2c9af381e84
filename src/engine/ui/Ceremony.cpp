/*
 * Keeps the list of shows that run on their stages and lets a touch or a key hurry the game
 * through them. Begin, NextPart and End report how far a show is. A press that counts raises the
 * show's goal in Shorten, which hands WantsToRunAhead to RunAheadWhile as the condition. That
 * holds until the part has reached the goal, the show has gone or its time limit is over.
 */
#include "engine/ui/Ceremony.h"

#include <climits>

#include "engine/core/RunAhead.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Touches.h"

namespace engine {

namespace {

struct Running {
    Ref<Object> stage;
    Ceremony::Kind kind;
    double since;  ///< real time
    int presses = 0, part = 0;
    // Starts equal to `part`, so a show isn't hurried before its first press.
    int goal = 0;       ///< time runs ahead until this part has begun
    double latest = 0;  ///< game time: a show that never ends doesn't carry the game off
};
std::vector<Running> shows;

struct {
    int presses = 0;
    double at = -1;  ///< real time
} lastEnd;

// The pointer leads into the vector, so it is stale once a show is added or erased.
Running* Find(const Object& stage) {
    auto found = std::ranges::find_if(shows, [&](const Running& r) { return r.stage == &stage; });
    return found == shows.end() ? nullptr : &*found;
}

void ForgetHidden() {
    std::erase_if(shows, [](const Running& r) { return !r.stage || !r.stage->IsOn(); });
}

bool WantsToRunAhead() {
    ForgetHidden();
    const auto isAwaited = [](const Running& r) { return r.part < r.goal && Time::ExactNow() < r.latest; };
    // At a time scale of 0 game time stands still, and `latest` would never be reached.
    if (Time::Scale() <= 0 || std::ranges::none_of(shows, isAwaited)) return false;
    Graphics::SkipNextFrame();
    return true;
}

void Shorten(Running& show) {
    constexpr double kMostSeconds = 30;
    // In part 2 the first press sets the goal to 3; a second one sets INT_MAX, which means to the
    // end.
    show.goal = ++show.presses > 1 ? INT_MAX : show.part + 1;
    show.latest = Time::ExactNow() + kMostSeconds;
    RunAheadWhile(&WantsToRunAhead);
}

/// The last one lies on top. Those that let presses pass hear of each.
bool Take(const std::function<bool(const Running&)>& isMeant) {
    // The callers only ask whether the list is empty, and it may still hold shows whose stage is
    // off or gone.
    ForgetHidden();
    for (size_t i = shows.size(); i-- > 0;) {
        if (shows[i].kind == Ceremony::TakesPresses && !isMeant(shows[i])) continue;
        Shorten(shows[i]);
        if (shows[i].kind == Ceremony::TakesPresses) return true;
    }
    return false;
}

/// Nothing of another screen lies there, but for what only keeps fingers from this one.
bool IsSeen(const Running& show, Object* over) {
    return !over || show.stage == over || over->IsBelow(show.stage.Get()) ||
           (!TouchedFrom(over) && FillsScreen(*over));
}

}  // namespace

void Ceremony::Begin(Object& stage, Kind kind) {
    constexpr double kAtOnce = 0.1;
    std::erase_if(shows, [&](const Running& r) { return r.stage == &stage; });
    shows.push_back({&stage, kind, Time::RealNow()});
    // A show that follows another within 0.1 seconds goes on counting its presses: after one press
    // there, the first press here already runs to the end.
    if (Time::RealNow() - lastEnd.at < kAtOnce) shows.back().presses = lastEnd.presses;
}

void Ceremony::NextPart(const Object& stage) {
    if (Running* show = Find(stage)) show->part++;
}

void Ceremony::End(const Object& stage) {
    Running* show = Find(stage);
    if (!show) return;
    // Copied before the erase, since `show` points into the vector.
    lastEnd = {show->presses, Time::RealNow()};
    std::erase_if(shows, [&](const Running& r) { return r.stage == &stage; });
}

void Ceremony::Shorten(const Object& stage) {
    if (Running* show = Find(stage)) ::engine::Shorten(*show);
}

bool Ceremony::IsRunning() {
    ForgetHidden();
    return !shows.empty();
}

bool Ceremony::TakesTouch(Object* over) {
    if (shows.empty()) return false;
    Object* target = TouchedFrom(over);
    // A press on a control that doesn't fill the screen is left to that control, though shows that
    // let presses pass are still shortened by it.
    const bool isButton = target && target->Get<Control>() && !FillsScreen(*target);
    return Take([&](const Running& show) { return !isButton && IsSeen(show, over); });
}

bool Ceremony::TakesKey() {
    if (shows.empty()) return false;
    // A key has no place on the screen, so what lies in the middle decides whether the show is
    // seen.
    Ref<Object> over = ScreenObjectAt(Device::ScreenSize() / 2);
    return Take([&](const Running& show) { return KeysCountSince(show.since) && IsSeen(show, over.Get()); });
}

}  // namespace engine
