/*
 * Decides what a summon costs, whether it is free and how many are left today, and keeps this in
 * one archive text of five parts. Summon picks one of four ways, namely the daily free one, the
 * tutorial's, the weekly free one and the paid one, and gives each its own function that counts it
 * and saves. HaveFreeCall, HaveSuperFree, LeftToday and Summon use the fields as they are, so
 * ReadData has to run before them; CanShowRedpoint and ResetTeach call it themselves.
 */
#include "items/shop/SummonState.h"

#include "items/GiftDataManager.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "save/TutorialRecord.h"
#include "shell/TimeDataManager.h"

namespace {

// Any other value means that today's free summon is used.
constexpr int kStillFree = -1;
constexpr int kLastStageWithoutFreeSummons = 5;
constexpr const char* kSuperTutorial = "Teach20";
constexpr int kTutorialFragments = 40;

/// A week begins on Monday, and on 1 January.
DateTime WeekStart(DateTime date) {
    // DayOfWeek counts from Sunday as 0, so Monday gives 0 and Sunday 6.
    const int sinceMonday = (date.DayOfWeek() + 6) % 7;
    // If 1 January is a Wednesday, Friday the 3rd lies 4 days after Monday but only 2 after New
    // Year, so it goes back 2 days, to 1 January.
    return date.Date().AddDays(-std::min(sinceMonday, date.DayOfYear() - 1));
}

bool IsTen(GALAXY_TYPE chest) { return chest == GALAXY_TYPE::Ten || chest == GALAXY_TYPE::SuperTen; }
bool IsSuper(GALAXY_TYPE chest) { return chest == GALAXY_TYPE::SuperOnce || chest == GALAXY_TYPE::SuperTen; }

// The chest's value is also the id of its gift pack, from which CountOf takes the number for each
// prize. Ids of 0 or less are dropped, so the list may be empty.
List<GoodsInfo> DrawFrom(GALAXY_TYPE chest) {
    Ref<GiftDataManager> gifts = GiftDataManager::Instance();
    const int id = static_cast<int>(chest);
    List<GoodsInfo> goods;
    for (int item :
         IsTen(chest) ? gifts->GetRoleOfTenGalaxyCall(id) : List<int>{gifts->GetRoleOfOnceGalaxyCall(id)})
        if (item > 0) goods.emplace_back(item, SummonState::CountOf(id), 1);
    return goods;
}

}  // namespace

void SummonState::ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    const std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_CALL_DATA);
    const List<std::string> parts = Split(text, '_');
    lastSFreeDate = {};
    // The weekly moment is read before the other parts, so damage in those does not open the
    // weekly free summon again.
    const bool whole = parts.Count() >= 5 && lastSFreeDate.Read(parts[2]) && currentDate.Read(parts[0]) &&
                       ParseInt(parts[1], freeToday) && ParseInt(parts[3], normalNum);
    if (!whole && !text.empty()) Log::Error("the summon record is damaged and starts anew: " + text);
    // A new day resets the daily values only; lastSFreeDate counts by the week and stays.
    if (!whole || !currentDate.IsToday()) {
        currentDate = ServerMoment::Now();
        freeToday = kStillFree;
        normalNum = 0;
        tenCallNum = "0|0";
    } else {
        tenCallNum = parts[4];
    }
    // Runs after both branches, so that the numbers in todayTenCallNum match the text just set.
    ReadTodayTenCall();
    // After a flight west Monday's lies ahead on Sunday, and stays Monday's.
    if (!lastSFreeDate.IsToday() && lastSFreeDate.Settle()) SaveData();
}

void SummonState::SaveData() {
    SaveDataManager::SaveData(SaveKey::SAVE_CALL_DATA,
                              Join({DateTimeText(currentDate), NumberText(freeToday),
                                    DateTimeText(lastSFreeDate), NumberText(normalNum), tenCallNum},
                                   "_"));
}

// ---- Free summons

bool SummonState::FreeSummonsAreOpen() {
    return PlayerDataManager::Instance()->Player.Scene > kLastStageWithoutFreeSummons;
}

bool SummonState::HaveFreeCall() { return freeToday == kStillFree && FreeSummonsAreOpen(); }

