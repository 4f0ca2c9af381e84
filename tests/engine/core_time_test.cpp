// Routines, delayed calls, tweens, events, dates and numbers.
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/core/StopsTime.h"

using namespace engine;

// Checks what depends on game time: routines, delayed calls, tweens and the time scale, then event
// listeners and the text forms of numbers and dates. Worker's routines append words to one shared
// log, which the tests take away after each stretch of time. Time moves only when a test runs
// frames, mostly in steps of 0.02 seconds, so a wait ends on the first frame that reaches it.
static std::string log_;
static std::string Told() { return std::exchange(log_, ""); }

class Worker : public Component {
public:
    void Ring() { log_ += "ring "; }
    // The name is taken by value because the routine outlives the call that made it and needs its
    // own copy.
    Routine Count(std::string name, int times, float pause) {
        for (int i = 0; i < times; i++) {
            log_ += name + std::to_string(i) + " ";
            co_await Seconds(pause);
        }
        log_ += name + "end ";
    }
    Routine Hide() {
        // Ends the very routine that is running. It still goes on to its next wait, so "after" is
        // logged, but it is not resumed.
        Owner().SetOn(false);
        log_ += "after ";
        co_await NextFrame();
        log_ += "never ";
    }
    Routine Outer() {
        co_await Ended(StartRoutine(Count("in", 1, 0.1f)));
        log_ += "out ";
    }
    Routine StopSelf() {
        // The first stretch runs inside StartRoutine, before the caller has stored the handle in
        // `self`. Without this wait there would be nothing to stop.
        co_await NextFrame();
        StopRoutine(self);
        log_ += "last ";
        co_await NextFrame();
        log_ += "never ";
    }
    Routine Fail() {
        // The hold lives in the routine's own frame, so the exception below releases it and time
        // runs at full speed again.
        const Time::Hold slow = Time::Slow(0.5f);
        co_await NextFrame();
        throw std::runtime_error("x");
    }
    RoutineHandle self;
};
FIELDS(Worker, Component) { OPERATION(Ring); }

// Rounds to whole frames: 0.1 seconds are 5 frames and 0.34 are 17.
static void Play(float seconds) {
    for (int i = 0; i < std::lround(seconds * 50); i++) World::Frame(0.02f);
}

TEST(Routines, BelongToTheirObject) {
    auto o = Object::Make("o");
    auto w = o->Add<Worker>();
    w->StartRoutine(w->Count("a", 2, 0.1f));
    EXPECT_EQ(Told(), "a0 ");  // the first stretch runs in the call
    // Four frames make 0.08 seconds, short of the pause of 0.1; the fifth frame completes it.
    Play(0.08f);
    EXPECT_EQ(Told(), "");
    Play(0.02f);
    EXPECT_EQ(Told(), "a1 ");
    w->SetEnabled(false);  // the component alone does not matter
    Play(0.1f);
    EXPECT_EQ(Told(), "aend ");
    w->StartRoutine(w->Count("b", 2, 0.1f));
    // Going off ends the object's routines, and going on again does not revive them, so "b1" is
    // missing from the log.
    o->SetOn(false);
    o->SetOn(true);
    Play(1);
    EXPECT_EQ(Told(), "b0 ");  // ended for good
    w->StartRoutine(w->Hide());
    EXPECT_EQ(Told(), "after ");
    // On an object that is off, not even the first stretch runs, so the log holds no "c0".
    EXPECT_EQ(w->StartRoutine(w->Count("c", 1, 0)), nullptr);  // off: nothing
    o->SetOn(true);
    Play(0.1f);
    EXPECT_EQ(Told(), "");
}

TEST(Routines, WaitForEachOtherAndStopThemselves) {
    auto w = Object::Make("o")->Add<Worker>();
    w->StartRoutine(w->Outer());
    Play(0.1f);
    EXPECT_EQ(Told(), "in0 inend out ");
    w->self = w->StartRoutine(w->StopSelf());
    auto failing = w->StartRoutine(w->Fail());
    Play(0.1f);
    EXPECT_EQ(Told(), "last ");
    EXPECT_FALSE(IsRunning(w->self));
    EXPECT_FALSE(IsRunning(failing));
    Time::Hold still = Time::Stop();
    w->StartRoutine(w->Count("z", 1, 0.1f));
    // Frames go by, but with time stopped the pause of the routine does not count down.
    Play(1);
    EXPECT_EQ(Told(), "z0 ");
    // Letting go of the hold starts time again, and the routine then needs its whole 0.1 seconds.
    still = nullptr;
    Play(0.1f);
    EXPECT_EQ(Told(), "zend ");
}

