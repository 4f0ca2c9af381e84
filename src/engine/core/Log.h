// One log for the engine and the game. Lines go to standard error and to whoever listens (tests, on-screen
// log).
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Info, Warning, Error };

class Log {
public:
    static void Write(LogLevel level, std::string_view text);
    static void Info(std::string_view text) { Write(LogLevel::Info, text); }
    static void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
    static void Error(std::string_view text) { Write(LogLevel::Error, text); }

    /// For a line that belongs to the normal course whatever its level: it is kept off the terminal.
    static void WriteQuietly(LogLevel level, std::string_view text);
    /// From now on warnings and errors also go into this file, which starts empty.
    static void OpenFile(const std::string& path);

    using Listener = std::function<void(LogLevel, std::string_view)>;
    /// An empty one sends all listeners away.
    static void Listen(Listener listener);
    /// Lines below this level are not printed; listeners still get them. Default: Warning.
    static void Print(LogLevel least);
    /// How many errors have ended a call so far.
    static int Failures();
    /// How many errors were written so far, the quiet ones left out.
    static int Errors();
};

/// Runs `call`; an error that leaves it is logged with `place` and ends that call only. False then.
template <class F>
bool Guard(const char* place, F&& call);

/// Logs the error being handled. Call it inside a catch block.
void LogCurrentError(std::string_view place);

template <class F>
bool Guard(const char* place, F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentError(place);
        return false;
    }
}

}  // namespace engine
