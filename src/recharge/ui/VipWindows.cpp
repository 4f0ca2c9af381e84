// The window of VIP privileges and the pop-ups that lead to it.
#include "recharge/ui/VipWindows.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "engine/ui/NumberForms.h"
#include "engine/ui/ScreenBox.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "items/ui/Cost.h"
#include "recharge/ui/ChargingPanel.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(VipPrivilegeShow, BasePanel<VipPrivilegeShow>) {
    FIELD(currLevelTxt);
    FIELD(upgradeTipTxt);
    FIELD(privilegeName);
    FIELD(vipExpSlider);
    FIELD(newPrivilege);
    FIELD(oldPrivilege);
    FIELD(oldPrivilegeTitle);
    FIELD(parent);
    FIELD(newBlock);
    FIELD(child);
    FIELD(preCellSizeY);
    FIELD(offsetOfParent);
    FIELD(freeAwardName);
    FIELD(freeAwardValue);
    FIELD(giftName);
    FIELD(giftValue);
    FIELD(giftDiscount);
    FIELD(giftPrice);
    FIELD(freeAward);
    FIELD(privilegeGift);
    FIELD(freeButton);
    FIELD(freeRedDot);
    FIELD(yetGot);
    FIELD(freeMask);
    FIELD(giftButton);
    FIELD(yetBought);
    FIELD(giftMask);
    FIELD(lastButton);
    FIELD(nextButton);
    FIELD(showDetail);
    FIELD(detailContent);
    OPERATION(BtnOfCharge);
    OPERATION(BtnOfFreeGet);
    OPERATION(BtnOfBuyGift);
    OPERATION(BtnOfToLast);
    OPERATION(BtnOfToNext);
    OPERATION(BtnOfTestVip);
    OPERATION(OnDownItemBox);
    OPERATION(OnUpItemBox);
}
FIELDS(VipOfferPanel, PanelBase) {
    FIELD(awardImg);
    FIELD(buyVIPButton);
    OPERATION(BtnOfBuyVIP);
    OPERATION(BtnOfExit);
}
FIELDS(VipTowPanel, BasePanel<VipTowPanel, VipOfferPanel>) {}
FIELDS(VipThreePanel, BasePanel<VipThreePanel, VipOfferPanel>) {}

namespace {

constexpr float kDetailAbove = 50, kBlockGap = 10;

// Slots without goods are hidden, and goods beyond the last slot are not shown.
void FillSlots(const List<Ref<VipItem>>& slots, const List<VipAward>& awards) {
    const List<GoodsInfo> goods = VipClaims::GoodsOf(awards);
    for (int i = 0; i < slots.Count(); i++) {
        slots[i]->Owner().SetOn(goods.HasIndex(i));
        if (goods.HasIndex(i)) slots[i]->Show(goods[i]);
    }
}

/// How many it shows.
int FillLines(const List<Ref<Label>>& slots, const std::string& text, const std::string& form) {
    const List<std::string> lines = Split(text, '\n');
    int shown = 0;
    for (int i = 0; i < slots.Count(); i++) {
        // An empty line hides its slot and is not counted, so an empty text gives 0.
        const bool used = lines.HasIndex(i) && !lines[i].empty();
        slots[i]->Owner().SetOn(used);
        if (used) slots[i]->SetText(Replace(form, "{0}", lines[i]));
        shown += used;
    }
    return shown;
}

std::string WorthText(int diamonds) {
    return MyExtendScript::SetDeletLine(
        WithNumberForms("Total value: " + NumberText(diamonds) + " diamonds"));
}

// Tells a player at level 0 why nothing happens and stops the claim or purchase there.
bool CheckVip() {
    if (VipTowerSys::VipLevel() < 1) TipsWindow::Instance()->CreatTips("Not yet a VIP");
    return VipTowerSys::VipLevel() >= 1;
}

/// A new hero is not among the received goods: its own panel follows them.
void ShowAward(List<GoodsInfo> goods) {
    // The hero ids are copied out before the heroes are erased from the goods, because the
    // callback needs them after the received goods have been shown.
    List<int> heroes;
    for (auto& good : goods)
        if (ItemRange::Heroes.Has(good.Type)) heroes.push_back(good.Id());
    std::erase_if(goods, [](auto& good) { return ItemRange::Heroes.Has(good.Type); });
    UIGameManager::SetGetWindowUI(goods, [heroes] {
        if (heroes.empty()) return;
        // The VIP window is hidden before the hero's presentation, which leads on to another
        // panel.
        UIManagerBase::Instances->HidePanel(PanelName::VipPrivilegeShow_Window);
        Offers::PresentHero(heroes.front(), PanelName::ZiRelMainPanel);
    });
}

void Take(Deal deal) {
    // Replaces the usual display of received goods, so heroes get their presentation. The deal is
    // a copy, so the caller's is unchanged.
    deal.show = ShowAward;
    Deals::Buy(deal);
}

}  // namespace

