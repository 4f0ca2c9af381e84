// A charge point of the overseas stores.
#pragma once
#include <string>

struct PayItem {
    int chargeId = 0;
    bool isMonthly = false;
    std::string displayName;
    std::string gpName;  ///< product id in the store
    float gpPrice = 0;   ///< US dollars
    std::string miName;
    float miPrice = 0;
    std::string iosName;
    float iosPrice = 0;
};
