// The carriers' month gift.
#pragma once

enum class MonthGiftTypeEnum {
    无 = 0,
    电信 = 1,
    联通 = 2,
    移动 = 3,
    None = 无,
    CT = 电信,
    CU = 联通,
    CM = 移动
};

class LMonthGiftManager {
public:
    /// The kind that this install's card and channel allow.
    static MonthGiftTypeEnum MonthGiftType();
};
