// The gift centre's tabs. recharge/ui/GiftCenterWindow.cpp opens them.
#pragma once

enum class GIFT_ENUM {
    无 = -1,
    月卡 = 10,
    成长礼包,
    充值好礼,
    礼包136,
    买一送一,
    进阶礼包,
    柯伦,
    None = 无,
    MonthCard = 月卡,
    GrowthPack = 成长礼包,
    ChargeGift = 充值好礼,
    SmallPacks = 礼包136,
    TwoForOne = 买一送一,
    AdvancePack = 进阶礼包,
    Quorlen = 柯伦
};

/// On that tab, if it is offered.
void OpenGiftCenter(GIFT_ENUM tab);
