/*
 * Turns written steps into presses, keys and panel calls, one move at a time. Move is called after
 * a frame: it first lets go of what the last move pressed, then waits out the rest, then hands the
 * current step to Try. Try answers "" when the step is done and otherwise names the obstacle, and
 * Move repeats the step until its patience runs out. A step that fails for good fills trouble_,
 * and that ends the run.
 */
#include "trials/Hand.h"

#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

namespace {

constexpr double kPace = 0.4;  ///< seconds from one move to the next

// How much of waited_ a step may use up. A "?" step gets 1, so at 0.4 a try it is dropped after
// the third (0.4, 0.8, 1.2).
double PatienceFor(const std::string& step) {
    constexpr double kBattle = 300, kControl = 8, kMaybe = 1;
    return step == "home" || step.starts_with("until ") ? kBattle : step.starts_with('?') ? kMaybe : kControl;
}

bool IsLoading() {
    // A missing hub counts as loading, and it is tested first because both panels are reached
    // through it.
    Ref<UIGameManager> hub = World::FindFirst<UIGameManager>();
    return !hub || hub->LoadingPanel->IsOn() || hub->SceneLoadingPanel->IsOn();
}

// Callers use the result of Find only after "" came back from here, since a control that is not
// found has its own answer.
std::string WhyNot(const std::string& control) {
    Ref<Object> found = ScreenDriver::Find(control);
    return found ? ScreenDriver::WhyNot(*found) : "it is not there";
}

/// Its middle, or a place beside that when something lies over it.
Vec2 PointOn(Object& control) {
    constexpr float kAside = 35;  // pixels
    const Vec2 middle = ScreenPointOf(control);
    // The middle comes first, then 35 pixels to each of the four sides. If none of the five hits
    // the control or something joined to it by IsBelow, the middle is used all the same.
    for (Vec2 aside : {Vec2{}, Vec2{0, -kAside}, Vec2{0, kAside}, Vec2{-kAside, 0}, Vec2{kAside, 0}})
        if (Ref<Object> there = ScreenObjectAt(middle + aside);
            there && (there.Get() == &control || there->IsBelow(&control) || control.IsBelow(there.Get())))
            return middle + aside;
    return middle;
}

}  // namespace

// Leaves touched_, key_ and restsUntil_ alone, so a press still held is let go by the next Move.
void Hand::Begin(Steps steps) {
    steps_ = std::move(steps);
    next_ = quietLooks_ = 0;
    waited_ = 0;
    trouble_.clear();
}

bool Hand::Move() {
    // Letting go takes a call of its own, so a frame can pass with the finger down. It stands
    // before the test for the end, so that the last step's press is released too.
    if (LetGo() || Time::RealNow() < restsUntil_) return true;
    if (next_ >= steps_.Count() || !trouble_.empty()) return false;
    const Step& step = steps_[next_];
    // Set before Try, because a "wait" step puts its own time over this one.
    restsUntil_ = Time::RealNow() + kPace;
    const bool loading = IsLoading();
    const std::string obstacle = loading ? "a scene is loading" : Try(step);
    // Loading uses up patience at a tenth of the rate: at 0.04 a look, the 8 seconds of a plain
    // control last through about 80 seconds of loading.
    waited_ += loading ? kPace / 10 : kPace;
    if (!obstacle.empty() && waited_ < PatienceFor(step.text)) return true;
    if (!obstacle.empty() && !step.text.starts_with('?'))
        trouble_ = "step " + NumberText(next_ + 1) + ", " + step.text + ": " + obstacle +
                   "; a finger could press " + Join(ScreenDriver::Pressable(), ", ");
    next_++;
    waited_ = quietLooks_ = 0;
    return true;
}

