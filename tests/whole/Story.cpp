/*
 * Spends the player's energy on the story map. PushOn comes first in a day: it notes the progress,
 * then plays new stages until two losses in a row or until the energy for them runs out. TryAgain
 * and Replay compare against that note to tell whether the day has brought a new stage, and Replay
 * holds back the energy for one more try if not. All battles go through PlayStage, which opens the
 * stage by OpenStage and checks that a win has counted. Replays are swept where possible and
 * fought otherwise.
 */
#include "whole/Story.h"

#include "data/DataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/TollgatePanelManager.h"
#include "whole/Growth.h"
#include "whole/Hands.h"

using namespace hands;

namespace {

// Progress names the next stage to win, so 37 means that the first 36, four chapters of nine, are
// won.
constexpr int kEliteProgress = 37;
constexpr int kEnergyForModes = 30;  ///< what new stages leave, unless restorers bring more

// Written by PushOn and read by StandsStill, which is meaningful only after PushOn has run that
// day.
int progressInTheMorning = 0;

// More than a question: it uses up restorers until one story battle can be paid for with `kept`
// left over. False when no restorer helps any more.
bool HasEnergy(int kept = 0) {
    while (EnergysManager::Instance()->GetEnergys() < kept + StageEntry::kStoryEnergy)
        if (!growth::RestoreEnergy()) return false;
    return true;
}

struct Choice {
    int stage;
    bool elite;
};

/// One that still gives fragments today to the hero of the fewest stars, or else the last one that was easy.
Choice ChooseReplay(const List<int>& lost) {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    auto wasEasy = [&](Choice choice) {
        auto& stars = choice.elite ? profile->EliteLevelStars : profile->LevelStars;
        // Elite stages are listed with an offset, so losing elite stage 5 does not rule out normal
        // stage 5.
        return stars.Get(NumberText(choice.stage)) > 0 &&
               !lost.Contains(choice.stage + MapDataManager::kEliteOffset * choice.elite);
    };
    List<growth::Hero> team = growth::Team();
    std::ranges::stable_sort(team, {}, &HeroData::Quality);
    // The order of the loops is the order of preference: the hero with the lowest quality, then
    // elite before normal, then the latest stage. A hero who lacks no fragments is passed over.
    for (auto& hero : team)
        for (bool elite : {true, false})
            for (int stage = story::kStages; stage > 0 && growth::FragmentsMissing(hero) > 0; stage--) {
                auto row =
                    DataManager::Instance()->MapDatas.Get(stage + MapDataManager::kEliteOffset * elite);
                if (row->DropDebrisID == hero->DebrisID && wasEasy({stage, elite}) &&
                    MapDataManager::getDropTimes(row, elite ? TOLLGATE_MODE::Elite : TOLLGATE_MODE::Normal) >
                        0)
                    return {stage, elite};
            }
    int stage = story::kStages;
    // Falls back to the latest normal stage won with top stars and not lost today. Stage 1 is
    // returned without a check, so there is always an answer.
    while (stage > 1 &&
           !(wasEasy({stage, false}) && profile->LevelStars.Get(NumberText(stage)) == StageEntry::kTopStars))
        stage--;
    return {stage, false};
}

bool Sweep(Choice choice) {
    if (!VipTowerSys::GetVipBouns().sweeping || ItemsManager::GetItems(AllItems::SweepTicket) == 0)
        return false;
    story::OpenStage(choice.stage, choice.elite);
    if (!Sees("WSweepPanel/BtnSweep")) return false;  // a video's offer has taken its place
    const int gold = ItemsManager::GetItems(AllItems::Gold);
    Press("WSweepPanel/BtnSweep");
    Press("WarningSweep_Window/BtnOne");
    Press("SweepResults_Window/closeButton");
    // Gained throws Stuck if the gold has not grown, so a sweep that brought nothing does not pass
    // unnoticed.
    Gained("sweeps", ItemsManager::GetItems(AllItems::Gold) - gold);
    return true;
}

/// No new stage was won today.
bool StandsStill() { return Progress() == progressInTheMorning && Progress() <= story::kStages; }

/// The elite road is tried as far as it goes without a loss, a few stages a day.
void PushElite(int energyKept) {
    // The limit holds for one call, and a loss ends the call earlier.
    constexpr int kADay = 4;
    for (int i = 0; i < kADay && Progress() >= kEliteProgress && Progress(true) <= story::kStages &&
                    HasEnergy(energyKept);
         i++) {
        if (!story::PlayStage(Progress(true), true)) return;
        Played("elite stages won");
    }
}

/// The map takes no press while it moves.
void PressOnMap(const std::string& control) {
    Rest(1.4f);
    Dismiss();
    Press("TollgatePanel/" + control);
}

}  // namespace

