#include "skins/shop/SkinCard.h"

#include "items/Deals.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"

static constexpr int kDaysToTheEnd = 31;

Deal SkinCard::Offer() {
    Deal deal = Offers::Paid(AllItems::SkinMonthCard, {{AllItems::Diamond, kDiamonds, 1}});
    deal.effect = SaveSkinMCard;
    return deal;
}

Deal SkinCard::FragmentsOfToday(int fragment) {
    Deal claim;
    claim.goods = {{fragment, kFragmentsADay, 1}};
    claim.limit = {[] { return buyDate ? 1 - todayGot : 0; }, [] { todayGot = 1; }};
    claim.source = OUTPUTTYPE::NotSent;
    return claim;
}

void SkinCard::PaySuccess() { ShowReceived(Deals::Deliver(Offer())); }

void SkinCard::SaveSkinMCard() {
    buyDate = ReadBuyDate();  // a late order comes before the shop was opened
    EndIfOver();
    if (!buyDate) todayGot = 0;
    buyDate = buyDate ? buyDate->AddDays(kDaysToTheEnd) : TimeDataManager::DateToKeep().Date();
    SaveBuy();
}

void SkinCard::EndIfOver() {
    if (!buyDate || (TimeDataManager::DateToKeep() - *buyDate).Days() < kDaysToTheEnd) return;
    buyDate.reset();
    SaveBuy();
}

void SkinCard::ClearData() { EndIfOver(); }

void SkinCard::ReadOldData() { ReadBuyDate(); }

std::optional<DateTime> SkinCard::ReadBuyDate() {
    DateTime date;
    if (!ParseDateTime(MPlayerPrefs::GetString(SAVE_BUY_DATE), date)) return {};
    return date.Date();
}

void SkinCard::SaveBuy() {
    MPlayerPrefs::SetString(SAVE_BUY_DATE, buyDate ? Replace(DateText(*buyDate), "/", "-") : "");
}
