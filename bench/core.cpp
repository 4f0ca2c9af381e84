/*
 * Times the engine's object world against yardsticks in plain code or against itself: running
 * frames, carrying sleeping objects and copying a template. The measures share one World, so each
 * one clears up what it made, or the next would pay for leftovers. Work that belongs to neither
 * side, such as first frames and destruction, is kept out of the timed stretches.
 */
#include "bench/Compare.h"
#include "engine/core/Engine.h"

using namespace engine;

// The hook does nothing, but DoNotOptimize keeps the compiler from dropping the call.
class Walker_ : public Component {
    void OnFrame() override { benchmark::DoNotOptimize(this); }
};
class Stats : public Component {
public:
    int health = 100;
    float speed = 3;
    std::string title = "Guard";
    Ref<Object> target;
    Vec3 home;
};
FIELDS(Stats, Component) {
    FIELD(health);
    FIELD(speed);
    FIELD(title);
    FIELD(target);
    FIELD(home);
}

static void MakeMany(int count, bool on) {
    for (int i = 0; i < count; i++) {
        auto o = on ? Object::Make("o") : Object::MakeOff("o");
        o->Add<Walker_>();
    }
}
static void RunFrames(benchmark::State& state) {
    // One frame ahead of the loop takes the work that new objects cause once.
    World::Frame(0.001f);
    for (auto _ : state) World::Frame(0.001f);
    World::Clear();
}

// The yardstick for an object with a hook: one virtual call, and enough bytes that neighbours
// don't share a cache line of 64.
struct Plain {
    virtual ~Plain() = default;
    virtual void Frame() { benchmark::DoNotOptimize(this); }
    char fields[96];
};

static Compare frames(
    "a frame of 10,000 objects with an empty hook", "a plain loop over 10,000 virtual calls", AtMost(3),
    [](benchmark::State& state) {
        MakeMany(10000, true);
        RunFrames(state);
    },
    [](benchmark::State& state) {
        std::vector<std::unique_ptr<Plain>> all;
        for (int i = 0; i < 10000; i++) all.push_back(std::make_unique<Plain>());
        for (auto _ : state)
            for (auto& p : all) p->Frame();
    });

static Compare sleepers("a frame with 100,000 sleeping objects", "the same frame without them", AtMost(1.05),
                        [] {
                            MakeMany(10000, true);
                            // Both sides use this: one untimed frame to settle, then the quickest
                            // of 40 runs of 5 frames. The 10,000 awake objects are there on both
                            // sides, so the sleepers are set against a frame with real work.
                            auto frames = [] {
                                World::Frame(0.001f);
                                return Quickest(40, [] { World::Frames(5, 0.001f); });
                            };
                            return RatioByTurns(
                                [&] {
                                    Ref<Object> dormitory = Object::Make("dormitory");
                                    for (int i = 0; i < 100000; i++)
                                        Object::MakeOff("o", dormitory.Get())->Add<Walker_>();
                                    double seconds = frames();
                                    // The sleepers must go before the other side has its turn,
                                    // which counts on a world without them.
                                    dormitory->DestroyNow();
                                    return seconds;
                                },
                                frames, World::Clear);
                        });

// One top and 49 members make the 50 objects. The top stays off while they are added, so they go
// on together at the end, if at all.
static Ref<Object> MakeByHand(bool on) {
    Ref<Object> top = Object::MakeOff("squad");
    for (int i = 0; i < 49; i++) {
        Ref<Object> o = Object::Make("member", top.Get());
        o->SetLocalPosition({static_cast<float>(i), 0, 0});
        Ref<Stats> s = o->Add<Stats>();
        s->health = 120;
        s->title = "Guard";
        s->target = top;
        s->home = {1, 2, 3};
    }
    top->SetOn(on);
    return top;
}

static Compare copies(
    "copying a template of 50 objects", "making them by hand", AtMost(3),
    [](benchmark::State& state) {
        Ref<Object> source = MakeByHand(false);
        for (auto _ : state) {
            Ref<Object> copy = source->Copy();
            // The source is off, so switching on belongs to the time, just as MakeByHand(true)
            // does it within its own.
            copy->SetOn(true);
            // Destruction and the frame after it are not timed, and no copies pile up from round
            // to round.
            state.PauseTiming();
            copy->DestroyNow();
            World::Frame(0);
            state.ResumeTiming();
        }
        World::Clear();
    },
    [](benchmark::State& state) {
        for (auto _ : state) {
            Ref<Object> made = MakeByHand(true);
            state.PauseTiming();
            made->DestroyNow();
            World::Frame(0);
            state.ResumeTiming();
        }
        World::Clear();
    });
