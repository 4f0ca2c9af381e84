// Plays a list of steps without ever running a frame itself, so that it works in the program's own loop too.
#pragma once
#include "shell/base/Prelude.h"

/// A control to press, named as for ScreenDriver, or one of
///
///     ?CONTROL    only if it comes up      key NAME            type FIELD|TEXT     wait SECONDS
///     open PANEL  by the panel manager     until CONTROL: a battle may lie between
///     home        out of whatever is open, to the title or the main screen
///
/// or a piece of code for what no finger does.
struct Step {
    Step(const char* text) : text(text) {}
    Step(std::string text) : text(std::move(text)) {}
    Step(void (*call)()) : call(call) {}
    std::string text;
    void (*call)() = nullptr;
};
using Steps = List<Step>;

class Hand {
public:
    void Begin(Steps steps);
    /// Once after each frame. False when the steps are over, or one of them could not be done.
    bool Move();
    /// That step and what stood in its way; "" when all were done.
    const std::string& Trouble() const { return trouble_; }
    /// Whether the next move ends a tap on that control.
    bool IsLettingGoOf(std::string_view control) const { return touched_ == control; }

private:
    /// "" when it is done.
    std::string Try(const Step& step);
    std::string Tap(const std::string& control);
    void HoldKey(const std::string& key);
    std::string GoHome();
    bool LetGo();

    Steps steps_;
    int next_ = 0;
    double waited_ = 0, restsUntil_ = 0;  ///< real seconds
    int quietLooks_ = 0;
    std::string trouble_, key_, touched_;
};
