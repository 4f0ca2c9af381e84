// The festival's own window.
#pragma once
#include "shell/base/Prelude.h"

enum class FESTIVAL_ENUM {
    无 = -1,
    金蛋礼盒,
    充值返利,
    钻石转盘,
    限时连充,
    节日红包,
    柯伦宝箱,
    许愿,
    钻石返还,
    新春福袋
};

class FestivalActivity_CenterManager {
public:
    /// Reads from the server's parameters when the festival begins and ends.
    static void GetActivityTime();
    static bool HaveActivity();
    static bool CanShowRedDot();
    /// The tab that opens next.
    static void OnShow(FESTIVAL_ENUM tab);
};
