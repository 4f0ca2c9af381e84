#include "shell/ui/CountsFaster.h"

FIELDS(CountsFaster, TouchTarget) {}

static constexpr float kFirstDelay = 0.4f, kShortestDelay = 0.03f, kFaster = 0.8f;  ///< seconds; a share

void CountsFaster::OnCreated() {
    Owner().Get<ButtonLongClikc>()->DelayTime = std::numeric_limits<float>::max();
}

/// A new press begins slowly.
void CountsFaster::OnPress(const Touch&) {
    delay_ = kFirstDelay;
    next_ = Time::RealNow() + static_cast<double>(delay_);
}

void CountsFaster::OnFrame() {
    constexpr double kMostAtOnce = 0.5;  // seconds: a machine that hangs doesn't count on meanwhile
    Ref<ButtonLongClikc> held = Owner().Get<ButtonLongClikc>();
    next_ = std::max(next_, Time::RealNow() - kMostAtOnce);
    while (held->IsDown && next_ <= Time::RealNow()) {
        delay_ = std::max(kShortestDelay, delay_ * kFaster);
        next_ += static_cast<double>(delay_);
        held->LongClickEvent();
    }
}
