#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Limiter::Run(float* samples, int count) {
    constexpr float kLimit = 0.98f;
    constexpr float kRise =
        1.0f / 8000;  // of what is missing, at each sample: it is back within half a second
    for (const float* end = samples + 2 * static_cast<size_t>(count); samples != end; samples += 2) {
        const float loudest = std::max({kLimit, std::abs(samples[0]), std::abs(samples[1])});
        share_ = std::min(share_ + (1 - share_) * kRise, kLimit / loudest);
        if (at_ == 0) {  // the ring is full: from now on each place holds the least from there to its end
            for (size_t i = kAhead - 1; i > 0; i--) shares_[i - 1] = std::min(shares_[i - 1], shares_[i]);
            newest_ = 1;
        }
        shares_[at_] = share_;
        newest_ = std::min(newest_, share_);
        sum_ -= static_cast<double>(least_[at_]);
        least_[at_] = at_ + 1 < kAhead ? std::min(newest_, shares_[at_ + 1]) : newest_;
        sum_ += static_cast<double>(least_[at_]);
        std::copy_n(samples, 2, &waiting_[2 * at_]);

        at_ = (at_ + 1) % kAhead;  // the oldest: whatever is in the mean has heard of it
        const auto share = static_cast<float>(sum_ / kAhead);
        for (size_t side = 0; side < 2; side++) samples[side] = waiting_[2 * at_ + side] * share;
    }
}

}  // namespace engine
