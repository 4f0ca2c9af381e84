#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A box that is granted as its contents.
struct GiftBoxData {
    int ID = 0;
    std::string Name, Info;
    static constexpr int kRealMoney = 100;
    int CostType = 0;  ///< anything but kRealMoney: diamonds
    float Price = 0;
    int BuyNum = 0;
    List<int> Good, GoodNum;
};
