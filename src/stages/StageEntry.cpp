/*
 * Answers what the player may do with a story stage, and pays and grants its sweeps. The questions
 * about stars and wins left follow UIGameManager::tollgateMode, so their answers change when the
 * map switches between normal and elite. Sweep first takes the price through PaySweep, then hands
 * over to GrantSweep, which can also be called alone for a free sweep. DrawIntruder and
 * SendPlayLog serve the battle itself: a guest at its start, a report at its end.
 */
#include "stages/StageEntry.h"

#include "events/AchievementDataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/EnergysManager.h"
#include "items/GearHint.h"
#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "recharge/VideoPlayManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LogManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/base/Weights.h"
#include "stages/MapDataManager.h"
#include "stages/ModeRules.h"
#include "stages/Settlement.h"

namespace StageEntry {

bool IsElite() { return UIGameManager::tollgateMode == TOLLGATE_MODE::Elite; }

int Progress(TOLLGATE_MODE mode) {
    const PlayerData& player = PlayerDataManager::Instance()->Player;
    return mode == TOLLGATE_MODE::Elite ? player.EliteScene : player.Scene;
}

bool IsEliteOpen() {
    // Progress names the newest open stage, and a chapter has nine: 4 x 9 = 36 stages are won once
    // 37 is open.
    constexpr int kChapterFive = 37;
    return Progress(TOLLGATE_MODE::Normal) >= kChapterFive;
}

int Stars(int stage) {
    Ref<PlayerDataManager> player = PlayerDataManager::Instance();
    return (IsElite() ? player->EliteLevelStars : player->LevelStars).Get(std::to_string(stage));
}

int WinsLeft(const Shared<MapData>& stage) {
    return MapDataManager::getDropTimes(stage, UIGameManager::tollgateMode);
}

std::string WinsLeftText(int wins) {
    return (IsElite() ? "The number of remaining challenge time today:"
                      : "Number of challenge times can get everyday:") +
           std::to_string(wins);
}

bool RefuseSpentElite(const Shared<MapData>& stage) {
    // Normal stages pass even with no wins left, because there the count limits fragments and not
    // attempts.
    if (!IsElite() || WinsLeft(stage) > 0) return false;
    Tell("The number of challenges has been exhausted today!");
    return true;
}

void OfferEnergy() {
    ZRVSDK::checkIsVideoReady([](bool ready) {
        if (ready && VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::EnergyRefill) > 0)
            Open(PanelName::AdsEnergy_Window);
        else
            Tell("Insufficient physical strength");
    });
}

Shared<HeroData> DrawIntruder(const MapData& stage, const Rows<HeroData>& team) {
    // These are copies, so striking out candidates leaves the stage's row untouched. Both lists
    // lose the same place, which keeps each weight beside its hero.
    IntList ids = stage.HeroId, weights = stage.HeroProbability;
    int level = 0;
    for (const auto& hero : team) {
        if (!hero) continue;
        level = std::max(level, hero->Level);
        // Every form of a team hero is struck out, not just the one worn, and the guest takes the
        // highest level found in the team.
        for (int form : hero->skins) {
            int place = ids.IndexOf(form);
            if (place < 0) continue;
            ids.RemoveAt(place);
            weights.RemoveAt(place);
        }
    }
    if (ids.empty()) return nullptr;
    const int place = Weights::IndexAt(weights, Random::RangeInclusive(0, 100) - 1);
    // A place outside the list means that nobody comes this time.
    return ids.HasIndex(place) ? RoleDataManager::Instance()->CreateHelpRole(ids[place], level) : nullptr;
}

// Takes the energy first and the ticket inside its success callback. If the ticket is missing,
// noTicket gives the 4 energy back before offering ways to get one. The callbacks write to locals
// by reference, so they must run before this returns.
static bool PaySweep() {
    Ref<EnergysManager> energy = EnergysManager::Instance();
    bool paid = false;
    auto noTicket = [&] {
        energy->AddEnergys(kStoryEnergy, -1);
        OfferWay("Sweeping ticket is insufficient, \n go to buy?", "more",
                 [] { ShowWaysTo(AllItems::SweepTicket); });
    };
    energy->UseEnergys(
        kStoryEnergy, [&] { paid = ItemsManager::UseItem(AllItems::SweepTicket, 1, {}, noTicket); },
        OfferEnergy, true);
    return paid;
}

SweepGain GrantSweep(const Shared<MapData>& stage) {
    // Read before setDropTimes books this win: with 1 left, this sweep is the last.
    SweepGain gain{.isLast = IsElite() && WinsLeft(stage) <= 1};
    gain.goods = Settlement::GrantDrops(stage, gain.IsGetNewEqu);
    GearHint::Instance()->OpenEquWindow(false, nullptr);  // the hint waits until the goods are shown

    const int fragments = MapDataManager::getDebrisNum(stage);
    // The drops above are already granted, so just the fragments are added here. Their row goes
    // last, as SweepGain promises.
    if (fragments > 0 && WinsLeft(stage) > 0) {
        MapDataManager::setDropTimes(stage, true, UIGameManager::tollgateMode);
        ItemsManager::AddItems(stage->DropDebrisID, fragments, OUTPUTTYPE::Stage, false);
        gain.goods.push_back({stage->DropDebrisID, fragments});
    }
    ItemsManager::AddItems(AllItems::Gold, stage->Money, OUTPUTTYPE::Stage);
    UIGameManager::SetPlayData(stage->PlayerExp, true);
    return gain;
}

std::optional<SweepGain> Sweep(const Shared<MapData>& stage) {
    if (!PaySweep()) return {};
    return GrantSweep(stage);
}

void SendPlayLog(bool won) {
    const BattleOrder& battle = BattleOrder::Top;
    const ModeRules& rules = ModeRules::Of(battle.kind);
    BattleOrder::Price cost = battle.price;
    // An order without a price of its own is logged with the energy that its mode sets for a win
    // or a defeat.
    if (cost.count == 0) cost = {IdOf(AllItems::Energy), won ? rules.energyOfWin : rules.energyOfDefeat};
    LogManager::SendPlayLog(cost.item, cost.count, won ? 1 : 0, battle.stage);
}

}  // namespace StageEntry
