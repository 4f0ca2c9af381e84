/*
 * Makes the deals that sell the skin month card and hand out its daily fragments, and works out
 * when it ends. Everything rests on buyDate and todayGot: a purchase moves buyDate on and saves
 * it, and Runs compares the clock with End.
 */
#include "skins/shop/SkinCard.h"

#include "items/Deals.h"
#include "items/PaidDays.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/KeptMoment.h"

static constexpr int kDaysToTheEnd = 31;
static constexpr PaidDays kPaid("bsb");

Deal SkinCard::Offer() {
    Deal deal = Offers::Paid(AllItems::SkinMonthCard, {{AllItems::Diamond, kDiamonds, 1}});
    deal.effect = SaveSkinMCard;
    return deal;
}

Deal SkinCard::FragmentsOfToday(int fragment) {
    Deal claim;
    claim.goods = {{fragment, kFragmentsADay, 1}};
    claim.limit = {[] { return Runs() ? 1 - todayGot : 0; },
                   [] {
                       todayGot = 1;
                       kPaid.Take();
                   }};
    claim.source = OUTPUTTYPE::NotSent;
    return claim;
}

void SkinCard::PaySuccess() { ShowReceived(Deals::Deliver(Offer())); }

DateTime SkinCard::End() {
    return buyDate ? kPaid.EndOf(buyDate->AddDays(kDaysToTheEnd), todayGot == 1) : DateTime();
}
bool SkinCard::Runs() { return ServerClock::Now() < End(); }

void SkinCard::SaveSkinMCard() {
    ReadCard();  // a late order comes before the shop was opened
    // End depends on buyDate and todayGot, so it is taken before either changes.
    const DateTime end = End(), now = ServerClock::Now();
    if (end <= now) todayGot = 0;
    // A running card is extended from its end. If that is 1 April, a second card stores 1 April
    // and adds 31 days, up to 2 May.
    buyDate = end > now ? end : now.Date();
    kPaid.Bought(end, buyDate->AddDays(kDaysToTheEnd));
    SaveBuy();
}

void SkinCard::ReadOldData() { ReadBuyDate(); }

std::optional<DateTime> SkinCard::ReadBuyDate() {
    DateTime date;
    if (!ParseDateTime(MPlayerPrefs::GetString(SAVE_BUY_DATE), date)) return {};
    return date.Date();
}

void SkinCard::SaveBuy() {
    MPlayerPrefs::SetString(SAVE_BUY_DATE, buyDate ? Replace(DateText(*buyDate), "/", "-") : "");
}
