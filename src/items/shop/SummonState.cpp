#include "items/shop/SummonState.h"

#include "items/GiftDataManager.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "save/TutorialRecord.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

namespace {

constexpr int kStillFree = -1;
constexpr int kLastStageWithoutFreeSummons = 5;
constexpr const char* kSuperTutorial = "Teach20";
constexpr int kTutorialFragments = 40;

bool FreeSummonsAreOpen() {
    return PlayerDataManager::Instance()->Player.Scene > kLastStageWithoutFreeSummons;
}

/// A week begins on Monday, and on 1 January.
DateTime WeekStart(DateTime date) {
    const int sinceMonday = (date.DayOfWeek() + 6) % 7;
    return date.Date().AddDays(-std::min(sinceMonday, date.DayOfYear() - 1));
}

bool IsTen(GALAXY_TYPE chest) { return chest == GALAXY_TYPE::Ten || chest == GALAXY_TYPE::SuperTen; }
bool IsSuper(GALAXY_TYPE chest) { return chest == GALAXY_TYPE::SuperOnce || chest == GALAXY_TYPE::SuperTen; }

GoodsInfo Grant(AnyItem item, int count) {
    UIGameManager::AddAllData(item.id, count, OUTPUTTYPE::货币兑换, 1, true);
    return {item, count, 1};
}

}  // namespace

void SummonState::ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    const std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_CALL_DATA);
    const List<std::string> parts = Split(text, '_');
    lastSFreeDate = {};
    if (parts.Count() >= 5 && ParseDateTime(parts[2], lastSFreeDate) &&
        ParseDateTime(parts[0], currentDate) && ParseInt(parts[1], freeToday) &&
        ParseInt(parts[3], normalNum)) {
        tenCallNum = parts[4];
        if (TimeDataManager::IsSameDay(currentDate)) return ReadTodayTenCall();
    } else if (!text.empty()) {
        Log::Error("the summon record is damaged and starts anew: " + text);
    }
    currentDate = TimeDataManager::DateToKeep();
    freeToday = kStillFree;
    normalNum = 0;
    tenCallNum = "0|0";
    ReadTodayTenCall();
}

void SummonState::SaveData() {
    SaveDataManager::SaveData(SaveKey::SAVE_CALL_DATA,
                              Join({DateTimeText(currentDate), NumberText(freeToday),
                                    DateTimeText(lastSFreeDate), NumberText(normalNum), tenCallNum},
                                   "_"));
}

// ---- Free summons

bool SummonState::HaveFreeCall() { return freeToday == kStillFree && FreeSummonsAreOpen(); }

bool SummonState::HaveSuperFree() {
    return WeekStart(lastSFreeDate) != WeekStart(TimeDataManager::DateToKeep()) && FreeSummonsAreOpen();
}

void SummonState::RecordFreeCall() {
    freeToday = 0;
    SaveData();
}

void SummonState::SaveSuperFreeWeek() {
    lastSFreeDate = TimeDataManager::DateToKeep();
    SaveData();
}

// ---- Ten at once

void SummonState::SaveTodayTenCall(int index) {
    todayTenCallNum[index]++;
    tenCallNum = NumberText(todayTenCallNum[0]) + "|" + NumberText(todayTenCallNum[1]);
    SaveData();
}

void SummonState::ReadTodayTenCall() {
    const List<std::string> parts = Split(tenCallNum, '|');
    for (int i = 0; i < todayTenCallNum.Count(); i++)
        if (!parts.HasIndex(i) || !ParseInt(parts[i], todayTenCallNum[i])) todayTenCallNum[i] = 0;
}

// ---- Tutorials

void SummonState::ResetTeach() {
    freeToday = 0;
    lastSFreeDate = {};
    SaveData();
}

bool SummonState::IsTutorialAward() { return TutorialRecord::GetTutorial(kSuperTutorial) == 1; }

void SummonState::RecordTeach20() {
    if (IsTutorialAward()) TutorialRecord::SetTutorial(kSuperTutorial, 2);
}

List<GoodsInfo> SummonState::GrantTutorialAward() {
    return {Grant(AllItems::HeskerFragment, kTutorialFragments)};
}

// ---- Draws

int SummonState::CountOf(int giftId) {
    Shared<GiftData> gift = GiftDataManager::Instance()->getGiftData(giftId);
    return gift && !gift->GoodLv_1.empty() ? gift->GoodLv_1[0] : 0;
}

List<GoodsInfo> SummonState::Draw(GALAXY_TYPE chest) {
    Ref<GiftDataManager> gifts = GiftDataManager::Instance();
    const int id = static_cast<int>(chest);
    List<GoodsInfo> goods;
    for (int item :
         IsTen(chest) ? gifts->GetRoleOfTenGalaxyCall(id) : List<int>{gifts->GetRoleOfOnceGalaxyCall(id)})
        if (item > 0) goods.push_back(Grant(item, CountOf(id)));
    return goods;
}

GoodsInfo SummonState::PriceOf(GALAXY_TYPE chest) {
    return {IsSuper(chest) ? AllItems::ShiningLightStone : AllItems::LightStone, IsTen(chest) ? 10 : 1, 0};
}

std::optional<List<GoodsInfo>> SummonState::PayAndDraw(GALAXY_TYPE chest) {
    if (chest == GALAXY_TYPE::SuperTen) SaveTodayTenCall(1);  // counts whether it is paid or not
    std::optional<List<GoodsInfo>> goods;
    auto draw = [&] {
        if (chest == GALAXY_TYPE::Ten) SaveTodayTenCall(0);
        goods = Draw(chest);
        normalNum++;
        SaveData();
    };
    const GoodsInfo price = PriceOf(chest);
    const AllItems purpose = IsSuper(chest) ? AllItems::超银河抽奖 : AllItems::银河抽奖;
    ItemsManager::UseItem(
        price.Type, price.Num, draw, [] {}, LPayReason::购买物品, purpose, price.Num, true);
    return goods;
}
