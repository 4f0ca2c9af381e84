// What may happen while a panel is open, and whether the panel shows it: for the trials of open panels.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "shell/base/PanelName.h"

namespace OpenPanels {

struct Happening {
    const char* name;
    void (*happen)();
};
/// Midnight, two hours aside, a parcel, an emptied purse, a higher VIP level.
extern const std::vector<Happening> kHappenings;
/// Only then does a new day change anything.
void SpendHalfTheDay();

/// What one copy of this process sees in the panel as it stands open, and another one that opens it anew at
/// the same moment does not, or sees otherwise: by the path of the object.
using Differences = std::map<std::string, std::string>;
Differences Stale(PanelName panel, const std::function<void()>& openAnew);
/// Each happening in a copy of its own, and a line for each difference afterwards that is no fault of the
/// trial, nor among the `known` ones.
std::string Try(PanelName panel, const List<const Happening*>& happenings,
                const std::function<void()>& openAnew, const Differences& known = {});

}  // namespace OpenPanels
