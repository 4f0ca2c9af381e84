// How a page tells the panels around it that something was claimed.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

using InitRedDot = Event<>::Call;

/// Runs SetRedPoint of the panel as it exists now; a battle destroys panels, and a missing one is skipped.
void RefreshRedDots(PanelName panel);

/// A base of the page:  RedDotChain<MyPage, PanelName::GiftCenter_Window, PanelName::MainPanel>
template <class Page, PanelName... Panels>
class RedDotChain {
public:
    /// A page with dots of its own adds their refresh while it is shown.
    inline static Event<> onChange;

    static void InitAction() {
        if (std::exchange(filled_, true)) return;
        onChange.Add(InitRedDot([] { (RefreshRedDots(Panels), ...); }));
    }
    /// After each claim.
    static void CallOnChange() {
        InitAction();
        onChange();
    }

private:
    inline static bool filled_ = false;
};
