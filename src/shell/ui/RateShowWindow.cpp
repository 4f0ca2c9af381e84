/*
 * Enabling switches on page curId alone; an index outside Rates leaves every page off.
 */
#include "shell/ui/RateShowWindow.h"

FIELDS(RateShowWindow, BasePanel<RateShowWindow>) { FIELD(Rates); }

void RateShowWindow::_OnEnable() {
    for (size_t i = 0; i < Rates.size(); i++) Rates[i]->SetOn(static_cast<int>(i) == curId);
}