std::string Hand::Try(const Step& step) {
    if (step.call) return step.call(), "";
    // Closing the notice uses up this move, and the step itself is tried again at the next one.
    // Steps made of code have already run above and never wait for it.
    if (Tap("AchievementWindow/Later").empty()) return "a notice came between";
    if (step.text == "home") return GoHome();
    if (step.text.starts_with('?')) return Tap(step.text.substr(1));
    const std::string order = step.text.substr(0, step.text.find(' '));
    // In a text without a blank, order is the whole text, and min keeps the start within it, so
    // that this is empty.
    const std::string what = step.text.substr(std::min(order.size() + 1, step.text.size()));
    if (order == "until") return WhyNot(what);
    if (order == "key") return HoldKey(what), "";
    if (order == "wait") return restsUntil_ = Time::RealNow() + std::stod(what), "";
    if (order == "open") {
        PanelName panel;
        if (!ParseEnum(what, panel)) return "there is no such panel";
        return UIManagerBase::Instances->OpenPanel(panel, true, true) ? "" : "it refuses to open";
    }
    if (order != "type") return Tap(step.text);
    const List<std::string> halves = Split(what, '|');
    const std::string obstacle = WhyNot(halves[0]);
    if (obstacle.empty()) ScreenDriver::Find(halves[0])->GetAbove<InputField>()->SetText(halves[1]);
    return obstacle;
}

std::string Hand::Tap(const std::string& control) {
    const std::string obstacle = WhyNot(control);
    // Only presses down. touched_ remembers the control until LetGo lifts the finger at the next
    // Move.
    if (obstacle.empty()) Input::SetPointer(0, PointOn(*ScreenDriver::Find(touched_ = control)), true);
    return obstacle;
}

void Hand::HoldKey(const std::string& key) { Input::SetKey(key_ = key, true); }

bool Hand::LetGo() {
    if (touched_.empty() && key_.empty()) return false;
    if (!std::exchange(touched_, "").empty()) Input::SetPointer(0, Input::Pointer(0), false);
    if (!key_.empty()) Input::SetKey(std::exchange(key_, ""), false);
    return true;
}

std::string Hand::GoHome() {
    if (IsPageNew()) return "it has only just come";  // and hears nobody who goes on pressing
    constexpr int kLooksToBeSure = 2;                 // a notice may follow the one that was closed
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    const PanelName panel = panels->GetCurrentOpenPanel();
    const std::string popUp = panels->JudgeHavePopUpWindow();
    const bool atHome = panel == PanelName::Cover || panel == PanelName::MainPanel;
    // One quiet look still answers with an obstacle, so that Move asks again; the second answers
    // "". A look that finds something open sets the count back to zero.
    if (atHome && popUp.empty() && Time::Scale() == 1 &&
        WhyNot(panel == PanelName::Cover ? "Cover/BtnStartGame" : "MainPanel/Adventure").empty())
        return ++quietLooks_ < kLooksToBeSure ? "it has only just come" : "";
    quietLooks_ = 0;

    const std::string top = popUp.empty() ? EnumText(panel) : popUp;
    List<std::string> ways;
    if (World::FindObject("Phone")) ways.insert(ways.end(), {"Question/No", "Video/Close"});
    if (DialogueSystem::isPlayingDialogue) ways.push_back("NextLine");
    if (TutorialStepAnaly::TutorialPlaying) ways.insert(ways.end(), {"SkipStep", "GreenBox", "DialogueBox"});
    ways.insert(ways.end(), {"GameWindow/Left", "GameWindow/Right"});
    for (const char* name : {"BtnOk", "btnExit", "BtnExit", "BtnExit_UI", "BtnTry", "Close", "Exit"})
        ways.push_back(top + "/" + name);
    if (panel == PanelName::Cover)
        ways.insert(ways.end(), {"Cancel", "GameArchive_Window/No", "GameArchive_Window/Yes"});
    // The order of the list is the order of trial, and any_of stops at the first control that
    // takes the tap, so one finger goes down at most. The answer is still an obstacle, so the next
    // look judges the screen anew.
    if (std::ranges::any_of(ways, [&](auto& way) { return Tap(way).empty(); })) return top + " stays";
    // A battle is fought to its end, and at home the key would ask whether to leave the game.
    if (!popUp.empty() || (!atHome && panel != PanelName::FightPanel)) HoldKey("Escape");
    return top + " stays, at time scale " + NumberText(Time::Scale());
}
