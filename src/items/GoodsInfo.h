// One reward or cost.
#pragma once

struct GoodsInfo {
    int Type = 0;  ///< item id
    int Quality = 1;
    int Num = 0;
};
