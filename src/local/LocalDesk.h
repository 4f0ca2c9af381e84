// What the stand-in's web services share. Each service is a desk in a source file of its own.
#pragma once
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>

#include "engine/platform/Bridge.h"
#include "shell/base/Prelude.h"

namespace local {

/// Read a const one with at(): what is kept may be damaged, and [] ends the program where a member lacks.
using Json = nlohmann::ordered_json;
using Arguments = PhoneArguments;

std::string Dump(const Json& json);
/// Discarded when the text is no JSON, or nested so deeply that whoever works with it runs out of stack.
Json Parse(const std::string& text);
std::string Now();
/// Goes up each Monday.
int64_t Week();
/// A number that stays the same for the same text, on every device.
uint32_t Hash(std::string_view text);

std::string TextAt(const Arguments& arguments, size_t index);
int IntAt(const Arguments& arguments, size_t index);
float FloatAt(const Arguments& arguments, size_t index);

Json Ok(Json data = nullptr);
Json Failed(int status, const std::string& message);

struct Store {
    Store();
    Json known;  ///< what comes with the game
    Json kept;   ///< what the player changed
    std::string folder;

    void Save() const;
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
