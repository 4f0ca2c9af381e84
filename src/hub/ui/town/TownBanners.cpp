/*
 * Two repeating calls slide ActivityScroll by turns to 150 and -150, and OnFrame sets the dots
 * again from where it really is. Hiding cancels the calls, and a new showing starts with the first
 * banner.
 */
#include "hub/ui/town/TownBanners.h"

FIELDS(TownBanners, Component) {
    FIELD(ActivityScroll);
    FIELD(pointZirel);
    FIELD(pointInfinityChallenge);
    OPERATION(ShowActivityButton);
    OPERATION(ShowActivityButton2);
}

static constexpr float kBannerSeconds = 10, kBannerSlideSeconds = 1;
static constexpr float kBannerOffset = 150, kBannerDotFrom = 40;

void TownBanners::OnShown() {
    // The first comes at 0, 20 and 40 seconds, the second at 10, 30 and 50.
    CallLater("ShowActivityButton", 0, 2 * kBannerSeconds);
    CallLater("ShowActivityButton2", kBannerSeconds, 2 * kBannerSeconds);
}

void TownBanners::ShowActivityButton() {
    Tween::MoveLocalX(ActivityScroll, kBannerOffset, kBannerSlideSeconds);
    ShowBannerDot(true);
}

void TownBanners::ShowActivityButton2() {
    Tween::MoveLocalX(ActivityScroll, -kBannerOffset, kBannerSlideSeconds);
    ShowBannerDot(false);
}

/// Halfway the dots stay as they are.
void TownBanners::OnFrame() {
    if (float x = ActivityScroll->LocalPosition().x; std::abs(x) > kBannerDotFrom) ShowBannerDot(x > 0);
}

void TownBanners::ShowBannerDot(bool first) {
    pointZirel->SetOn(first);
    pointInfinityChallenge->SetOn(!first);
}
