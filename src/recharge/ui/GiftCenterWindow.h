// The gift centre: month cards and packs.
#pragma once
#include "shell/base/Prelude.h"

enum class GIFT_ENUM { 无 = -1, 月卡 = 10, 成长礼包, 充值好礼, 礼包136, 买一送一, 进阶礼包, 柯伦 };

class GiftCenterWindow {
public:
    /// The tab that opens next.
    static void OnShow(GIFT_ENUM tab);
    static bool CanShowRedDot();
    static void SetTodayPay(int delta);
    /// The card runs for `span` from now: "29.23:59:59".
    static void SetMonthCardDiamondBuyDate(const std::string& span);
    static void SetMonthCardDebrisBuyDate(const std::string& span);
};
