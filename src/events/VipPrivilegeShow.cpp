#include "events/VipPrivilegeShow.h"

bool VipPrivilegeShow::HaveNotGot() {
    UNBUILT("VipPrivilegeShow.HaveNotGot");
    return false;
}
