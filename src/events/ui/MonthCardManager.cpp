/*
 * Passes the name of either entry point on to UNBUILT.
 */
#include "events/ui/MonthCardManager.h"

void MonthCardManager::RefreshIfShown() { UNBUILT("MonthCardManager._OnEnable"); }
void MonthCardManager::CallOnChange() { UNBUILT("MonthCardManager.CallOnChange"); }
