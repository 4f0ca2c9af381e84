/*
 * Draws and operates the membership windows. The shared panel asks Terms() for the membership in
 * question and derives everything from it, so the windows differ only in the terms they return and
 * a few extras. Buying and claiming both go through Deals.
 */
#include "recharge/ui/MembersGift.h"

#include "engine/platform/Device.h"
#include "items/Deals.h"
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

using Memberships::kLegend, Memberships::kMember;

void MembershipPanel::_OnEnable() {
    MDebug::Log(Owner().Name());
    // The daily goods are set when the panel is enabled; Draw changes only the buttons.
    daily->Show(Terms().daily);
}

void MembershipPanel::Draw() {
    // Exactly one button is on: buy without a membership, get while today's share is open, the
    // claimed mark after that.
    const bool status = Terms().hasBuy(), claimed = Terms().todayGot();
    buyButton->SetOn(!status);
    getButton->SetOn(status && !claimed);
    yetGetButton->SetOn(status && claimed);
}

void MembershipPanel::BtnOfBuy() { Deals::Buy(Terms().Offer()); }
// A claim is a deal too, built by the terms, so it takes the same path as a purchase.
void MembershipPanel::BtnOfGet() { Deals::Buy(Terms().Claim()); }

void MembersGift::ReadOldData() {
    MPlayerPrefs::GetString(kMember.boughtKey);
    MPlayerPrefs::GetString(kMember.claimedKey);
}

void IOSLegendMemberGift::DeleteKey() {
    // All three keys go together, so that no claim or welcome outlives the purchase.
    for (const std::string& key :
         {std::string(kLegend.boughtKey), std::string(kLegend.claimedKey), std::string(kLegend.welcomedKey)})
        MPlayerPrefs::DeleteKey(key);
}
void IOSLegendMemberGift::BtnOfOpenUrl(std::string s) { Device::OpenAddress(s); }
