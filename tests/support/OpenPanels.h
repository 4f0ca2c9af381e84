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

/// One copy of this process looks at the panel as it stands open, another one opens it anew before it looks.
/// What they see apart from each other, by the path of the object.
std::map<std::string, std::string> Stale(PanelName panel, const std::function<void()>& openAnew);

}  // namespace OpenPanels
