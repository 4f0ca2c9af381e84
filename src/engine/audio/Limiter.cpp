#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Limiter::Run(float* samples, int count) {
    constexpr float kLimit = 0.98f;
    constexpr float kRise =
        1.0f / 8000;  // of what is missing, at each sample: it is back within half a second
    for (const float* end = samples + static_cast<size_t>(count) * channels_; samples != end;
         samples += channels_) {
        float loudest = kLimit;
        for (size_t c = 0; c < channels_; c++) loudest = std::max(loudest, std::abs(samples[c]));
        share_ = std::min(share_ + (1 - share_) * kRise, kLimit / loudest);
        shares_[at_] = share_;
        sum_ -= static_cast<double>(least_[at_]);
        least_[at_] = *std::ranges::min_element(shares_);
        sum_ += static_cast<double>(least_[at_]);
        std::copy_n(samples, channels_, &waiting_[at_ * channels_]);

        at_ = (at_ + 1) % kAhead;  // the oldest: whatever is in the mean has heard of it
        const auto share = static_cast<float>(sum_ / kAhead);
        for (size_t c = 0; c < channels_; c++) samples[c] = waiting_[at_ * channels_ + c] * share;
    }
}

}  // namespace engine
