// Keeps loud sound below the limit, at which it would be cut off and crackle. It is turned down as a whole: a
// moment before the peak, since the limiter hears what comes, and slowly up again.
#pragma once
#include <array>
#include <cstddef>

namespace engine {

class Limiter {
public:
    Limiter() {
        shares_.fill(1);
        least_.fill(1);
    }
    /// `count` samples of both sides, in turn. They come out 3 ms later, within -1..1.
    void Run(float* samples, int count);

private:
    static constexpr size_t kAhead = 128;  ///< samples
    using Ring = std::array<float, kAhead>;

    size_t at_ = 0;                            ///< the place in all rings
    std::array<float, 2 * kAhead> waiting_{};  ///< samples that are still to come out
    float share_ = 1;                          ///< what the loudest one allows; it rises slowly
    float newest_ = 1;                         ///< the least share since the rings began anew
    Ring shares_, least_;                      ///< the shares, and the least of them as each sample came
    double sum_ = kAhead;  ///< of `least_`: its mean is what is heard, and changes without a step
};

}  // namespace engine
