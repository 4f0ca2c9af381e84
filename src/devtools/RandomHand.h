// Uses the game at random, for trials: taps, double taps, two fingers, holds, drags, keys, the gamepad, typed
// text, pauses and midnights, whether the game is ready for them or not. Mostly it takes a control that a
// finger can reach, and rather one that it has seldom pressed. It learns which control leads to which screen,
// and heads for the screen where it has done least.
//
//     RandomHand hand(seed);
//     while (hand.Actions() < 1000) { hand.Move(); World::Frame(0.05f); }
//
// It runs no frame itself and draws from a source of its own: the same seed and frames give the same play.
#pragma once
#include <deque>
#include <map>
#include <random>

#include "shell/base/Prelude.h"

class RandomHand {
public:
    explicit RandomHand(uint64_t seed) : chance_(seed) {}

    bool passesTime = true;  ///< it also pauses the game, up to the next midnight

    /// Once between two frames: goes on with its action, or begins the next one.
    void Move();
    /// Between two actions, when no finger and no key is down.
    bool Rests() const { return strokes_.empty(); }
    int Actions() const { return actions_; }
    int ControlsPressed() const { return static_cast<int>(presses_.size()); }  ///< different ones
    const std::string& LastAction() const { return told_; }
    /// What it has learnt, as a text, for the hand that plays on after a restart.
    std::string Memory() const;
    void Recall(const std::string& memory);
    /// What it does next does not follow from its last press: someone else has played in between.
    void LoseTrack() { last_ = {}; }

private:
    struct Target {
        std::string path;
        Vec2 point;
        bool takesDrag = false;
    };
    /// A pop-up, or a full panel without one.
    struct Screen {
        int actions = 0;
        std::map<std::string, std::string> ways;  ///< by a control's path: where it led last time
    };
    struct Stroke {
        float wait;  ///< real seconds after the one before
        std::function<void()> call;
    };

    void Look();
    void AddBuildings();
    void Learn();
    void ChooseGoal();
    const Target* WayToGoal();
    const Target& SeldomPressed();
    const Target& Choose();
    const Target& AnyTarget();

    // Each plans its strokes and tells what it does.
    std::string Tap();
    std::string DoubleTap();
    std::string TapTwo();
    std::string TapAndBack();
    std::string TapAnywhere();
    std::string Hold();
    std::string Drag() { return DragFrom(AnyTarget()); }
    std::string DragFrom(const Target& target);
    std::string Back();
    std::string Key();
    std::string Stick();
    std::string Wheel();
    std::string Type();
    std::string Wait();
    std::string Pause();
    std::string Midnight();

    void Then(float wait, std::function<void()> call) { strokes_.push_back({wait, std::move(call)}); }
    void PlanTouch(Vec2 point, float seconds = 0);
    void PlanKey(const std::string& key, float seconds = 0);
    void PlanPause(double seconds);
    float Between(float low, float high);
    int Below(size_t count) { return static_cast<int>(chance_() % count); }
    Vec2 AnyPoint();

    std::mt19937_64 chance_;
    std::deque<Stroke> strokes_;
    double lastStroke_ = 0;
    std::vector<Target> targets_;  ///< within reach now; the first is the back key
    std::map<std::string, Screen> screens_;
    std::map<std::string, int> presses_, kindPresses_;  ///< by path, and by path without its numbers
    std::string here_, panel_, goal_;                   ///< `panel_` lies under the pop-ups
    struct {
        std::string screen, panel, path;
    } last_;
    int goalUntil_ = 0;
    int actions_ = 0;
    std::string told_;
};
