// Trial of a month card hero.
#pragma once

class MonthCardDemoManager {
public:
    inline static bool IsTryHero = false;
};
