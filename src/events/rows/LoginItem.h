#pragma once
#include "shell/base/Prelude.h"

/// Rewards of one sign-in day.
struct LoginItem {
    int id = 0;
    List<int> GoodsNum1, GoodsId;
};
