/*
 * Answers that no gift waits, after handing the name to UNBUILT.
 */
#include "events/VipPrivilegeShow.h"

bool VipPrivilegeShow::HaveNotGot() {
    UNBUILT("VipPrivilegeShow.HaveNotGot");
    return false;
}

void VipPrivilegeShow::OnShow(int) { UNBUILT("VipPrivilegeShow.OnShow"); }
