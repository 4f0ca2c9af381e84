#include "recharge/ui/HeroOffers.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Label.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "items/VipTowerSys.h"
#include "recharge/PayManager.h"
#include "recharge/ui/ActivityQuorlen.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/GetZLWindow.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(HeroPackPanel, PausingPanel) {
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
FIELDS(YorrenGift_Window, BasePanel<YorrenGift_Window, SingleHeroPanel>) { OPERATION(BtnBuyYorren); }
FIELDS(IsembarGift_Window, BasePanel<IsembarGift_Window, SingleHeroPanel>) { OPERATION(BtnBuyIsembar); }
FIELDS(ActivityQuorlen, BasePanel<ActivityQuorlen>) {
    FIELD(buttonText);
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
using Offers::kSingleHeroLevel, Offers::kSingleHeroQuality, Offers::kYorren;

constexpr float kRevealSeconds = 1.2f;
constexpr int kSmallestPack = 96;  // diamonds

bool Owns(AnyItem hero) { return RoleDataManager::Instance()->IsOwnRole(hero.id); }

/// By name: the store may answer when the pop-up is gone.
void Hide(PanelName window) { UIManagerBase::Instances->HidePanel(window); }

void Leave(PanelName window, PanelName to) {
    Hide(window);
    Offers::LeaveFor(to);
}

const char* QuorlenButtonText() {
    return Owns(HeroIds::kQuorlen) ? "Enter the mission" : "5 dollar purchase";
}

void BuyOrVisitQuorlen(PanelName window) {
    if (Owns(HeroIds::kQuorlen)) return Leave(window, PanelName::QuorlenMainPanel);
    PayManager::GPDealBuy(解锁柯伦, 1, [window] {
        RoleDataManager::Instance()->RoleActivation(HeroIds::kQuorlen, 1, 1);
        Hide(window);
        Offers::PresentHero(HeroIds::kQuorlen);
    });
}

void BuyDiamonds(int count, Callback<> then = {}) {
    PayManager::GPDealBuy(Diamond, count, [=] {
        Offers::Grant({{Diamond, count, 1}});
        then();
    });
}

void ToFirstVipPage(PanelBase& from) {
    from.HidePanelSelf();
    VipPrivilegeShow::OnShow(1);
    from.ShowPanel(PanelName::VipPrivilegeShow_Window);
}

}  // namespace

// ---- Packs

HeroPack BigMonsterGiftManager::Pack() const { return Offers::MonsterPack(); }
HeroPack LumaronBrotherGiftManager::Pack() const { return Offers::BrothersPack(); }
HeroPack KestorsTeamGiftManager::Pack() const {
    return {凯斯托警备队, List<AllItems>(Offers::kGuardTeam.begin(), Offers::kGuardTeam.end()),
            Offers::kGuardTeamQuality};
}
HeroPack FirstChargeGiftManager::Pack() const {
    return {首充大礼包, {kYorren}, 1, {{Diamond, 100, 1}, {MiddleChip, 20, 1}, {EnergyCore, 20, 1}}};
}

void HeroPackPanel::Draw() {
    const HeroPack pack = Pack();
    Offers::Goods shown;
    for (AllItems hero : pack.Roles) shown.push_back(Offers::HeroOrFragments(hero, pack.quality));
    shown.insert(shown.end(), pack.Goods.begin(), pack.Goods.end());
    goods->Show(shown);
    price->Show(pack.offer);
}

void HeroPackPanel::BtnOfBuyGift() {
    PayManager::GPDealBuy(Pack().offer, 1, [pack = Pack(), window = CurrentPanelName] {
        const Offers::Goods goodsInfo = Offers::GrantPack(pack);
        Hide(window);
        UIGameManager::SetGetWindowUI(goodsInfo);
    });
}

// ---- Single heroes

void SingleHeroPanel::Draw() { goods->Show({Offers::HeroOrFragments(Hero(), kSingleHeroQuality)}); }

void SingleHeroPanel::_OnEnable() {
    UIObject->SetOn(false);
    Ceremony::Begin(Owner());
    DelayAction(kRevealSeconds, [this] {
        UIObject->SetOn(true);
        Ceremony::End(Owner());
    });
}

void YorrenGift_Window::BtnBuyYorren() {
    PayManager::GPDealBuy(约仁礼包, 1, [] {
        const GoodsInfo got = Offers::GrantHero(kYorren, kSingleHeroLevel, kSingleHeroQuality);
        Hide(PanelName::YorrenGift_Window);
        if (got.Type != kYorren)
            UIGameManager::SetGetWindowUI(Offers::Goods{got});
        else if (!UIGameManager::isInGame())
            Offers::PresentHero(kYorren);
    });
}

void IsembarGift_Window::BtnBuyIsembar() {
    if (Owns(kHero)) {
        UIGameManager::CreatTips("This hero is yours already");
        return HidePanelSelf();
    }
    PayManager::GPDealBuy(伊森巴礼包, 1, [] {
        Offers::GrantHero(kHero, kSingleHeroLevel, kSingleHeroQuality);
        Hide(PanelName::IsembarGift_Window);
        if (!UIGameManager::isInGame()) Offers::PresentHero(kHero);
    });
}

// ---- Quorlen

void ActivityQuorlen::Draw() { buttonText->SetText(QuorlenButtonText()); }
void ActivityQuorlen::BtnOfBuy() { BuyOrVisitQuorlen(CurrentPanelName); }

void ActivityQuorlen::BtnOfExit() {
    HidePanelSelf();
    if (!toNext) return;
    GetZLWindow::OnShow(true);
    ShowPanel(PanelName::ActivityZirel_Window);
}

void QuorlenGift::Draw() { buttonText->SetText(QuorlenButtonText()); }
void QuorlenGift::BtnOfBuy() { BuyOrVisitQuorlen(PanelName::GiftCenter_Window); }

// ---- Zirel

void GetZLWindow::Draw() {
    GetZiRelButton->SetOn(VipTowerSys::VipLevel() > 0);
    BuyZiRelButton->SetOn(VipTowerSys::VipLevel() == 0);
}

void GetZLWindow::BtnOfBuyDiamondForVIP(int) { BuyDiamonds(kSmallestPack); }
void GetZLWindow::BtnOfToVipPrivilege() { ToFirstVipPage(*this); }

void GetZLWindow::BtnOfJoinActivity() {
    Leave(CurrentPanelName, PanelName::ZiRelMainPanel);
    MDebug::Log("参加活动");
}

void GetZLWindow::BtnOfNextPage() {
    HidePanelSelf();
    if (!std::exchange(toNext, false) || ChargeRebate::isActivityEnd() >= 1) return;
    WelfareCenterWindow::OnShow(WELFARE_ENUM::每月签到);
    ShowPanel(PanelName::WelfareCenter_Window);
}

void NoZLWindow::BtnOfBuyDiamondForVIP(int buyNum) {
    BuyDiamonds(buyNum == 0 ? kSmallestPack : buyNum, [] { Hide(PanelName::NoZirel_Window); });
}

void NoZLWindow::BtnOfToVipPrivilege() { ToFirstVipPage(*this); }
