// What the stand-in's web services share. Each service is a desk in a source file of its own.
#pragma once
#include <functional>
#include <memory>

#include "engine/platform/Bridge.h"
#include "local/LocalJson.h"
#include "shell/base/KeptMoment.h"

namespace local {

using Arguments = PhoneArguments;

std::string Now();

// ---- What is kept of the time. The phone's date may be wrong for a while, and be put right again. So a
// moment is read as a PhoneMoment, and what belongs to a day, a week or a month is kept under its date.

constexpr int64_t kDayTicks = 86400 * TimeSpan::kSecond;
/// The Monday that its week begins with.
DateTime WeekOf(DateTime day);
/// Numbers of days and weeks, as records and names hold them.
constexpr int64_t DayNumber(DateTime day) { return day.ticks / kDayTicks; }
constexpr int64_t WeekNumber(DateTime day) { return DayNumber(day) / 7; }
DateTime DayOfNumber(double day);
/// In `periods`: what belongs to the one that begins then. Each finds its own again, whatever the clock has
/// shown meanwhile. Made when there is none; beyond `most` the first ones are forgotten.
Json& Under(Json& periods, DateTime begin, size_t most);

/// A number that stays the same for the same text, on every device.
uint32_t Hash(std::string_view text);

std::string TextAt(const Arguments& arguments, size_t index);
int IntAt(const Arguments& arguments, size_t index);
float FloatAt(const Arguments& arguments, size_t index);

Json Ok(Json data = nullptr);
Json Failed(int status, const std::string& message);

/// False, and `object` stays, when the text is no JSON object.
bool ReadObject(const std::string& text, Json& object);

struct Store {
    Store();
    Json known;                  ///< what comes with the game
    Json kept = Json::object();  ///< what the player changed
    std::string folder;

    std::string File() const { return folder + "/state.json"; }
    void Save() const;
    /// The moment that something has run since. One that lies ahead is now from here on.
    PhoneMoment Since(Json& time);
    std::string Uid() const;
    /// The profile text as it was uploaded last, under the name that was given last.
    std::string MyProfile() const;
    std::string MyName() const { return Split(MyProfile(), '+')[0]; }
    /// Answers a request of any desk, as the game would get it.
    Json Ask(const std::string& request, const Arguments& arguments = {}) {
        return requests.at(request)(arguments);
    }

    std::map<std::string, std::function<Json(const Arguments&)>> requests;
};

/// The profile text that the game's own save uses, of one of known["players"].
std::string Profile(const Json& player);

class Desk {
public:
    explicit Desk(Store& of) : store(of), known(of.known), kept(of.kept), folder(of.folder) {}
    virtual ~Desk() = default;

protected:
    void Save() const { store.Save(); }
    std::string Uid() const { return store.Uid(); }
    std::string MyName() const { return store.MyName(); }

    Store& store;
    const Json& known;
    Json& kept;
    const std::string& folder;
};

/// In a desk's constructor: its member function answers the request of that name.
#define SERVE_AS(request, function) \
    store.requests[request] = [this](const Arguments& a) { return function(a); }
#define SERVE(function) SERVE_AS(#function, function)

std::unique_ptr<Desk> OpenAccountDesk(Store& store);
std::unique_ptr<Desk> OpenArchiveDesk(Store& store);
std::unique_ptr<Desk> OpenArenaDesk(Store& store);
std::unique_ptr<Desk> OpenGuildDesk(Store& store);
std::unique_ptr<Desk> OpenMailDesk(Store& store);
std::unique_ptr<Desk> OpenProfileDesk(Store& store);

}  // namespace local
