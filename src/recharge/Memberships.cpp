#include "recharge/Memberships.h"

#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"

using enum AllItems;

const Membership Memberships::kMember{
    .offer = 购买会员礼包,
    .boughtKey = "mdjjj6d2fs",
    .claimedKey = DailyKey("des2f21d21f"),
    .daily = {{SmallRestorer, 2, 1}, {UniversalFragment, 10, 1}, {Gold, 30000, 1}},
    .welcome = {{Diamond, 300, 1}}};

const Membership Memberships::kLegend{
    .offer = IOS英雄畅游包,
    .boughtKey = "silmbgd",
    .claimedKey = DailyKey("silmtg"),
    .daily = {{Plasma, 1000, 1}, {UltimateChip, 40, 1}, {SweepTicket, 20, 1}},
    .welcome = {{HeroSelector, 200, 1}},
    .welcomedKey = "fblg"};

bool Membership::hasBuy() const { return MPlayerPrefs::HasKey(boughtKey); }
bool Membership::todayGot() const { return MPlayerPrefs::HasKey(claimedKey); }

void Membership::SaveBuy() const {
    MPlayerPrefs::SetString(boughtKey, "y");
    MPlayerPrefs::DeleteKey(claimedKey);
}

Deal Membership::Offer() const {
    const bool welcomed = welcomedKey && MPlayerPrefs::HasKey(welcomedKey);
    Deal deal = Offers::Paid(offer, welcomed ? List<GoodsInfo>() : welcome);
    deal.limit = {[this] { return hasBuy() ? 0 : 1; },
                  [this] {
                      SaveBuy();
                      if (welcomedKey) MPlayerPrefs::SetInt(welcomedKey, 1);
                  }};
    return deal;
}

Deal Membership::Claim() const {
    Deal deal;
    deal.goods = daily;
    deal.source = OUTPUTTYPE::充值;
    deal.limit = {[this] { return hasBuy() && !todayGot() ? 1 : 0; },
                  [this] { MPlayerPrefs::SetString(claimedKey, "y"); }};
    return deal;
}
