#include "recharge/ui/MembersGift.h"

#include "engine/platform/Device.h"
#include "items/DailyCount.h"
#include "recharge/PayManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/MDebug.h"

FIELDS(MembershipPanel, PanelBase) {
    FIELD(buyButton);
    FIELD(getButton);
    FIELD(yetGetButton);
    FIELD(daily);
    OPERATION(BtnOfBuy);
    OPERATION(BtnOfGet);
}
FIELDS(MembersGift, BasePanel<MembersGift, MembershipPanel>) {}
FIELDS(IOSLegendMemberGift, BasePanel<IOSLegendMemberGift, MembershipPanel>) { OPERATION(BtnOfOpenUrl); }
FIELDS(MembersPayManager, Component) {}

/// Of its two keys only the presence counts.
struct Membership {
    AllItems offer;
    const char* boughtKey;
    DailyKey claimedKey;
    List<AllItems> itemsId;  ///< what each day brings
    List<int> itemsNum;
    void (*OnPaySuccess)();

    Offers::Goods Daily() const {
        Offers::Goods goods;
        for (int i = 0; i < itemsId.Count(); i++) goods.emplace_back(itemsId[i], itemsNum[i], 1);
        return goods;
    }
    bool hasBuy() const { return MPlayerPrefs::HasKey(boughtKey); }
    bool todayGot() const { return MPlayerPrefs::HasKey(claimedKey); }
    void SaveBuy() const {
        MPlayerPrefs::SetString(boughtKey, "y");
        MPlayerPrefs::DeleteKey(claimedKey);
    }
};

namespace {

constexpr const char *SAVE_GIFT_DATE = "mdjjj6d2fs", *SAVE_IOS_LENGEND_MEMBER_BUY_GIFT_DATE = "silmbgd";
const DailyKey SAVE_TODAY_GOT("des2f21d21f"), SAVE_IOS_LEGEND_MEMBER_TODAY_GOT("silmtg");
constexpr const char* FIRST_BUY_LENGED_GIFT = "fblg";
constexpr int kLegendSelectors = 200;

void WelcomeMember() { Offers::GrantAndShow({{AllItems::Diamond, MembersGift::kPurchaseDiamonds, 1}}); }

void WelcomeLegend() {
    if (const Offers::Goods gift = IOSLegendMemberGift::TakeFirstGift(); !gift.empty())
        Offers::GrantAndShow(gift, OUTPUTTYPE::不发送);
}

const Membership kMember{.offer = AllItems::购买会员礼包,
                         .boughtKey = SAVE_GIFT_DATE,
                         .claimedKey = SAVE_TODAY_GOT,
                         .itemsId = {AllItems::SmallRestorer, AllItems::UniversalFragment, AllItems::Gold},
                         .itemsNum = {2, 10, 30000},
                         .OnPaySuccess = WelcomeMember};

const List<AllItems> MonthItemsID{AllItems::Plasma, AllItems::UltimateChip, AllItems::SweepTicket};
const List<int> MonthItemsNum{1000, 40, 20};
const Membership kLegend{.offer = AllItems::IOS英雄畅游包,
                         .boughtKey = SAVE_IOS_LENGEND_MEMBER_BUY_GIFT_DATE,
                         .claimedKey = SAVE_IOS_LEGEND_MEMBER_TODAY_GOT,
                         .itemsId = MonthItemsID,
                         .itemsNum = MonthItemsNum,
                         .OnPaySuccess = WelcomeLegend};

}  // namespace

void MembershipPanel::_OnEnable() {
    MDebug::Log(Owner().Name());
    daily->Show(Terms().Daily());
}

void MembershipPanel::Draw() {
    const bool status = Terms().hasBuy(), claimed = Terms().todayGot();
    buyButton->SetOn(!status);
    getButton->SetOn(status && !claimed);
    yetGetButton->SetOn(status && claimed);
}

void MembershipPanel::BtnOfBuy() {
    PayManager::GPDealBuy(Terms().offer, 1, [terms = &Terms()] {
        terms->SaveBuy();
        terms->OnPaySuccess();
    });
}

void MembershipPanel::BtnOfGet() {
    MPlayerPrefs::SetString(Terms().claimedKey, "y");
    Offers::GrantAndShow(Terms().Daily());
}

const Membership& MembersGift::Terms() const { return kMember; }
void MembersGift::SaveBuy() { kMember.SaveBuy(); }
bool MembersGift::GetIsBuyMonthCard() { return kMember.hasBuy(); }
void MembersGift::ReadOldData() {
    MPlayerPrefs::GetString(SAVE_GIFT_DATE);
    MPlayerPrefs::GetString(SAVE_TODAY_GOT);
}

const Membership& IOSLegendMemberGift::Terms() const { return kLegend; }
void IOSLegendMemberGift::SaveBuy() { kLegend.SaveBuy(); }
Offers::Goods IOSLegendMemberGift::TakeFirstGift() {
    if (MPlayerPrefs::HasKey(FIRST_BUY_LENGED_GIFT)) return {};
    MPlayerPrefs::SetInt(FIRST_BUY_LENGED_GIFT, 1);
    return {{AllItems::HeroSelector, kLegendSelectors, 1}};
}
void IOSLegendMemberGift::DeleteKey() {
    for (const std::string& key : {std::string(kLegend.boughtKey), std::string(kLegend.claimedKey),
                                   std::string(FIRST_BUY_LENGED_GIFT)})
        MPlayerPrefs::DeleteKey(key);
}
void IOSLegendMemberGift::BtnOfOpenUrl(std::string s) { Device::OpenAddress(s); }
