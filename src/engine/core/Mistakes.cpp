/*
 * Remembers the call stack of a mistake as bare addresses and turns them into readable places on
 * request. NoteMistake() overwrites the one shared stack, and PlaceOfMistake() runs eu-addr2line
 * on the addresses it hasn't met before, joins up to four places and empties the stack. Without
 * TRACE_MISTAKES both functions do nothing.
 */
#include "engine/core/Mistakes.h"

#ifdef TRACE_MISTAKES
#include <execinfo.h>
#include <unistd.h>

#include <array>
#include <cstdio>
#include <map>
#include <vector>

namespace engine {

static std::array<void*, 24> calls;
static int callCount = 0;

void NoteMistake() { callCount = backtrace(calls.data(), static_cast<int>(calls.size())); }

/// "Class::Method (src/folder/File.cpp:12)", "" for what isn't the project's or only leads to mistakes.
static std::string Shown(const std::string& name, const std::string& line) {
    // Frames of the core are left out, so the list starts at the code that called into it.
    if (line.find("/engine/core/") != line.npos) return "";
    for (const char* folder : {"/src/", "/tests/"})
        if (size_t file = line.find(folder); file != line.npos)
            return name.substr(0, name.find('(')) + " (" + line.substr(file + 1, line.rfind(':') - file - 1) +
                   ")";
    return "";
}

/// Without its end.
static std::string ReadLine(std::FILE* from) {
    char line[2048];
    if (!std::fgets(line, sizeof line, from)) return "";
    std::string text = line;
    while (!text.empty() && text.back() == '\n') text.pop_back();
    return text;
}

std::string PlaceOfMistake() {
    static std::map<void*, std::string> known;
    std::vector<void*> asked;
    std::string command = "eu-addr2line -C -f -e /proc/" + std::to_string(getpid()) + "/exe";
    for (int i = 0; i < callCount; i++) {
        char* call =
            static_cast<char*>(calls[static_cast<size_t>(i)]) - 1;  // it holds where the call returns to
        // Stored back because the lookup below uses the same address as its key. Emptying the
        // stack at the end keeps it from being lowered twice.
        calls[static_cast<size_t>(i)] = call;
        if (known.contains(call)) continue;
        char text[32];
        std::snprintf(text, sizeof text, " %p", static_cast<void*>(call));
        command += text;
        asked.push_back(call);
    }
    if (!asked.empty()) {
        if (std::FILE* answer = popen((command + " 2>/dev/null").c_str(), "r")) {
            for (void* call : asked) {
                // With -f each address is answered by two lines, function first and place second.
                // The name needs a statement of its own, as the order in which arguments are
                // evaluated isn't fixed.
                const std::string name = ReadLine(answer);
                known[call] = Shown(name, ReadLine(answer));
            }
            pclose(answer);
        }
    }
    constexpr int kMost = 4;
    std::string places;
    // Counts places that are shown, not frames, so skipped frames don't use up the four.
    for (int i = 0, shown = 0; i < callCount && shown < kMost; i++) {
        const std::string& place = known[calls[static_cast<size_t>(i)]];
        if (place.empty()) continue;
        places += (shown++ ? ", called by " : "") + place;
    }
    callCount = 0;
    return places;
}

}  // namespace engine
#else
namespace engine {
void NoteMistake() {}
std::string PlaceOfMistake() { return ""; }
}  // namespace engine
#endif
