// For a + or - that is held: it goes on counting, faster and faster.
#pragma once
#include "shell/ui/MButton.h"

/// Beside a ButtonLongClikc.
class CountsFaster : public TouchTarget {
public:
    void OnPress(const Touch&) override;

private:
    void OnCreated() override;
};
