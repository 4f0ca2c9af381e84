// The one source of chance. Tests put a scripted one in its place.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class RandomSource {
public:
    virtual ~RandomSource() = default;
    /// A whole number in [low, high], both ends included.
    virtual int64_t Whole(int64_t low, int64_t high) = 0;
    /// A number in [0, 1], both ends included.
    virtual float Unit() = 0;
};

class Random {
public:
    static void Seed(uint64_t seed);
    /// None gives the built-in source back.
    static void SetSource(std::shared_ptr<RandomSource> source);
    /// low <= result < high; `low` when the range is empty.
    static int Range(int low, int high);
    /// low <= result <= high.
    static int RangeInclusive(int low, int high);
    static float Range(float low, float high);
    static float Unit();
    static Vec3 OnSphere();
};

/// Hands out the given numbers in order, each forced into the range asked for; then the lowest one.
class ScriptedRandom : public RandomSource {
public:
    ScriptedRandom(std::initializer_list<double> draws) : draws_(draws) {}
    int64_t Whole(int64_t low, int64_t high) override;
    float Unit() override;
    size_t Used() const { return next_; }

private:
    std::vector<double> draws_;
    size_t next_ = 0;
};

}  // namespace engine
