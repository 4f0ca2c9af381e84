#pragma once

/// A prize of the lottery wheel.
struct LotteryBox {
    int itemId = 0, itemNum = 0;
    float itemProb = 0;
    int itemQuality = 0;
};