TEST(GameTime, RunsAsSlowlyAsAnybodyWants) {
    auto worker = Object::Make("o")->Add<Worker>();
    auto talk = Object::Make("talk"), window = Object::Make("window");
    for (auto& each : {talk, window}) each->Add<StopsTime>();
    worker->StartRoutine(worker->Fail());
    talk->SetOn(false);
    EXPECT_EQ(Time::Scale(), 0) << "the window is still there";
    window->DestroyNow();
    // Among the holds the slowest wins: 0 while a StopsTime object is on, then the routine's 0.5,
    // and 1 with none left.
    EXPECT_EQ(Time::Scale(), 0.5f);
    World::Frame(0.02f);
    EXPECT_EQ(Time::Scale(), 1) << "a routine that fails lets go, too";
}

TEST(DelayedCalls, GoOnWhileHiddenAndEndByCancelOrDestruction) {
    auto o = Object::Make("o");
    auto w = o->Add<Worker>();
    // First after 0.1 seconds, then every 0.2: due at 0.1, 0.3 and 0.5. Stopping at 0.34 leaves
    // exactly two rings.
    w->CallLater("Ring", 0.1f, 0.2f);
    o->SetOn(false);
    Play(0.34f);
    EXPECT_EQ(Told(), "ring ring ");
    w->CancelCall("Ring");
    Play(1);
    EXPECT_EQ(Told(), "");
    // A delay of 0 still waits for a frame, so the call is pending on the next line. A repeat of 0
    // means it runs once.
    w->CallLater("once", 0, 0, [] { log_ += "once "; });
    EXPECT_TRUE(w->HasCall("once"));
    Play(0.1f);
    EXPECT_EQ(Told(), "once ");
    w->CallLater("Ring", 0.1f);
    o->DestroyNow();
    Play(1);
    EXPECT_EQ(Told(), "");
}

TEST(Tweens, LoopsKillsAndHiddenTargets) {
    auto o = Object::Make("o");
    std::string told;
    // The returned handle is dropped at once; the tween goes on without it, and also while the
    // object is off.
    Tween::MoveLocalX(o, 10, 1).SetEase(Ease::Linear).OnDone([&] { told += "done"; });
    o->SetOn(false);
    Play(0.5f);
    EXPECT_NEAR(o->LocalPosition().x, 5, 0.3);
    Play(0.6f);
    EXPECT_EQ(o->LocalPosition().x, 10);
    EXPECT_EQ(told, "done");

    int loops = 0;
    // With AddUp each loop starts where the last one ended, so three loops of 1 arrive at 3.
    Tween up = Tween::MoveLocalY(o, 1, 0.1f).SetEase(Ease::Linear).SetLoops(3, LoopKind::AddUp).OnLoop([&] {
        loops++;
    });
    Play(0.4f);
    EXPECT_NEAR(o->LocalPosition().y, 3, 1e-5);
    EXPECT_EQ(loops, 3);
    EXPECT_FALSE(up.IsRunning());

    told.clear();
    Tween kept = Tween::MoveLocalX(o, 0, 1).SetEase(Ease::Linear).OnDone([&] { told += "no"; });
    Play(0.5f);
    float there = o->LocalPosition().x;
    // Killing leaves the object where it is and does not call OnDone.
    kept.Kill();
    Play(1);
    EXPECT_EQ(o->LocalPosition().x, there);
    Tween::MoveLocalX(o, 3, 1).OnDone([&] { told += "no"; });
    // With `true` the tween jumps to its end value, still without OnDone. The result is 1 because
    // the killed tween no longer counts.
    EXPECT_EQ(Tween::KillAll(o.Get(), true), 1);
    EXPECT_EQ(o->LocalPosition().x, 3);
    EXPECT_EQ(told, "");

    const Time::Hold still = Time::Stop();
    // A tween in real time ignores the stopped clock; the plain one on y stays at 3.
    Tween::MoveLocalX(o, 7, 0.1f).SetReal();
    Tween::MoveLocalY(o, 7, 0.1f);
    Play(0.2f);
    EXPECT_EQ(o->LocalPosition().x, 7);
    EXPECT_NEAR(o->LocalPosition().y, 3, 1e-5);
    for (int e = 0; e <= static_cast<int>(Ease::InOutBounce); e++) {
        EXPECT_NEAR(Eased(static_cast<Ease>(e), 0), 0, 1e-4) << e;
        EXPECT_NEAR(Eased(static_cast<Ease>(e), 1), 1, 1e-4) << e;
    }
}

