/*
 * Runs the pop-ups that sell heroes and lead from one offer to the next. A panel supplies its Deal
 * through Pack(), and the shared base classes draw it, buy it and close the window by name once
 * the deal calls back. Single heroes and Quorlen replace the deal's display step with
 * PresentOrShow, so a new hero gets his own presentation. Quorlen's and Zirel's windows can also
 * form a chain towards the welfare centre, carried by static `toNext` flags that must be set
 * before the next window opens.
 */
#include "recharge/ui/HeroOffers.h"

#include "engine/ui/Label.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/ActivityQuorlen.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/GetZLWindow.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(HeroPackPanel, PanelBase) {
    FIELD(goods);
    FIELD(price);
    OPERATION(BtnOfBuyGift);
}
FIELDS(BigMonsterGiftManager, BasePanel<BigMonsterGiftManager, HeroPackPanel>) {}
FIELDS(LumaronBrotherGiftManager, BasePanel<LumaronBrotherGiftManager, HeroPackPanel>) {}
FIELDS(KestorsTeamGiftManager, BasePanel<KestorsTeamGiftManager, HeroPackPanel>) {}
FIELDS(FirstChargeGiftManager, BasePanel<FirstChargeGiftManager, HeroPackPanel>) {}
FIELDS(SingleHeroPanel, PanelBase) {
    FIELD(UIObject);
    FIELD(goods);
}
FIELDS(YorrenGift_Window, SingleHeroPanel) { OPERATION(BtnBuyYorren); }
FIELDS(IsembarGift_Window, SingleHeroPanel) { OPERATION(BtnBuyIsembar); }
FIELDS(ActivityQuorlen, BasePanel<ActivityQuorlen>) {
    FIELD(buttonText);
    FIELD(note);
    OPERATION(BtnOfBuy);
    OPERATION(BtnOfExit);
}
FIELDS(QuorlenGift, Component) {
    FIELD(buttonText);
    OPERATION(BtnOfBuy);
}
FIELDS(GetZLWindow, BasePanel<GetZLWindow>) {
    FIELD(BuyZiRelButton);
    FIELD(GetZiRelButton);
    OPERATION(BtnOfBuyDiamondForVIP);
    OPERATION(BtnOfJoinActivity);
    OPERATION(BtnOfToVipPrivilege);
    OPERATION(BtnOfNextPage);
}
FIELDS(NoZLWindow, BasePanel<NoZLWindow>) {
    OPERATION(BtnOfBuyDiamondForVIP);
    OPERATION(BtnOfToVipPrivilege);
}

namespace {

using enum AllItems;

constexpr int kSmallestPack = 96;  // diamonds

bool Owns(AnyItem hero) { return RoleDataManager::Instance()->IsOwnRole(hero.id); }

/// By name: the store may answer when the pop-up is gone.
void Hide(PanelName window) { UIManagerBase::Instances->HidePanel(window); }

// `window` is passed by name, so this also serves a component whose window is another class, such
// as QuorlenGift.
void Leave(PanelName window, PanelName to) {
    Hide(window);
    Offers::LeaveFor(to);
}

/// A new hero has a panel that presents him, but in a battle.
void PresentOrShow(const List<GoodsInfo>& got) {
    // Only the first entry decides. A hero who came as fragments is no longer in the hero range,
    // so he is shown as ordinary goods. A new hero won during a battle gets neither display.
    if (!ItemRange::Heroes.Has(got[0].Type))
        ShowReceived(got);
    else if (!UIGameManager::isInGame())
        Offers::PresentHero(got[0].Type);
}

const char* QuorlenButtonText() {
    return Owns(HeroIds::kQuorlen) ? "Enter the mission" : "5 dollar purchase";
}

// The same button has two meanings: an owner is taken to the mission and no order is made, anyone
// else starts a purchase. Ownership is read at the press, not taken from the button's text.
void BuyOrVisitQuorlen(PanelName window) {
    if (Owns(HeroIds::kQuorlen)) return Leave(window, PanelName::QuorlenMainPanel);
    Deal quorlen = Offers::Quorlen();
    // Set on a local copy, so other users of Offers::Quorlen() keep their own display.
    quorlen.show = PresentOrShow;
    Deals::Buy(quorlen, [window] { Hide(window); });
}

void ToFirstVipPage(PanelBase& from) {
    from.HidePanelSelf();
    // The page number has to be in place before the window is shown.
    VipPrivilegeShow::OnShow(1);
    from.ShowPanel(PanelName::VipPrivilegeShow_Window);
}

}  // namespace

// ---- Packs

