/*
 * Runs the staked fights with lent heroes: keeps the player's record, builds the battle order and
 * rolls what a win pays. SelectLevel puts the chosen level's stake into static fields that Order
 * then reads, so it has to come first. A win's multiplier is found in three steps: a weighted draw
 * picks a pool, the level's progress picks a step of that pool, and the step names a slot in the
 * level's multipliers. The day's counts start over with a new day, while each level's pool and
 * progress and the first-roll mark carry on.
 */
#include "modes/ChaseOrders.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "modes/ModeRecords.h"
#include "modes/rows/BattleHero.h"
#include "modes/rows/BattleTown.h"
#include "modes/rows/BattleTownConfig.h"
#include "modes/rows/BattleTownRoll.h"
#include "modes/rows/GiftBattle.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Weights.h"
#include "stages/FROMTYPE.h"

using namespace ModeRecords;

namespace {
constexpr Array remainTimesToday{3, 4, 4, 4, 5, 5, 5, 6, 6, 6, 8, 8, 10};  ///< by VIP level
constexpr int kPoolWeights = 10000, kGiftWeights = 100;

// Gives all of the first group, then at most one entry from each of the other two, picked by
// weight. A negative place means that the roll hit nothing, and entries with a count of zero are
// left out.
void AddGift(List<MapDropThings>& drops, const GiftBattle& gift) {
    auto add = [&](const List<int>& goods, const List<int>& counts, int place) {
        if (place >= 0 && counts[place] != 0) drops.push_back({goods[place], counts[place]});
    };
    for (int place = 0; place < gift.Goods1.Count(); place++) add(gift.Goods1, gift.Num1, place);
    add(gift.Goods2, gift.Num2, Weights::IndexAt(gift.Prob2, Random::Range(1, kGiftWeights)));
    add(gift.Goods3, gift.Num3, Weights::IndexAt(gift.Prob3, Random::Range(1, kGiftWeights)));
}

// Pools are numbered from 1, so pool 3 needs row 2 of btrList. Progress has no upper check here
// because GetRatePool starts a new run as soon as it reaches kRunLength.
void CheckRuns(const List<int>& progress, const List<int>& pools) {
    for (int level = 0; level < ChaseOrders::kLevels; level++) {
        bool known =
            pools[level] == ChaseOrders::kNoPool || ChaseOrders::btrList().HasIndex(pools[level] - 1);
        if (!known || progress[level] < 0) throw FormatError("no such step of a pool");
    }
}
}  // namespace

const Rows<BattleTown>& ChaseOrders::btList() { return DataManager::Instance()->battleTownInfo(); }
const Rows<BattleTownConfig>& ChaseOrders::btcList() {
    return DataManager::Instance()->battleTownConfigInfo();
}
const Rows<BattleTownRoll>& ChaseOrders::btrList() { return DataManager::Instance()->battleTownRollInfo(); }
const Rows<GiftBattle>& ChaseOrders::gbList() { return DataManager::Instance()->giftBattleInfo(); }

// ---- The record

void ChaseOrders::ReadData() {
    // Within one day the members are the truth and the stored text is not read again. After
    // midnight the next call falls through and starts the new day.
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_UCOM_DATA);
    Read("chase orders", text, [&] {
        List<std::string> fields = Fields(text, ',', 7);
        // Both lists are checked as locals before any member changes, and the tuple below is
        // complete before it is assigned. A field that throws therefore leaves the members as they
        // were, not half replaced.
        List<int> progress = Numbers(fields[2], kLevels), pools = Numbers(fields[3], kLevels);
        CheckRuns(progress, pools);
        std::tie(currentDate, todayWinNum, firstTime, usedId, todayRemainCount) = std::tuple(
            Date(fields[0]), Number(fields[1]), Number(fields[4]), Numbers(fields[5]), Number(fields[6]));
        currentRateProgress = progress;
        currentPool = pools;
    });
    // Set before the day check because a new day below starts with this number of fights.
    allowance = GetAllNums();
    if (TimeDataManager::IsSameDay(currentDate)) return;
    currentDate = ServerMoment::Now();
    todayWinNum = 0;
    usedId.clear();
    todayRemainCount = allowance;
}

