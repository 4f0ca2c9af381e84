#include "engine/render/Pace.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace engine {

namespace {
constexpr float kSlow = 0.0335f;  // a screen that shows 30 pictures a second is no reason to shrink
constexpr float kRoom = 0.027f;   // what a frame may take after a step up
constexpr float kParts[] = {1, 0.85f, 0.7f, 0.6f, 0.5f};
constexpr int kSmallest = static_cast<int>(std::size(kParts)) - 1;
constexpr float kSoftening = 1.4f;  // what soft edges make of a frame's time
constexpr int kSlowFrames = 6, kPatience = 60, kMostPatience = 3600;
}  // namespace

float Pace::Part() const { return kParts[std::max(step_, 0)]; }

void Pace::Go(int step) {
    // A step up that had to be taken back is tried again later and later.
    if (rising_ && step > step_)
        patience_ = since_ < 10 * kPatience ? std::min(patience_ * 2, kMostPatience) : kPatience;
    rising_ = step < step_;
    step_ = step;
    slow_ = summed_ = since_ = 0;
    sum_ = 0;
}

void Pace::Took(float seconds) {
    since_++;
    slow_ = seconds > kSlow ? slow_ + 1 : 0;
    if (slow_ >= kSlowFrames && step_ < kSmallest) return Go(step_ + 1);
    if (step_ < 0) return;
    sum_ += seconds;
    if (++summed_ < (rising_ ? kPatience : patience_)) return;
    const float average = std::exchange(sum_, 0) / static_cast<float>(std::exchange(summed_, 0));
    const float wider = step_ > 0 ? kParts[step_ - 1] / kParts[step_] : 1;
    if (average * (step_ > 0 ? wider * wider : kSoftening) < kRoom) Go(step_ - 1);
}

}  // namespace engine
