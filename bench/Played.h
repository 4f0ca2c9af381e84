// A measurement in the whole game, with all that a fixture of the tests can do. It has a process of its own.
//
//     struct HubFrame : Played<GameRun> {
//         double Measure() { ToHub(); return ProcessorSeconds([&] { Frames(); }) * 60; }
//     };
//     Compare hub("a frame of the hub", "one frame at 60 a second", AtMost(1), Play<HubFrame>);
#pragma once
#include "bench/Compare.h"
#include "support/GameRun.h"

template <class Fixture>
struct Played : Fixture {
    using Fixture::SetUp;
    using Fixture::TearDown;
    void TestBody() override {}
};

/// No number when the game did not do what the measurement expects of it.
template <class Measurement>
double Play() {
    Measurement game;
    game.SetUp();
    double ratio = game.Measure();
    game.TearDown();
    return testing::Test::HasFailure() ? NAN : ratio;
}
