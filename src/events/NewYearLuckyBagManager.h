// Lucky bags.
#pragma once

class NewYearLuckyBagManager {
public:
    /// Daily reset: bags opened today.
    static void ClearData();
};
