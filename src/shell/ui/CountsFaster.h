// For a + or - that is held: it goes on counting, faster and faster.
#pragma once
#include "shell/ui/MButton.h"

/// Beside a ButtonLongClikc, which counts the press itself. What follows goes by real time, so a slow machine
/// counts several steps a frame.
class CountsFaster : public TouchTarget {
public:
    void OnPress(const Touch&) override;

private:
    void OnCreated() override;
    void OnFrame() override;
    float delay_ = 0;  ///< seconds
    double next_ = 0;  ///< real time
};
