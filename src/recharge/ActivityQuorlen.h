// The offer of the hero Quorlen.
#pragma once
#include "shell/base/Prelude.h"

class ActivityQuorlen {
public:
    /// `next`: another offer follows when it closes.
    static void OnShow(bool next);
};