bool SummonState::HaveSuperFree() {
    // Week starts are compared, not a span of days: after a free summon on Sunday the next is open
    // on Monday.
    return WeekStart(lastSFreeDate.When()) != WeekStart(ServerClock::Now()) && FreeSummonsAreOpen();
}

bool SummonState::CanShowRedpoint() {
    ReadData();
    return HaveSuperFree() || HaveFreeCall();
}

void SummonState::RecordFreeCall() {
    freeToday = 0;
    SaveData();
}

void SummonState::SaveSuperFreeWeek() {
    lastSFreeDate = ServerMoment::Now();
    SaveData();
}

// ---- Ten at once

void SummonState::SaveTodayTenCall(int index) {
    todayTenCallNum[index]++;
    // The bar keeps the pair in one piece when the record is split at underscores.
    tenCallNum = NumberText(todayTenCallNum[0]) + "|" + NumberText(todayTenCallNum[1]);
    SaveData();
}

void SummonState::ReadTodayTenCall() {
    const List<std::string> parts = Split(tenCallNum, '|');
    // Each number is read by itself, so a damaged one becomes 0 without losing the other.
    for (int i = 0; i < todayTenCallNum.Count(); i++)
        if (!parts.HasIndex(i) || !ParseInt(parts[i], todayTenCallNum[i])) todayTenCallNum[i] = 0;
}

// ---- Tutorials

/// The lesson needs both free summons. What was summoned today goes on counting.
void SummonState::ResetTeach() {
    ReadData();
    freeToday = kStillFree;
    lastSFreeDate = {};
    SaveData();
}

// State 1 means that the award is due; RecordTeach20 moves it to 2, so it is not given again.
bool SummonState::IsTutorialAward() { return TutorialRecord::GetTutorial(kSuperTutorial) == 1; }

void SummonState::RecordTeach20() {
    if (IsTutorialAward()) TutorialRecord::SetTutorial(kSuperTutorial, 2);
}

// ---- Draws

int SummonState::CountOf(int giftId) {
    Shared<GiftData> gift = GiftDataManager::Instance()->getGiftData(giftId);
    return gift && !gift->GoodLv_1.empty() ? gift->GoodLv_1[0] : 0;
}

GoodsInfo SummonState::PriceOf(GALAXY_TYPE chest) {
    return {IsSuper(chest) ? AllItems::ShiningLightStone : AllItems::LightStone, IsTen(chest) ? 10 : 1, 0};
}

// A due tutorial award always leaves one summon, even on a day whose limit is used up.
int SummonState::LeftToday() { return IsTutorialAward() ? 1 : kDailyLimit - normalNum; }

Deal SummonState::Summon(GALAXY_TYPE chest) {
    Deal deal;
    deal.draw = [chest] { return DrawFrom(chest); };
    // The daily limit holds for free summons as well, though only paid ones raise normalNum.
    deal.limit.left = LeftToday;
    deal.soldOut = "The number of summon has been used up today!";
    // The way is chosen when the deal is built, so a deal must be built anew after a summon to get
    // the right price. The tutorial comes before the weekly free summon and therefore does not use
    // it up.
    if (chest == GALAXY_TYPE::Once && HaveFreeCall()) {
        deal.limit.count = RecordFreeCall;
    } else if (chest == GALAXY_TYPE::SuperOnce && IsTutorialAward()) {
        // The lesson grants fixed fragments, so the random draw set above is taken out.
        deal.draw = {};
        deal.goods = {{AllItems::HeskerFragment, kTutorialFragments, 1}};
        deal.limit.count = RecordTeach20;
    } else if (chest == GALAXY_TYPE::SuperOnce && HaveSuperFree()) {
        deal.limit.count = SaveSuperFreeWeek;
    } else {
        deal.price = {PriceOf(chest)};
        deal.purpose = IsSuper(chest) ? AllItems::SuperGalaxyDraw : AllItems::GalaxyDraw;
        deal.level = deal.price[0].Num;
        deal.limit.count = [chest] {
            // Ten at once raises normalNum by 1, not by 10. SaveTodayTenCall saves before that
            // step, so the record has to be saved again after it.
            if (IsTen(chest)) SaveTodayTenCall(IsSuper(chest) ? 1 : 0);
            normalNum++;
            SaveData();
        };
        if (chest == GALAXY_TYPE::SuperTen) deal.unpaid = [] { SaveTodayTenCall(1); };  // it counts, too
    }
    return deal;
}
