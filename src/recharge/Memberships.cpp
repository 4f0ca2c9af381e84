/*
 * Describes two memberships as data and turns each into two deals: Offer for the purchase and
 * Claim for the daily reward. The state lives in preference keys: buying sets boughtKey and clears
 * claimedKey, which opens Claim, and claiming sets claimedKey again.
 */
#include "recharge/Memberships.h"

#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"

using enum AllItems;

const Membership Memberships::kMember{
    .offer = MemberPack,
    .boughtKey = "mdjjj6d2fs",
    .claimedKey = DailyKey("des2f21d21f"),
    .daily = {{SmallRestorer, 2, 1}, {UniversalFragment, 10, 1}, {Gold, 30000, 1}},
    .welcome = {{Diamond, 300, 1}}};

const Membership Memberships::kLegend{
    .offer = HeroPassPack,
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
    // The lambdas hold `this`, so the Membership must outlive the deal; kMember and kLegend do,
    // being globals.
    const auto due = [this] {
        // Without a welcomedKey, as in kMember, the welcome is due with each purchase; kLegend
        // gives it only until its key is set.
        return welcomedKey && MPlayerPrefs::HasKey(welcomedKey) ? List<GoodsInfo>() : welcome;
    };
    Deal deal = Offers::Paid(offer, due());
    deal.draw = due;  // the store may answer late
    deal.limit = {[this] { return hasBuy() ? 0 : 1; }, [this] { SaveBuy(); }};
    deal.effect = [this] {
        if (welcomedKey) MPlayerPrefs::SetInt(welcomedKey, 1);
    };
    return deal;
}

Deal Membership::Claim() const {
    Deal deal;
    deal.goods = daily;
    deal.source = OUTPUTTYPE::Recharge;
    deal.limit = {[this] { return IsDue() ? 1 : 0; }, [this] { MPlayerPrefs::SetString(claimedKey, "y"); }};
    return deal;
}