TEST(Events, ListenersComeAndGoWhileRaising) {
    Event<int> event;
    auto owner = Object::Make("o");
    auto w = owner->Add<Worker>();
    std::string told;
    ListenerId self = 0;
    self = event.Add([&](int n) {
        told += "a" + std::to_string(n);
        event.Remove(self);
        event.Add([&](int) { told += "new"; });
        if (n == 1) event.Raise(2);
    });
    event.Add(w.Get(), [&](int) { told += "w"; });
    event.Raise(1);
    // Traced: "a1" removes itself and adds a listener, the nested raise gives "w" and "new", then
    // the outer raise goes on with "w". The outer raise skips the listener added during it, the
    // nested one does not.
    EXPECT_EQ(told, "a1wneww");
    told.clear();
    owner->SetOn(false);
    event.Raise(3);
    // A listener whose owner is merely off still hears the event; destroying the owner removes it.
    EXPECT_EQ(told, "wnew");
    owner->DestroyNow();
    told.clear();
    event.Raise(4);
    EXPECT_EQ(told, "new");
    event.RemoveAll();
    EXPECT_TRUE(event.Empty());
}

TEST(Texts, Numbers) {
    struct {
        float v;
        const char* text;
    } general[] = {{0.1f, "0.1"},       {100, "100"},        {1234567, "1234567"}, {12345678, "1.234568E+07"},
                   {0.0001f, "0.0001"}, {0.00001f, "1E-05"}, {-2.5f, "-2.5"},      {1.0f / 3, "0.3333333"}};
    for (auto& c : general) EXPECT_EQ(NumberText(c.v), c.text);
    struct {
        float v;
        int d;
        const char* text;
    } fixed[] = {{2.5f, 0, "3"},          {-2.5f, 0, "-3"},  {0.125f, 2, "0.13"},
                 {9.999f, 1, "10.0"},     {0.04f, 1, "0.0"}, {-0.04f, 1, "0.0"},
                 {1234.5f, 2, "1234.50"}, {0, 2, "0.00"},    {0.5f, 0, "1"}};
    for (auto& c : fixed) EXPECT_EQ(FixedText(c.v, c.d), c.text);
    EXPECT_EQ(ToInt(-2.9), -2);
    EXPECT_EQ(ToInt(1e20), 2147483647);
    // Here a half goes to the even neighbour, unlike FixedText, which turns 2.5 into 3.
    EXPECT_EQ(RoundToInt(2.5), 2);
    int n = 5;
    for (const char* bad : {"", "1_", "1.0", "x"}) EXPECT_FALSE(ParseInt(bad, n));
    EXPECT_TRUE(ParseInt(" +12 ", n));
    EXPECT_EQ(n, 12);
    // Lengths count UTF-16 units: 1 for the letter, 1 for the Chinese character and 2 for the
    // emoji.
    EXPECT_EQ(TextLength("a中😀"), 4);
    // Two units from position 1 would cut the emoji in half, and the lone half is dropped.
    EXPECT_EQ(TextPart("a中😀b", 1, 2), "中");
    EXPECT_EQ(ToUtf8(ToUtf16("a中😀")), "a中😀");
}

TEST(Texts, Dates) {
    // Sets the clock first, because a text with just a time, such as "10:30", takes its day from
    // it.
    Time::SetDate(DateTime(2024, 5, 6, 7, 8, 9));
    struct {
        const char *in, *out;
    } cases[] = {
        {"2024/05/06 07:08:09", "2024/05/06 07:08:09"},  {"2024/05/06", "2024/05/06 00:00:00"},
        {"1/31/2018 00:00:00", "2018/01/31 00:00:00"},   {"2018-1-31 23:59:59", "2018/01/31 23:59:59"},
        {"2018-01-31T23:59:59Z", "2018/01/31 23:59:59"}, {"10:30", "2024/05/06 10:30:00"},
        {"1/1/2018 12:00:00 AM", "2018/01/01 00:00:00"}, {"0001/01/01 00:00:00", "0001/01/01 00:00:00"}};
    for (auto& c : cases) {
        DateTime d;
        ASSERT_TRUE(ParseDateTime(c.in, d)) << c.in;
        EXPECT_EQ(DateTimeText(d), c.out);
    }
    DateTime d;
    for (const char* bad : {"", "2024/13/01", "2024/02/30", "x/y/z", "25:00", "2024/05/06 7"})
        EXPECT_FALSE(ParseDateTime(bad, d)) << bad;
    TimeSpan s;
    ASSERT_TRUE(ParseTimeSpan("29.23:59:59", s));
    EXPECT_EQ(s.Days(), 29);
    EXPECT_EQ(s.Seconds(), 59);
    EXPECT_EQ(TimeSpanText(s), "29.23:59:59");
    EXPECT_EQ(DateTime(2024, 5, 5).DayOfWeek(), 0);
    EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
    // A frame of 3600 seconds moves the date on by an hour, from 07:08:09 to 08:08:09.
    World::Frame(3600);
    EXPECT_EQ(DateTimeText(Time::UtcDate()), "2024/05/06 08:08:09");
}
