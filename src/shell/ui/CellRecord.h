#pragma once
#include "engine/ui/Controls.h"
#include "shell/base/Prelude.h"

/// What a cell of a list shows. The list may move while a finger lies on it, so a click hands out what the
/// cell showed as the finger came down.
class CellRecord : public TouchTarget {
public:
    using Record = std::shared_ptr<void>;
    Record shown;  ///< none: a blank cell

    /// Makes the button of `cell` hand its record to `clicked`.
    static Ref<CellRecord> Add(Ref<Object> cell, Callback<Record> clicked);

    void OnPress(const Touch&) override { pressed_ = shown; }
    void OnRelease(const Touch&) override { releasedIn_ = Time::Frame(); }

    /// Of the click that is being reported. A tutorial clicks without a press.
    Record Clicked() const { return releasedIn_ == Time::Frame() ? pressed_ : shown; }

private:
    Record pressed_;
    int releasedIn_ = -1;
};
