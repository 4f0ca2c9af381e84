#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A box that is granted as its contents.
struct GiftBoxData {
    int ID = 0;
    std::string Name, Info;
    int CostType = 0;  ///< 100: real money, anything else diamonds
    float Price = 0;
    int BuyNum = 0;
    List<int> Good, GoodNum;
};
