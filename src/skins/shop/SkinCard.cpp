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
    SaveGot();
}

void SkinCard::PaySuccess() {
    Begin(TimeDataManager::NowTime().Date());
    UIGameManager::AddAllData(IdOf(AllItems::Diamond), kDiamonds, OUTPUTTYPE::不发送, 1, true);
    UIGameManager::SetGetWindowUI(IdOf(AllItems::Diamond), kDiamonds, 1);
}

void SkinCard::SaveSkinMCard() { Begin(TimeDataManager::NowTime()); }

void SkinCard::EndIfOver() {
    if (!buyDate || (TimeDataManager::NowTime() - *buyDate).Days() < kDaysToTheEnd) return;
    buyDate.reset();
    SaveBuy();
}

void SkinCard::ClearData() {
    todayGot = 0;
    SaveGot();
    EndIfOver();
}

void SkinCard::ReadOldData() {
    ReadGot();
    ReadBuyDate();
}

std::optional<DateTime> SkinCard::ReadBuyDate() {
    DateTime date;
    if (!ParseDateTime(MPlayerPrefs::GetString(SAVE_BUY_DATE), date)) return {};
    return date.Date();
}

int SkinCard::ReadGot() { return MPlayerPrefs::GetInt(SAVE_GOT); }
void SkinCard::SaveBuy() {
    MPlayerPrefs::SetString(SAVE_BUY_DATE, buyDate ? Replace(DateText(*buyDate), "/", "-") : "");
}
void SkinCard::SaveGot() { MPlayerPrefs::SetInt(SAVE_GOT, todayGot); }
