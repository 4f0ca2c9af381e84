// What may happen while a panel is open, and whether the panel shows it: for the trials of open panels.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "shell/base/PanelName.h"

namespace OpenPanels {

struct Happening {
    const char* name;
    void (*happen)();
};
/// Nothing, midnight, two hours aside, a parcel, an emptied purse, a higher VIP level.
extern const std::vector<Happening> kHappenings;
/// Only then does a new day change anything.
void SpendHalfTheDay();

/// Each happening in a copy of this process, and a line for each text and picture that the open panel then
/// shows otherwise than when it is opened anew. `toPage` leads to the page in question.
std::string Try(
    PanelName panel, const List<const Happening*>& happenings, const std::function<void()>& toPage = [] {});

}  // namespace OpenPanels
