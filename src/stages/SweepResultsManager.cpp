/*
 * Declares the panel's field table over BasePanel, with no entries.
 */
#include "stages/SweepResultsManager.h"

FIELDS(SweepResultsManager, BasePanel<SweepResultsManager>) {}

