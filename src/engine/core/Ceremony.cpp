/*
 * Keeps the running ceremonies, one entry for each stage, and tells whether game time should run
 * ahead. NextPart counts an entry's parts, a press sets the part to reach, and IsHurried()
 * compares the two. Entries whose stage is gone or off are dropped when presses or the state are
 * asked for.
 */
#include "engine/core/Ceremony.h"

#include <climits>

#include "engine/core/Time.h"

namespace engine {

namespace {

struct Running {
    Ref<Object> stage;
    Ceremony::Kind kind;
    int presses = 0, part = 0;
    int goal = 0;       ///< time runs ahead until this part has begun
    double latest = 0;  ///< game time: one that never ends doesn't carry the game off
};
std::vector<Running> all;

struct {
    int presses = 0;
    double at = -1;  ///< real time
    Ref<Object> stage;
} lastEnd;

Running* Find(const Object& stage) {
    auto found = std::ranges::find_if(all, [&](const Running& r) { return r.stage == &stage; });
    return found == all.end() ? nullptr : &*found;
}

void ForgetHidden() {
    std::erase_if(all, [](const Running& r) { return !r.stage || !r.stage->IsOn(); });
}

// A first press during part 2 sets the goal to 3, so the hurry ends with the next NextPart. A
// second sets INT_MAX, which no part reaches: it lasts until End or the time limit.
void Hurry(Running& one) {
    constexpr double kMostSeconds = 30;
    one.goal = ++one.presses > 1 ? INT_MAX : one.part + 1;
    one.latest = Time::ExactNow() + kMostSeconds;
}

}  // namespace

void Ceremony::Begin(Object& stage, Kind kind) {
    constexpr double kAtOnce = 0.1;
    std::erase_if(all, [&](const Running& r) { return r.stage == &stage; });
    all.push_back({&stage, kind});
    // Carries the presses over, but not the goal: after one press in the old ceremony, the next
    // press here already leads to the end.
    if (Time::RealNow() - lastEnd.at < kAtOnce) all.back().presses = lastEnd.presses;
}

void Ceremony::NextPart(const Object& stage) {
    if (Running* one = Find(stage)) one->part++;
}

void Ceremony::End(const Object& stage) {
    Running* one = Find(stage);
    if (!one) return;
    lastEnd = {one->presses, Time::RealNow(), one->stage};
    std::erase_if(all, [&](const Running& r) { return r.stage == &stage; });
}

void Ceremony::Shorten(const Object& stage) {
    if (Running* one = Find(stage)) Hurry(*one);
}

bool Ceremony::IsRunning() {
    ForgetHidden();
    return !all.empty();
}

bool Ceremony::HasLedTo(const Object& button, double seconds) {
    return lastEnd.stage && button.IsBelow(lastEnd.stage.Get()) && Time::RealNow() - lastEnd.at < seconds;
}

bool Ceremony::Take(const std::function<bool(Object&)>& isMeant) {
    ForgetHidden();
    // Goes from the newest to the oldest. One that lets presses pass is hurried and the search
    // goes on, so a single press can hurry several.
    for (size_t i = all.size(); i-- > 0;) {
        if (all[i].kind == TakesPresses && !isMeant(*all[i].stage)) continue;
        Hurry(all[i]);
        if (all[i].kind == TakesPresses) return true;
    }
    return false;
}

bool Ceremony::IsHurried() {
    ForgetHidden();
    // At a time scale of 0 nothing is hurried, so a halted game stays halted.
    return Time::Scale() > 0 && std::ranges::any_of(all, [](const Running& r) {
               return r.part < r.goal && Time::ExactNow() < r.latest;
           });
}

}  // namespace engine
