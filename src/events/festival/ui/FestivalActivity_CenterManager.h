// The festival centre.
#pragma once
#include "events/festival/FestivalRecord.h"
#include "events/ui/TabHost.h"

namespace engine {
class Label;
}

/// The layout may have further tabs after these.
enum class FESTIVAL_ENUM {
    // The values are the tab numbers, counted from 0 after this one. CheckButtonActive compares
    // them by size, so moving an entry changes which tabs are offered.
    无 = -1,
    金蛋礼盒,
    充值返利,
    钻石转盘,
    限时连充,
    节日红包,
    柯伦宝箱,
    许愿,
    钻石返还,
    新春福袋,

    // Second names for the same values, not further tabs; three of the tabs above have none.
    None = 无,
    GoldenEggs = 金蛋礼盒,
    ChargeRebate = 充值返利,
    DiamondWheel = 钻石转盘,
    ChargeStreak = 限时连充,
    RedPackets = 节日红包,
    Wishes = 许愿,
};

/// FestivalCenter_Window
class FestivalActivity_CenterManager : public BasePanel<FestivalActivity_CenterManager, TabHost>,
                                       public FestivalRecord {
public:
    // Static, so the last tab is remembered when the panel is closed, and a request can be left
    // before it opens.
    inline static FESTIVAL_ENUM lastGiftId = FESTIVAL_ENUM::GoldenEggs, nextGiftId = FESTIVAL_ENUM::None;
    Ref<Label> remainTime;
    Ref<Object> title;

    /// The tab that opens next.
    static void OnShow(FESTIVAL_ENUM giftId) { nextGiftId = giftId; }
    static bool CheckButtonActive(FESTIVAL_ENUM gift);
    /// The main panel's dot.
    static bool CanShowRedDot();

    // Takes a plain number, which must be a FESTIVAL_ENUM value.
    void BtnOfSelectGift(int giftId) { SelectGift(static_cast<FESTIVAL_ENUM>(giftId)); }
    void SelectGift(FESTIVAL_ENUM buttonId);
    void SetRedPoint() override;

protected:
    bool IsOffered(int tab) const override { return CheckButtonActive(static_cast<FESTIVAL_ENUM>(tab)); }
    void _OnEnable() override;
    void _OnDisable() override { title->SetOn(false); }

private:
    void OnFrame() override;
};
