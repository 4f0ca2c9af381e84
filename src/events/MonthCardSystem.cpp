/*
 * Passes the claim's name to UNBUILT, using neither card nor callback.
 */
#include "events/MonthCardSystem.h"

void MonthCardSystem::GetMonthCard(int, Callback<>) { UNBUILT("MonthCardSystem.GetMonthCard"); }
