#include "stages/ui/SuccessManager.h"

FIELDS(SuccessManager, BasePanel<SuccessManager>) {}