// ---- Privileges

void VipPrivilegeShow::_OnEnable() {
    // The claims are read before the page is built, because ShowButtons asks what was already
    // taken.
    ReadData();
    OnUpItemBox();
    ShowFirstPage();
}

void VipPrivilegeShow::ShowFirstPage() {
    // A requested page counts once: taking it resets the request to -1, so the next opening shows
    // the player's own level unless OnShow is called again.
    const int asked = std::exchange(defaultLevel, -1);
    TurnTo(asked == -1 ? VipTowerSys::VipLevel() : asked);
}

void VipPrivilegeShow::TurnTo(int page) {
    // Pages run from 1 to the number of levels, so a player at level 0 sees page 1, and turning
    // past either end stays there. The list must not be empty, or the clamp has no valid range.
    vipLevel = std::clamp(page, 1, VipTowerSys::VipList().Count());
    const VipInfo& info = VipTowerSys::GetVipInfo(vipLevel);
    ShowPrivileges(info);
    ShowAwards(info);
    Draw();
}

// Renews only what a payment or a claim can change while the page stays. Privileges and awards
// depend on the page alone and are filled in TurnTo.
void VipPrivilegeShow::Draw() {
    ShowProgress(VipTowerSys::GetVipInfo(vipLevel));
    ShowButtons();
}

// The bar measures the way from the player's own level to the page's, not from zero. With 100
// needed for the own level, 160 paid and 300 needed for the page, the text names 140 and the bar
// stands at 60 / 200 = 0.3.
void VipPrivilegeShow::ShowProgress(const VipInfo& page) {
    const int level = VipTowerSys::VipLevel(), paid = VipTowerSys::TotalPay();
    const VipInfo& own = VipTowerSys::GetCurrentVipInfo();
    currLevelTxt->SetText(level == 0 ? "VIP0" : own.vipName);
    if (level >= vipLevel) {
        upgradeTipTxt->SetText("You have enjoyed the current VIP privilege");
        return vipExpSlider->SetValue(1);
    }
    // The amount and the goal are coloured only for a player who has no VIP level yet.
    auto marked = [&](const std::string& text) {
        return level == 0 ? "<color=#FBF961>" + text + "</color>" : text;
    };
    upgradeTipTxt->SetText("Continue to recharge " + marked(NumberText(page.totalMoney - paid)) +
                           " to reach " + marked(page.vipName));
    const int span = page.totalMoney - own.totalMoney;
    vipExpSlider->SetValue(span > 0 ? static_cast<float>(paid - own.totalMoney) / static_cast<float>(span)
                                    : 1);
}

void VipPrivilegeShow::ShowPrivileges(const VipInfo& page) {
    privilegeName->SetText(page.vipName + "privilege");
    FillLines(newPrivilege, page.describNew, "<color=#FFF26AFF>{0}</color>");
    const int older = FillLines(oldPrivilege, page.describOld, "{0}");
    // Page 1 has no earlier level to look back on, and without older lines the title would stand
    // alone.
    oldPrivilegeTitle->SetOn(vipLevel != 1 && older > 0);

    // The layout is forced now because the height read next depends on the lines just filled in;
    // otherwise it would still be that of the previous page.
    Layout::ArrangeNow(parent->Owner());
    const float newHeight = newBlock->Size().y;
    // A new block of 120, three older lines of 30 each and an offset of 40 make a height of 250.
    const Vec2 parentSize = Vec2{0, newHeight + static_cast<float>(older) * preCellSizeY} + offsetOfParent;
    parent->SetSizeDelta(parentSize);
    // Undoes any scrolling on the page before.
    parent->SetAnchoredPosition({0, 0});
    // The older block hangs below the new one: with that at y -20 and 120 high, it goes to -20 -
    // 120 - 10 = -150.
    child->SetAnchoredPosition(
        {child->AnchoredPosition().x, newBlock->AnchoredPosition().y - newHeight - kBlockGap});
}