void ChaseOrders::SaveData() {
    SaveDataManager::SaveData(
        SaveKey::SAVE_UCOM_DATA,
        Join({DateTimeText(currentDate), NumberText(todayWinNum), Text(currentRateProgress),
              Text(currentPool), NumberText(firstTime), Text(usedId), NumberText(todayRemainCount)},
             ","));
}

void ChaseOrders::ClearData() {
    ResetData();
    ReadData();
}

int ChaseOrders::GetTodayWin() {
    ReadData();
    return todayWinNum;
}

int ChaseOrders::GetTodayRemainCount() {
    ReadData();
    // Only the difference is added, so fights already used stay used. Going from VIP 0 to VIP 1
    // raises the allowance from 3 to 4, and a player with 2 fights left then has 3.
    if (const int more = GetAllNums() - allowance; more != 0) {  // the VIP level has risen today
        allowance += more;
        SetTodayRemainCount(todayRemainCount + more);
        MDebug::LogError("todayRemainCount:" + NumberText(todayRemainCount));
    }
    return todayRemainCount;
}

const List<int>& ChaseOrders::GetUsedRoleId() {
    ReadData();
    return usedId;
}

int ChaseOrders::GetAllNums() {
    // Levels beyond the table use its last entry: VIP 12 and anything above it get 10 fights.
    return remainTimesToday[std::clamp(VipTowerSys::VipLevel(), 0, remainTimesToday.Count() - 1)];
}

// Needs a fight left and the stake of at least one level in hand; a level's Type serves as the
// item id of its currency.
bool ChaseOrders::CanShowRedpoint() {
    return TimeDataManager::isServerTime && GetTodayRemainCount() > 0 &&
           std::ranges::any_of(
               btList(), [](auto& level) { return ItemsManager::GetItems(level->Type) >= level->Price; });
}

void ChaseOrders::SetTodayRemainCount(int num) {
    todayRemainCount = num;
    SaveData();
}

void ChaseOrders::SetUsedId(int roleId) {
    usedId.push_back(roleId);
    SaveData();
}

void ChaseOrders::OnSuccess() {
    // A mark rather than a count: it stays 1 however many wins follow. It is set before OnFail
    // because the save there writes it too.
    if (BattleOrder::IsOfToday()) todayWinNum = 1;
    // A win uses up a fight just as a loss does.
    OnFail();
}

void ChaseOrders::OnFail() {
    if (BattleOrder::IsOfToday()) SetTodayRemainCount(GetTodayRemainCount() - 1);
}

// ---- A fight

void ChaseOrders::SelectLevel(int level) {
    currentLevelCost = btList()[level]->Price;
    currentCostType = btList()[level]->Type;
    currentSelectLevel = level;
}

std::string ChaseOrders::TypeChange(int type) { return type == IdOf(AllItems::Diamond) ? "钻石" : "金币"; }

Shared<HeroData> ChaseOrders::LendHero(const BattleHero& row) {
    // The created hero supplies what the row does not name; the stats below are then overwritten,
    // so they come from the row and not from quality and level.
    Shared<HeroData> hero = RoleDataManager::Instance()->CreateRole(row.RoleID, row.Quality, row.Level);
    hero->Attack = row.Attack;
    hero->HP = row.HP;
    hero->MagicDefense = row.MagicDefense;
    hero->PhysicsDefense = row.PhysicsDefense;
    hero->Dodge = row.Dodge;
    for (auto [stat, value] : {std::pair{&hero->CritChance, row.CritChance},
                               {&hero->CritDamage, row.CritDamage},
                               {&hero->IgnoreDefense, row.IgnoreDefense},
                               {&hero->AntiPd, row.AntiPd},
                               {&hero->AntiMd, row.AntiMd},
                               {&hero->AntiCri, row.AntiCrit},
                               {&hero->HitRate, row.HitRate},
                               {&hero->AntiIgoD, row.AntiIgoD},
                               {&hero->AntiCriDmg, row.AntiCriDmg},
                               {&hero->ColdDown, row.ColdDown}})
        *stat = static_cast<float>(value);
    return hero;
}

