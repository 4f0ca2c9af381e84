#include "engine/core/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <set>

namespace engine {

static LogLevel leastPrinted = LogLevel::Warning;
static std::vector<Log::Listener>& Listeners() {
    static auto* list = new std::vector<Log::Listener>();
    return *list;
}

void Log::Write(LogLevel level, std::string_view text) {
    static auto* mutex = new std::recursive_mutex();  // workers log too; a listener may log again
    std::lock_guard lock(*mutex);
    static const char* const names[] = {"info", "warning", "error"};
    if (level >= leastPrinted)
        std::fprintf(stderr, "%s: %.*s\n", names[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
    for (size_t i = 0; i < Listeners().size(); i++) Listeners()[i](level, text);
}

void Log::Listen(Listener listener) {
    if (listener) Listeners().push_back(std::move(listener));
    else Listeners().clear();
}
void Log::Print(LogLevel least) { leastPrinted = least; }

static int failures = 0;
int Log::Failures() { return failures; }

void LogCurrentError(std::string_view place) {
    failures++;
    std::string text(place);
    try {
        throw;
    } catch (const std::exception& e) {
        text += ": ";
        text += e.what();
    } catch (...) {
        text += ": unknown error";
    }
    Log::Error(text);
}

void Unbuilt(const char* operation) {
    static auto* said = new std::set<std::string>();
    if (said->insert(operation).second) Log::Info(std::string(operation) + " is not built yet");
}

}  // namespace engine
