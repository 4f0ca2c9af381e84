#include "stages/ui/SweepResultsManager.h"

FIELDS(SweepResultsManager, BasePanel<SweepResultsManager>) {}
