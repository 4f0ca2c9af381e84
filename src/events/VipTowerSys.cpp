#include "events/VipTowerSys.h"

#include "shell/Prelude.h"

void VipTowerSys::ForceVipLevel(int) { UNBUILT("VipTowerSys.ForceVipLevel"); }
