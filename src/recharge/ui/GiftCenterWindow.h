#pragma once
#include "events/ui/TabHost.h"
#include "items/GiftCenter.h"
#include "recharge/GiftCenterRecord.h"
#include "shell/ui/BasePanel.h"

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
