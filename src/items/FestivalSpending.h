#pragma once

/// What was spent today, in diamonds. A festival that runs keeps it: events/festival/DiamondReturn.cpp.
void KeepFestivalSpending(int today);
