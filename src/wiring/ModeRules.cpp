// The kinds of stages. A new mode is a new FROMTYPE and its row here.
#include "stages/ModeRules.h"

#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/rows/ZectersData.h"
#include "items/ItemsManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"
#include "stages/Settlement.h"
#include "stages/rows/MapData.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/WSweepManager.h"

namespace {

using Mission = EPIC_MISSION_CONDITION_TYPE;

// Files a won stage under the mission of its mode. The Win functions that call this do so before
// they look at BattleOrder, so a win with an order of another day is counted as well.
void CountMission(Mission mode) {
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::WinStages, mode, 0);
}
void FinishForJourney(int level) { AchievementDataManager::Instance()->FinishLevel(level, 0); }

// ---- Prison: cards

void WinPrison() {
    CountMission(Mission::SpacePrison);
    // The mission above counts any win, but the prison's own progress moves on only when the
    // battle order is of today.
    if (BattleOrder::IsOfToday()) PrisonMissions::OnSuccess();
}
// A defeat finishes the journey's level too. For a won prison GiveCards makes this call, so
// WinPrison has to stay without it or one win would report the level twice.
void LosePrison() { FinishForJourney(JourneyLevel::Prison); }
void GiveCards(Settlement& won) {
    Ref<CardDataManager> cards = CardDataManager::Instance();
    won.NewDropList = MapDataManager::getDropItem(won.FightMapData);
    for (const MapDropThings& row : won.NewDropList) {
        // One card per row is made for show, while the package gets as many as Num says, each from
        // its own CreateCard call. A row with Num 3 shows one card and adds three.
        won.ShowCardList.push_back(cards->CreateCard(row.ID, row.Quality, false));
        for (int i = 0; i < row.Num; i++) cards->AddCardToPackage(cards->CreateCard(row.ID, 1, true));
    }
    won.HeroFragmentCount = MapDataManager::getDebrisNum(won.FightMapData);
    // The count is kept in the settlement even when it is zero; the item cache is touched only for
    // a real number of fragments.
    if (won.HeroFragmentCount > 0)
        ItemsManager::AddItemsInCache(won.FightMapData->DropDebrisID, won.HeroFragmentCount,
                                      won.rules.source);
    AchievementDataManager::Instance()->CountFinishPrisionTimes();
    FinishForJourney(JourneyLevel::Prison);
}

// ---- Spark tower: honour, a box, and a zecter for each bonus hero

void WinTower() { CountMission(Mission::SparkTower); }
void LoseTower() { FinishForJourney(JourneyLevel::SparkTower); }
void GiveTower(Settlement& won) {
    Ref<PSTDataManager> towers = PSTDataManager::Instance();
    // The stage becomes an index from zero: kFirstStage itself gives row 0, two stages later gives
    // row 2. The stage must lie within TowerList, as the index is used on the next line without a
    // check. The drops and CompleteLevel take this same number, not the stage.
    const int number = won.stage - PSTDataManager::kFirstStage;
    const PSTData& tower = towers->TowerList[number];
    won.AwardBox = tower.AwardBox;
    won.AwardHonorCoin = tower.AwardHonorCoin;
    won.ZecterPriceList = towers->getDropZecter(number);
    MDebug::Log("火花塔掉落变身器 ： " + std::to_string(won.ZecterPriceList.Count()));
    // Each zecter is granted singly with its own quality, whereas the box further down goes in as
    // one piece of quality 1.
    for (const auto& zecter : won.ZecterPriceList)
        UIGameManager::AddAllData(zecter->ID, 1, won.rules.source, zecter->Quality, true);
    ItemsManager::AddItemsInCache(AllItems::HonorCurrency, won.AwardHonorCoin, won.rules.source);
    UIGameManager::AddAllData(won.AwardBox, 1, won.rules.source, 1, true);
    AchievementDataManager::Instance()->CountFinishPSTowerTimes();
    FinishForJourney(JourneyLevel::SparkTower);
    towers->CompleteLevel(number);
}

// ---- The others

