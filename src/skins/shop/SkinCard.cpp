#include "skins/shop/SkinCard.h"

#include "items/AllItems.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

static constexpr int kDaysToTheEnd = 31;

void SkinCard::Begin(DateTime date) {
    buyDate = date;
    SaveBuy();
    todayGot = 0;
}

void SkinCard::PaySuccess() {
    Begin(TimeDataManager::DateToKeep().Date());
    UIGameManager::AddAllData(IdOf(AllItems::Diamond), kDiamonds, OUTPUTTYPE::不发送, 1, true);
    UIGameManager::SetGetWindowUI(IdOf(AllItems::Diamond), kDiamonds, 1);
}

void SkinCard::SaveSkinMCard() { Begin(TimeDataManager::DateToKeep()); }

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