void VipPrivilegeShow::ShowAwards(const VipInfo& page) {
    freeAwardName->SetText(page.vipName + "Value reward");
    freeAwardValue->SetText(WorthText(page.awardValue));
    FillSlots(freeAward, page.freeAwardList);

    float tenths = 0;
    ParseFloat(page.giftDiscount, tenths);
    giftName->SetText(page.vipName + "Value pack");
    giftValue->SetText(WorthText(page.giftValue));
    giftPrice->Show(AllItems::Diamond, page.giftPrice);
    // The table gives the discount in tenths, so "3.5" appears as 35%.
    giftDiscount->SetText("Discount Rate:" + NumberText(ToInt(tenths * 10)) + "%Off");
    FillSlots(privilegeGift, page.vipGiftList);
}

void VipPrivilegeShow::ShowButtons() {
    const bool reached = VipTowerSys::VipLevel() >= vipLevel;
    // A page above the player's level never counts as claimed or bought. At level 2, page 3 shows
    // both buttons under their masks and no red dot.
    const bool claimed = reached && IsGotFreeAward(vipLevel),
               bought = reached && IsBuyPrivilegeGift(vipLevel);
    freeButton->SetOn(!claimed);
    freeRedDot->SetOn(reached && !claimed);
    yetGot->SetOn(claimed);
    freeMask->SetOn(!reached);
    giftButton->SetOn(!bought);
    yetBought->SetOn(bought);
    giftMask->SetOn(!reached);
    lastButton->SetOn(vipLevel > 1);
    nextButton->SetOn(vipLevel < VipTowerSys::VipList().Count());
}

void VipPrivilegeShow::BtnOfFreeGet() {
    if (CheckVip()) Take(FreeAward(vipLevel));
}

void VipPrivilegeShow::BtnOfBuyGift() {
    if (!CheckVip()) return;
    Deal gift = Gift(vipLevel);
    // The question below is this window's own consent, so the deal is marked as agreed beforehand.
    gift.agreed = true;
    TipsWindow::Instance()->CreatPopWindow(
        "Do you spend " + NumberText(gift.price[0].Num) + " diamonds to buy a " +
            VipTowerSys::GetVipInfo(vipLevel).vipName + " pack?",
        [gift] { Take(gift); }, {}, true, true);
}

void VipPrivilegeShow::BtnOfCharge() {
    MDebug::Log("充值按钮");
    HidePanelSelf();
    // On return the first page is chosen anew, so a level gained by paying is shown at once.
    ChargingPanel::OnShow(Weak(this, [this] { ShowFirstPage(); }));
}

void VipPrivilegeShow::BtnOfTestVip() {
    if (UIGameManager::AllowTestButton) VipTowerSys::VipUpgrade(-1);
}

void VipPrivilegeShow::OnDownItemBox(int pos) {
    const VipInfo& page = VipTowerSys::GetVipInfo(vipLevel);
    // The sign picks the list and the number the place in it: -2 is the second free award, 3 the
    // third of the gift. 0 is not a valid slot. This relies on FillSlots having put award i into
    // slot i.
    const int index = std::abs(pos) - 1;
    const VipAward& award = (pos < 0 ? page.freeAwardList : page.vipGiftList)[index];
    detailContent->SetText(UIGameManager::GetItmeName(award.itemId) + "*" + NumberText(award.itemCount));
    // Placed on the slot first, then raised in local space, and turned on last so that it appears
    // where it belongs.
    showDetail->SetPosition((pos < 0 ? freeAward : privilegeGift)[index]->Owner().Position());
    showDetail->SetLocalPosition(showDetail->LocalPosition() + Vec3{0, kDetailAbove, 0});
    showDetail->SetOn(true);
}

// ---- Offers

void VipOfferPanel::Draw() {
    awardImg->Show(VipClaims::GoodsOf(VipTowerSys::GetVipInfo(vipLevel).freeAwardList));
    buyVIPButton->Show(AllItems::Diamond, buyDiamondCount);
    // Once the player has reached the offered level there is nothing left to buy, so the button
    // goes.
    buyVIPButton->Owner().SetOn(VipTowerSys::VipLevel() < vipLevel);
}

void VipOfferPanel::BtnOfBuyVIP() {
    // The level is captured separately, because the message follows even when the window is gone
    // by then.
    Deals::Buy(Offers::Heap(AllItems::Diamond, buyDiamondCount), [level = vipLevel, window = Ref(this)] {
        if (window) window->HidePanelSelf();
        Tell("Congratulations on getting the VIP " + NumberText(level) + " privilege!");
    });
}
