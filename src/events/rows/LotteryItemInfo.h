#pragma once

/// A prize of the lottery wheel.
struct LotteryItemInfo {
    int itemId = 0, itemNum = 0;
    int itemProb = 0;     ///< a weight
    int itemQuality = 0;  ///< 1 to 4: its pool and its frame
};
