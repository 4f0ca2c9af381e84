// The gift centre's tab of the month cards.
#pragma once
#include "shell/base/Prelude.h"

class MonthCardManager {
public:
    static void RefreshIfShown();
    static void CallOnChange();
};
