// Texts of the device's own clock, and times written as "1.02.03".
#pragma once
#include "shell/base/Prelude.h"

enum class CurrentTime { Year, Month, Day, Hour, Minute, Second, Millisecond, Date, Time };

class TimeManager {
public:
    static std::string getCurrentTime(CurrentTime ct);
    static int getTodayOfYear();
    static int ConvertToSceond(const std::string& time);
    static std::string ConvertToString(int seconds);
    static int getDifftime(const std::string& startTime, const std::string& endTime);
};
