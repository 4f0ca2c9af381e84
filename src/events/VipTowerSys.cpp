/*
 * Answers level 0 with default bonus and table rows. Those rows are function statics, so the
 * returned references stay valid after the call and all callers share them.
 */
#include "events/VipTowerSys.h"

int VipTowerSys::VipLevel() {
    UNBUILT("VipTowerSys.VipLevel");
    return 0;
}
const VipBouns& VipTowerSys::GetVipBouns() {
    static const VipBouns none;
    UNBUILT("VipTowerSys.GetVipBouns");
    return none;
}
void VipTowerSys::ForceVipLevel(int) { UNBUILT("VipTowerSys.ForceVipLevel"); }
const VipInfo& VipTowerSys::GetCurrentVipInfo() {
    static const VipInfo none;
    UNBUILT("VipTowerSys.GetCurrentVipInfo");
    return none;
}
