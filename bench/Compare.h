// Two things timed in one run; what counts is their ratio, which hardly depends on the machine.
//
//     static Compare frame("a frame of 10,000 objects", "a plain loop", AtMost(3), Ours, Other);
#pragma once
#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <vector>

struct RatioLimit {
    double value;
    bool atMost;
};
inline RatioLimit AtMost(double ratio) { return {ratio, true}; }
inline RatioLimit AtLeast(double ratio) { return {ratio, false}; }

struct Compare {
    using Code = std::function<void(benchmark::State&)>;
    /// The ratio is time of `ours` by time of `other`.
    Compare(std::string what, std::string against, RatioLimit limit, Code ours, Code other);
    /// A ratio that `measure` finds out itself, in a process of its own.
    Compare(std::string what, std::string against, RatioLimit limit, std::function<double()> measure);
};

/// What the call costs all threads of the program together.
double ProcessorSeconds(const std::function<void()>& call);
/// What the quickest of so many short calls costs: there is always one that no other program disturbs.
double Quickest(int runs, const std::function<void()>& call);
/// What it costs the thread that calls; others may work beside it.
double OwnSeconds(const std::function<void()>& call);
/// Measures in a process of its own, since the game's statics start fresh only there. Nothing when it went
/// wrong.
std::vector<double> Apart(const std::function<std::vector<double>()>& measure);
/// Takes both measures by turns and compares the quickest of each, which other programs disturbed least.
double RatioByTurns(const std::function<double()>& ours, const std::function<double()>& other,
                    const std::function<void()>& atEnd = {});
