#pragma once
#include <vector>

/// Rewards of one sign-in day.
struct LoginItem {
    int id = 0;
    std::vector<int> GoodsNum1, GoodsId;
};