void story::OpenStage(int stage, bool elite) {
    Open("Adventure", PanelName::TollgatePanel);
    if (StageEntry::IsElite() != elite) PressOnMap(elite ? "BtnElite" : "BtnNormal");
    // Chapters count from 0 and gates from 1: stage 20 lies in chapter 19 / 9 = 2, at gate 19 % 9
    // + 1 = 2.
    int chapter = (stage - 1) / kStagesPerChapter;
    // The rest comes before each look at the chapter, since the map may still be turning from the
    // last press.
    for (int turns = 0; Rest(1.2f), TollgatePanelManager::CurrentGateID != chapter; turns++) {
        // There are 6 chapters, so a map that has not arrived after 7 turns is not moving as
        // asked.
        if (turns > kStages / kStagesPerChapter)
            throw Stuck("the map does not turn to stage " + NumberText(stage));
        PressOnMap(TollgatePanelManager::CurrentGateID < chapter ? "Next" : "Previous");
    }
    PressOnMap("Gate_" + NumberText((stage - 1) % kStagesPerChapter + 1));
    Await(PanelName::WSweepPanel);
}

bool story::PlayStage(int stage, bool elite) {
    OpenStage(stage, elite);
    Press("WSweepPanel/BtnFight");
    double began = Time::RealNow();
    // The tally before the fight; if it has risen afterwards, the battle was not fought on auto,
    // which counts as Stuck here.
    const int byHand = TimesToday("battles by hand");
    bool won = Fight();
    if (TimesToday("battles by hand") > byHand) throw Stuck("no auto battle in stage " + NumberText(stage));
    // Holds for replays too: progress is then already past the stage.
    if (won && Progress(elite) <= stage)
        throw Stuck("the win of stage " + NumberText(stage) + " does not count");
    Tell((elite ? "elite " : "stage ") + NumberText(stage) + (won ? " won in " : " LOST in ") +
         FixedText(Time::RealNow() - began, 0) + " s, stars " + NumberText(StageEntry::Stars(stage)) +
         ", power " + NumberText(growth::TeamPower()));
    return won;
}

void story::PushOn() {
    progressInTheMorning = Progress();
    for (int losses = 0; losses < 2 && Progress() <= kStages && HasEnergy(kEnergyForModes);) {
        if (PlayStage(Progress())) {
            // A win clears the count, so only two losses in a row end the loop. The team grows
            // after the first of them, before the same stage is tried again.
            losses = 0;
        } else if (++losses < 2) {
            growth::GrowTeam();
        }
    }
}

void story::TryAgain() {
    if (StandsStill() && HasEnergy()) PlayStage(Progress());
}

void story::Replay() {
    const int energyKept = StandsStill() ? StageEntry::kStoryEnergy : 0;  // for TryAgain
    PushElite(energyKept);
    List<int> lost;
    while (HasEnergy(energyKept)) {
        // What was lost goes into `lost`, which steers the next choice to another stage where
        // there is one.
        Choice choice = ChooseReplay(lost);
        if (!Sweep(choice) && !PlayStage(choice.stage, choice.elite))
            lost.push_back(choice.stage + MapDataManager::kEliteOffset * choice.elite);
    }
}
