#pragma once
#include "shell/base/Prelude.h"

class RoleBase;

/// A cell of the grid in which bodies push each other apart.
struct BoxArea {
    int cout = 0;
    List<Ref<RoleBase>> roles;
};
