/*
 * Sends each log line through Put(), which holds one lock while it counts errors, prints, writes
 * the log file and calls the listeners in the order they were added. LogCurrentError() turns a
 * caught exception into such lines, which is how Guard() in the header reports a call that failed.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <exception>
#include <mutex>

#include "engine/core/Mistakes.h"
#include "engine/core/Ref.h"

namespace engine {

static LogLevel leastPrinted = LogLevel::Warning;
static std::vector<Log::Listener>& Listeners() {
    static auto* list = new std::vector<Log::Listener>();
    return *list;
}

static std::FILE* file = nullptr;
static std::atomic<int> errors = 0;

static void Put(LogLevel level, std::string_view text, bool quiet) {
    static auto* mutex = new std::recursive_mutex();  // workers log too; a listener may log again
    std::lock_guard lock(*mutex);
    static const char* const names[] = {"info", "warning", "error"};
    auto print = [&](std::FILE* to) {
        std::fprintf(to, "%s: %.*s\n", quiet ? "note" : names[static_cast<int>(level)],
                     static_cast<int>(text.size()), text.data());
        std::fflush(to);
    };
    // Counted before the listeners run, so one that asks Errors() finds its own line included. The
    // counter is atomic because Errors() reads it without the lock.
    if (level == LogLevel::Error && !quiet) errors++;
    if (level >= leastPrinted && !quiet) print(stderr);
    if (level >= LogLevel::Warning && file) print(file);
    for (size_t i = 0; i < Listeners().size(); i++) Listeners()[i](level, text);
}

void Log::Write(LogLevel level, std::string_view text) { Put(level, text, false); }
void Log::WriteQuietly(LogLevel level, std::string_view text) { Put(level, text, true); }
void Log::OpenFile(const std::string& path) {
    if (file) std::fclose(file);
    std::rename(path.c_str(), (path + ".old").c_str());  // it may tell why the last run ended
    // The "e" flag keeps programs started from here from inheriting the file. If opening fails,
    // file is null and Put() skips this output.
    file = std::fopen(path.c_str(), "we");
}
int Log::Errors() { return errors; }

void Log::Listen(Listener listener) {
    if (listener)
        Listeners().push_back(std::move(listener));
    else
        Listeners().clear();
}
void Log::Print(LogLevel least) { leastPrinted = least; }

static int failures = 0;
int Log::Failures() { return failures; }

void LogCurrentError(std::string_view place) {
    failures++;
    std::string text(place), where;
    try {
        // Throws the current exception again to sort it by type. Outside a catch block this would
        // end the program.
        throw;
    } catch (const std::exception& e) {
        text += ": ";
        text += e.what();
        // For these two kinds the noted calls are looked up as well, which also clears the note.
        if (dynamic_cast<const std::logic_error*>(&e) || dynamic_cast<const NoneError*>(&e))
            where = PlaceOfMistake();
    } catch (...) {
        text += ": unknown error";
    }
    Log::Error(text);
    if (!where.empty()) Log::Warning("  in " + where);
}

}  // namespace engine