Deal BigMonsterGiftManager::Pack() const { return Offers::MonsterPack(); }
Deal LumaronBrotherGiftManager::Pack() const { return Offers::BrothersPack(); }
Deal KestorsTeamGiftManager::Pack() const { return Offers::GuardTeam(); }
Deal FirstChargeGiftManager::Pack() const { return Offers::FirstCharge(); }

void HeroPackPanel::Draw() {
    // Shows what this player would really receive, with fragments in place of a hero he owns. The
    // price comes from the unchanged pack.
    goods->Show(Deals::ForPlayer(Pack().goods));
    price->Show(Pack().offer);
}

void HeroPackPanel::BtnOfBuyGift() {
    // The name is copied into the callback instead of `this`, as the panel may be gone when the
    // payment is confirmed.
    Deals::Buy(Pack(), [window = CurrentPanelName] { Hide(window); });
}

// ---- Single heroes

void SingleHeroPanel::Draw() { goods->Show(Deals::ForPlayer(Pack().goods)); }

void SingleHeroPanel::_OnEnable() {
    constexpr float kSeconds = 1.2f;
    // UIObject is handed over as the part that waits, so the hero stands alone for 1.2 seconds.
    Offers::ShowHeroFirst(*this, {UIObject}, kSeconds);
}

// Differs from HeroPackPanel's purchase only in the display step; the derived windows add their
// own conditions before calling it.
void SingleHeroPanel::BuyHero() {
    Deal pack = Pack();
    pack.show = PresentOrShow;
    Deals::Buy(pack, [window = CurrentPanelName] { Hide(window); });
}

void YorrenGift_Window::BtnBuyYorren() { BuyHero(); }

void IsembarGift_Window::BtnBuyIsembar() {
    // Tested before any order, so an owner gets a tip and the window closes. BtnBuyYorren has no
    // such test, and its pack goes on to the purchase.
    if (!Owns(kHero)) return BuyHero();
    UIGameManager::CreatTips("This hero is yours already");
    HidePanelSelf();
}

// ---- Quorlen

void ActivityQuorlen::Draw() {
    buttonText->SetText(QuorlenButtonText());
    // The note goes with the purchase text: both disappear once he is owned.
    note->SetOn(!Owns(HeroIds::kQuorlen));
}
void ActivityQuorlen::BtnOfBuy() { BuyOrVisitQuorlen(CurrentPanelName); }

void ActivityQuorlen::BtnOfExit() {
    HidePanelSelf();
    // Without the flag the chain ends here. With it, the flag is handed on so that closing Zirel's
    // window can lead further.
    if (!toNext) return;
    GetZLWindow::OnShow(true);
    ShowPanel(PanelName::ActivityZirel_Window);
}

void QuorlenGift::Draw() { buttonText->SetText(QuorlenButtonText()); }
// This one is a tab, so the window to close is the gift centre that holds it.
void QuorlenGift::BtnOfBuy() { BuyOrVisitQuorlen(PanelName::GiftCenter_Window); }

// ---- Zirel

void GetZLWindow::Draw() {
    // Level 0 offers the purchase that leads to VIP, and from level 1 the other button takes its
    // place.
    GetZiRelButton->SetOn(VipTowerSys::VipLevel() > 0);
    BuyZiRelButton->SetOn(VipTowerSys::VipLevel() == 0);
}

// The argument is ignored: whatever the button sends, 96 diamonds are ordered. The window stays
// open afterwards, unlike NoZLWindow's.
void GetZLWindow::BtnOfBuyDiamondForVIP(int) { Deals::Buy(Offers::Heap(Diamond, kSmallestPack)); }
void GetZLWindow::BtnOfToVipPrivilege() { ToFirstVipPage(*this); }

void GetZLWindow::BtnOfJoinActivity() {
    Leave(CurrentPanelName, PanelName::ZiRelMainPanel);
    MDebug::Log("参加活动");
}

void GetZLWindow::BtnOfNextPage() {
    HidePanelSelf();
    // The exchange comes first in the condition, so the flag is used up even when the rebate stops
    // the chain. With 30 minutes of rebate left nothing follows; with 0 left and the flag set, the
    // welfare centre opens.
    if (!std::exchange(toNext, false) || ChargeRebate::isActivityEnd() >= 1) return;
    WelfareCenterWindow::OnShow(WELFARE_ENUM::Month);
    ShowPanel(PanelName::WelfareCenter_Window);
}

void NoZLWindow::BtnOfBuyDiamondForVIP(int buyNum) {
    // 0 becomes 96, and any other value is taken as the number of diamonds itself.
    Deals::Buy(Offers::Heap(Diamond, buyNum == 0 ? kSmallestPack : buyNum),
               [] { Hide(PanelName::NoZirel_Window); });
}

void NoZLWindow::BtnOfToVipPrivilege() { ToFirstVipPage(*this); }
