#pragma once
#include "events/ui/TabHost.h"
#include "recharge/GiftCenterRecord.h"
#include "shell/ui/BasePanel.h"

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

/// GiftCenter_Window: month cards and packs, in tabs.
class GiftCenterWindow : public BasePanel<GiftCenterWindow, TabHost>, public GiftCenterRecord {
public:
    /// The tab that opens next. It waits while that one is not offered.
    static void OnShow(GIFT_ENUM tab) { nextGiftId = tab; }
    static bool CheckButtonActive(GIFT_ENUM gift);
    /// For the hub's button.
    static bool CanShowRedDot();

    void BtnOfSelectGift(GIFT_ENUM giftId) { SelectGift(giftId); }
    void SelectGift(GIFT_ENUM buttonId);
    void SetRedPoint() override;

protected:
    bool IsOffered(int tab) const override;
    void _OnEnable() override;

private:
    inline static GIFT_ENUM lastGiftId = GIFT_ENUM::MonthCard, nextGiftId = GIFT_ENUM::None;
};
