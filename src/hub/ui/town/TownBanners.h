// The two banners below the profile: they slide by turns, and a dot shows which one is there.
#pragma once
#include "shell/base/Prelude.h"

class TownBanners : public Component {
public:
    Ref<Object> ActivityScroll;  ///< holds both, side by side
    Ref<Object> pointZirel, pointInfinityChallenge;

    void ShowActivityButton();
    void ShowActivityButton2();

private:
    void OnShown() override;
    void OnHidden() override { CancelAllCalls(); }
    void OnFrame() override;
    void ShowBannerDot(bool first);
};
