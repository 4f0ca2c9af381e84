/*
 * The static draws go through one shared source: the built-in Mersenne Twister, or whatever
 * SetSource put in its place. Seed reaches the built-in one alone, even while another is in use.
 * ScriptedRandom answers the same two questions from a list, so the draws made depend on the order
 * of the calls.
 */
#include "engine/core/Random.h"

#include <random>

namespace engine {

namespace {
class Twister : public RandomSource {
public:
    std::mt19937_64 engine{std::random_device{}()};
    int64_t Whole(int64_t low, int64_t high) override {
        return std::uniform_int_distribution<int64_t>(low, high)(engine);
    }
    // The top 24 bits give 0..16777215, which a float holds exactly; dividing by 16777215 makes
    // both 0 and 1 reachable.
    float Unit() override { return static_cast<float>(engine() >> 40) / static_cast<float>((1 << 24) - 1); }
};
std::shared_ptr<Twister> builtIn = std::make_shared<Twister>();
std::shared_ptr<RandomSource> source = builtIn;
}  // namespace

void Random::Seed(uint64_t seed) { builtIn->engine.seed(seed); }
void Random::SetSource(std::shared_ptr<RandomSource> s) { source = s ? std::move(s) : builtIn; }
int Random::Range(int low, int high) {
    // An empty range makes no draw, so a scripted source does not move on.
    return high <= low ? low : static_cast<int>(source->Whole(low, int64_t{high} - 1));
}
int Random::RangeInclusive(int low, int high) {
    return high <= low ? low : static_cast<int>(source->Whole(low, high));
}
float Random::Unit() { return source->Unit(); }
float Random::Range(float low, float high) { return low + (high - low) * source->Unit(); }
Vec3 Random::OnSphere() {
    // An even height with an even angle covers the sphere evenly. The max keeps rounding from
    // sending a negative number to the root.
    float y = Range(-1.0f, 1.0f), angle = Range(0.0f, 6.28318531f), r = std::sqrt(std::max(0.0f, 1 - y * y));
    return {r * std::cos(angle), y, r * std::sin(angle)};
}

int64_t ScriptedRandom::Whole(int64_t low, int64_t high) {
    int64_t draw = next_ < draws_.size() ? static_cast<int64_t>(draws_[next_]) : low;
    // Counts on past the end of the list, so Used() can exceed the number of draws given.
    next_++;
    return std::clamp(draw, low, high);
}
float ScriptedRandom::Unit() {
    double draw = next_ < draws_.size() ? draws_[next_] : 0;
    next_++;
    return static_cast<float>(std::clamp(draw, 0.0, 1.0));
}

}  // namespace engine