BattleOrder ChaseOrders::Order(const BattleHero& row) {
    // The hero is marked as used, and saved, when the order is made, so the outcome of the fight
    // makes no difference to it.
    SetUsedId(row.RoleID);
    BattleOrder battle = UIGameManager::NewBattle();
    // Level 2 is fought on stage 803.
    battle.stage = kFirstStage + currentSelectLevel;
    battle.kind = FROMTYPE::ChaseOrder;
    battle.fighters = {LendHero(row)};
    battle.price = {currentCostType, currentLevelCost};
    return battle;
}

int ChaseOrders::GetRatePool(int level, const List<float>& props) {
    // A level keeps its pool until all 34 steps are played: at progress 33 the last step is still
    // due, at 34 a new pool is drawn and progress returns to 0.
    if (currentPool[level] == kNoPool || currentRateProgress[level] >= kRunLength) {
        const List<int>& pools = btList()[level]->Rate;
        int place = Weights::IndexAt(props, static_cast<float>(Random::Range(1, kPoolWeights)));
        currentRateProgress[level] = 0;
        // If the roll lands on no weight, the last pool of the level is taken, so a pool is found
        // in either case.
        currentPool[level] = place < 0 ? pools.back() : pools[place];
        SavePool();
    }
    return currentRatePool = currentPool[level];
}

// Needs currentRatePool from GetRatePool, and the progress before it is raised. Pools and slots
// both count from 1: pool 3 at progress 0 reads Times[0] of row 2, and if that is 5 the multiplier
// is Rate[4].
void ChaseOrders::GetRateMulti(int level) {
    int slot = btrList()[currentRatePool - 1]->Times[currentRateProgress[level]];
    multi = btcList()[level]->Rate[slot - 1];
}

List<MapDropThings> ChaseOrders::GetCTDropThings(int level) {
    const BattleTown& row = *btList()[level];
    // The exchange reads the old mark and sets the new one together, so Prob1 is used for a single
    // roll across all levels, not one per level.
    const bool first = std::exchange(firstTime, 1) == 0;
    if (first) SaveFirstTime();
    GetRatePool(level, first ? row.Prob1 : row.Prob2);
    GetRateMulti(level);
    // Moved on only after the multiplier was read, and saved at once so that the next win plays
    // the following step.
    currentRateProgress[level]++;
    SaveProgress();

    // A stake of 200 at a multiplier of 1.5 pays 300; at 0.5 it pays 100, less than was staked.
    List<MapDropThings> drops{{row.Type, ToInt(multi * static_cast<float>(row.Price))}};
    const BattleTownConfig& extras = *btcList()[level];
    // The extras are looked up by the multiplier's value, not by the slot that was rolled. With
    // rates 0.5, 2, 2, 5 and a multiplier of 2, the search from the end stops at index 2.
    int slot = extras.Rate.Count() - 1;  // of two with the same multiplier the later one counts
    while (slot > 0 && extras.Rate[slot] != multi) slot--;
    if (extras.Debris[slot] != 0) drops.push_back({IdOf(AllItems::KestorSkinFragment), extras.Debris[slot]});
    // Gifts count from 1, and zero means that the slot has none.
    if (extras.Gift[slot] != 0) AddGift(drops, *gbList()[extras.Gift[slot] - 1]);
    // The flag is only read here, so it must be set before the roll.
    if (isFirstWin) drops.push_back({row.FirstGift[0], row.FirstGift[1]});
    return drops;
}
