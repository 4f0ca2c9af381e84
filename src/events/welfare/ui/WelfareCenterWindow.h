// The welfare centre: sign-ins, daily gifts and hero events.
#pragma once
#include "events/ui/TabHost.h"
#include "events/welfare/WelfareRecord.h"

// The numbers double as tab indexes and are cast to and from int, so the order must match the
// window's tabs and the table of claim tests. The English names are aliases with the same numbers,
// from 0 for SevenDays to 5 for Quenmar.
enum class WELFARE_ENUM {
    无 = -1,
    七日签到,
    每月签到,
    在线有礼,
    每日福利,
    海尔沃活动,
    昆默活动,
    None = 无,
    SevenDays = 七日签到,
    Month = 每月签到,
    OnlineGift = 在线有礼,
    Daily = 每日福利,
    Halvero = 海尔沃活动,
    Quenmar = 昆默活动
};

/// WelfareCenter_Window
class WelfareCenterWindow : public BasePanel<WelfareCenterWindow, TabHost>, public WelfareRecord {
public:
    // Both are static and so outlast a window instance. The month's tab opens when nothing was
    // requested or selected before.
    inline static WELFARE_ENUM lastGiftId = WELFARE_ENUM::Month, nextGiftId = WELFARE_ENUM::None;

    /// The tab that opens next.
    static void OnShow(WELFARE_ENUM giftId) { nextGiftId = giftId; }
    static bool CheckButtonActive(WELFARE_ENUM gift);
    /// The main panel's dot.
    static bool CanShowRedDot();

    void BtnOfSelectGift(int giftId) { SelectGift(static_cast<WELFARE_ENUM>(giftId)); }
    void SelectGift(WELFARE_ENUM buttonId);
    void SetRedPoint() override;
    void ToHalvero() { LeaveFor(PanelName::HalveroLevelChoosePanel); }
    void ToQuenmar() { LeaveFor(PanelName::QuenmarLevelChoosePanel); }

protected:
    // The cast relies on tab numbers being the enum's values.
    bool IsOffered(int tab) const override { return CheckButtonActive(static_cast<WELFARE_ENUM>(tab)); }
    void _Awake() override;
    void _OnEnable() override;

private:
    void LeaveFor(PanelName chooser);
};
