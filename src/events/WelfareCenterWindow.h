// The welfare centre: sign-ins and hero events.
#pragma once
#include "shell/base/Prelude.h"

enum class WELFARE_ENUM { 无 = -1, 七日签到, 每月签到, 在线有礼, 每日福利, 海尔沃活动, 昆默活动 };

class WelfareCenterWindow {
public:
    /// The tab that opens next.
    static void OnShow(WELFARE_ENUM tab);
    static bool CanShowRedDot();
};