void WinFormTrial() {
    // With an order of another day the win leaves both the attempts and the record of used heroes
    // as they were.
    if (!BattleOrder::IsOfToday()) return;
    TrialAttempts::OnSuccess();
    TrialHeroes::SaveCanntUseRoleId();
}
void WinSabreth() {
    if (BattleOrder::IsOfToday()) WSweepManager::ReduceRemainNum();
}
void WinCapsuleLine() {
    // The story's progress asks for an order of today; the box below is told of any win.
    if (BattleOrder::IsOfToday()) CapsuleStories::OnSuccess();
    CapsuleBox::OnSuccess();
}
void WinWorldBoss() {
    CountMission(Mission::WorldBoss);
    // The team's record depends on the day of the order, the boss's own does not.
    if (BattleOrder::IsOfToday()) WorldBossTeam::OnSuccess();
    WorldBoss::OnSuccess();
}
void GiveChaseOrder(Settlement& won) {
    // Stages count from kFirstStage, so the first one asks for the drops of number 0. The list is
    // then kept twice, in the settlement and in SuccessManager, before its rows are granted.
    won.NewDropList = ChaseOrders::GetCTDropThings(won.stage - ChaseOrders::kFirstStage);
    SuccessManager::ChallengeTowerDropList = won.NewDropList;
    Settlement::GrantRows(won.NewDropList, won.rules.source);
}

void GivePlot(Settlement& won) { won.GrantPlot(); }
/// Both lines of fusion heroes log their goods as the first one's.
void GiveFusion(Settlement& won) { won.GrantMerged(OUTPUTTYPE::ZirelStage); }
void GiveWorldBoss(Settlement& won) { won.GrantMerged(won.rules.source); }

}  // namespace

// The table is built at the first call and lives until the program ends, so the references that Of
// hands out stay valid. Being inside a function, it does not depend on the order in which other
// files set up their globals.
static const std::map<FROMTYPE, ModeRules>& AllKinds() {
    using enum GoodsLook;
    // A field left out of a row keeps the default that ModeRules gives it, so a change of a
    // default reaches the rows that don't name the field. The named fields must keep the order of
    // their declaration, or the row doesn't compile.
    static const std::map<FROMTYPE, ModeRules> kRows{
        {FROMTYPE::Story, {.energyOfWin = 4, .energyOfDefeat = 4, .give = GivePlot}},
        {FROMTYPE::Prison,
         {.source = OUTPUTTYPE::SpacePrison,
          .look = Cards,
          .energyOfWin = 8,
          .energyOfDefeat = 8,
          .win = WinPrison,
          .defeat = LosePrison,
          .give = GiveCards,
          .stagesWithAnyDrop = {100, 199}}},
        {FROMTYPE::SparkTower,
         {.source = OUTPUTTYPE::SparkTower,
          .look = Tower,
          .energyOfWin = 0,
          .energyOfDefeat = 0,
          .win = WinTower,
          .defeat = LoseTower,
          .give = GiveTower,
          .stagesWithAnyDrop = {200, 299}}},
        {FROMTYPE::Zirel,
         {.source = OUTPUTTYPE::ZirelStage,
          .look = Fusion,
          .win = WinFormTrial,
          .give = GiveFusion,
          .stagesWithAnyDrop = {500, 599}}},
        {FROMTYPE::Sabreth, {.win = WinSabreth, .give = GivePlot}},
        {FROMTYPE::Halvero, {.source = OUTPUTTYPE::HalveroStage, .give = GivePlot}},
        {FROMTYPE::ChaseOrder,
         {.source = OUTPUTTYPE::ChaseOrder,
          .look = ChaseOrder,
          .paysExpAndGold = false,
          .oneTryOnly = true,
          .win = ChaseOrders::OnSuccess,
          .defeat = ChaseOrders::OnFail,
          .give = GiveChaseOrder,
          .stagesWithAnyDrop = {800, 899}}},
        {FROMTYPE::WorldBoss,
         {.source = OUTPUTTYPE::WorldBossStage,
          .look = GoodsLook::WorldBoss,
          .energyOfWin = 0,
          .energyOfDefeat = 4,
          .oneTryOnly = true,
          .win = WinWorldBoss,
          .give = GiveWorldBoss,
          .stagesWithAnyDrop = {1200, 1299}}},
        {FROMTYPE::Quenmar, {.source = OUTPUTTYPE::QuenmarStage, .give = GivePlot}},
        {FROMTYPE::Dravik,
         {.source = OUTPUTTYPE::DravikStage,
          .look = Fusion,
          .win = WinCapsuleLine,
          .give = GiveFusion,
          .stagesWithAnyDrop = {1300, 1399}}},
    };
    return kRows;
}

// A kind without a row makes at() throw std::out_of_range instead of quietly getting default
// rules.
const ModeRules& ModeRules::Of(FROMTYPE kind) { return AllKinds().at(kind); }

bool ModeRules::MayDropAnything(int stage) {
    // Asks the rows one by one and stops at the first whose range has the stage: 250 is found in
    // the Spark tower's 200 to 299. A new range counts here as soon as its row is in the table.
    return std::ranges::any_of(AllKinds(),
                               [stage](auto& row) { return row.second.stagesWithAnyDrop.Has(stage); });
}
