#pragma once
#include "recharge/VipClaims.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
class ProgressBar;
class ScreenBox;
}  // namespace engine
class Cost;
class ItemGrid;
struct VipInfo;

using VipItem = ItemGrid;

/// VipPrivilegeShow_Window: one page for each VIP level, with its privileges, its free award and its gift.
class VipPrivilegeShow : public BasePanel<VipPrivilegeShow>, public VipClaims {
public:
    Ref<Label> currLevelTxt, upgradeTipTxt, privilegeName;
    Ref<ProgressBar> vipExpSlider;
    List<Ref<Label>> newPrivilege, oldPrivilege;
    Ref<Object> oldPrivilegeTitle;
    /// What scrolls, and in it the blocks of the new and of the older privileges.
    Ref<ScreenBox> parent, newBlock, child;
    float preCellSizeY = 0;  ///< of one older privilege
    Vec2 offsetOfParent;     ///< added to the size of what scrolls

    Ref<Label> freeAwardName, freeAwardValue, giftName, giftValue, giftDiscount;
    Ref<Cost> giftPrice;
    List<Ref<VipItem>> freeAward, privilegeGift;
    Ref<Object> freeButton, freeRedDot, yetGot, freeMask;
    Ref<Object> giftButton, yetBought, giftMask;
    Ref<Object> lastButton, nextButton;
    Ref<Object> showDetail;
    Ref<Label> detailContent;

    /// The page of the next showing.
    static void OnShow(int level) { defaultLevel = level; }

    void BtnOfCharge();
    void BtnOfFreeGet();
    void BtnOfBuyGift();
    void BtnOfToLast() { TurnTo(vipLevel - 1); }
    void BtnOfToNext() { TurnTo(vipLevel + 1); }
    void BtnOfTestVip();
    /// The free award's slots count -1, -2, ..., the gift's 1, 2, ...
    void OnDownItemBox(int pos);
    void OnUpItemBox() { showDetail->SetOn(false); }
    void Draw() override;

protected:
    void _OnEnable() override;

private:
    void ShowFirstPage();
    void TurnTo(int page);
    void ShowProgress(const VipInfo& page);
    void ShowPrivileges(const VipInfo& page);
    void ShowAwards(const VipInfo& page);
    void ShowButtons();

    inline static int defaultLevel = -1;
    int vipLevel = 1;  ///< the page
};
