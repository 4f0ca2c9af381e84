#include "shell/ui/CountsFaster.h"

FIELDS(CountsFaster, TouchTarget) {}

static constexpr float kFirstDelay = 0.4f, kShortestDelay = 0.03f, kFaster = 0.8f;  ///< seconds; a share

void CountsFaster::OnCreated() {
    Ref<ButtonLongClikc> held = Owner().Get<ButtonLongClikc>();
    held->DelayTime = kFirstDelay;
    held->LongClickEvent.Add(
        this, [held] { held->DelayTime = std::max(kShortestDelay, held->DelayTime * kFaster); });
}

/// A new press begins slowly. It may have counted already.
void CountsFaster::OnPress(const Touch&) { Owner().Get<ButtonLongClikc>()->DelayTime = kFirstDelay; }
