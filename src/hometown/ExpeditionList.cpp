/*
 * Draws the list of expeditions that an airport offers, and puts it in order. RefreshData collects
 * the tasks under way, draws quest ids for each quest level named in the building's row, then
 * builds the new list in table order. BuyNewList takes payment first and then goes the same way. A
 * newly drawn task has no length until CheckTaskDurationTime gives it one, so that call has to
 * follow a redraw.
 */
#include "hometown/ExpeditionList.h"

#include "data/DataManager.h"

namespace {

Ref<HometownDataManager> Model() { return HometownDataManager::Instance(); }

// The quest's chance is rolled anew at each call, so a quest that fails one draw may pass a later
// one. A quality above the airport's limit fails whatever the roll.
bool IsLuckNum(const BuildQuest& quest, const HomeBuildingData& airport) {
    return WeightedPicks::IsLucky(quest.QProb) &&
           static_cast<float>(quest.Quality) <= airport.ValueOf(HomeSlot::MaxTaskQuality);
}

/// From the quests of one level.
List<int> GetIdsForRandom(const Rows<BuildQuest>& quests, const HomeBuildingData& airport,
                          const List<int>& going) {
    constexpr int kDraws = 4, kLeast = 2, kFurtherDraws = 100;
    List<int> ids;
    if (quests.empty()) return ids;
    // Four draws are made in any case, and up to 100 more while fewer than two ids are found.
    // Draws of 7, 7, 9 and a failure stop with two ids; if no quest can pass, the loop ends after
    // 104 draws.
    for (int draw = 0; draw < kDraws || (ids.Count() < kLeast && draw < kDraws + kFurtherDraws); draw++) {
        const BuildQuest& quest = *quests[Random::Range(0, quests.Count())];
        if (IsLuckNum(quest, airport) && !ids.Contains(quest.Id) && !going.Contains(quest.Id))
            ids.push_back(quest.Id);
    }
    return ids;
}

List<int> PickBuildQuest(const HomeBuildingData& airport, const Rows<AirPortTask>& goingTasks) {
    List<int> goingTaskIDs;
    for (auto& task : goingTasks) goingTaskIDs.push_back(task->id);
    // Tasks under way go in before any draw, so they stay even if the building has no row for its
    // level.
    List<int> picked = goingTaskIDs;
    if (auto row = HomeTables::GetBuildingLevel(airport.id, airport.level))
        for (int level : row->QuestLv)
            for (int id : GetIdsForRandom(HomeTables::GetBuildingQuestForBuildID(airport.id, level, false),
                                          airport, goingTaskIDs))
                picked.push_back(id);
    return picked;
}

}  // namespace

Rows<AirPortTask> ExpeditionList::GoingTasks(HomeBuildingType port) {
    Rows<AirPortTask> going = Model()->GetAirPortTasks(port);
    std::erase_if(going, [](auto& task) { return !task->IsGoing(); });
    return going;
}

void ExpeditionList::RefreshData(HomeBuildingType port) {
    const Rows<AirPortTask> going = GoingTasks(port);
    const HomeBuildingData& currentBuilding = *Model()->GetHomeBuildingData(port);
    const List<int> picked = PickBuildQuest(currentBuilding, going);
    const Rows<BuildQuest> bQuestDic = HomeTables::GetBuildingQuestForBuildID(currentBuilding.id);
    Rows<BuildQuest> bQuests;  // each once, in the order of the table
    std::ranges::copy_if(bQuestDic, std::back_inserter(bQuests),
                         [&](auto& quest) { return picked.Contains(quest->Id); });
    Rows<AirPortTask> tasks;
    for (auto& quest : bQuests) {
        // The old record holds the start time and the rolled rewards; a fresh one would lose both.
        Shared<AirPortTask> kept = DataManager::FindRow(going, &AirPortTask::id, quest->Id);
        tasks.push_back(kept ? kept : MakeShared<AirPortTask>(quest->Id, quest->Level, quest->Quality));
    }
    Model()->SetAirPortTasks(port, tasks);
}

bool ExpeditionList::BuyNewList(HomeBuildingType port) {
    if (!HometownDataManager::UsingGoldOrDiamond(Items::Diamond, kResetDiamonds)) return false;
    RefreshData(port);
    return true;
}

int ExpeditionList::GetReducedTime(HomeBuildingType port, const BuildQuest& quest) {
    return HometownDataManager::TransferTimeToSeconds(
        quest.Qtime, Model()->GetHomeBuildingData(port)->ValueOf(HomeSlot::TaskTimeCut));
}

void ExpeditionList::CheckTaskDurationTime(HomeBuildingType port) {
    // A task under way keeps the length it started with. A collected one doesn't count as under
    // way, so its length is updated too.
    for (auto& task : Model()->GetAirPortTasks(port))
        if (auto quest = HomeTables::GetBuildingQuestForID(task->id); quest && !task->IsGoing())
            task->durationTime = GetReducedTime(port, *quest);
}

void ExpeditionList::Sort(Rows<AirPortTask>& tasks) {
    // The tuples are compared from left to right and true ranks above false, so the state decides
    // first: quality 3 at level 1 comes before quality 2 at level 9 only within one group. Equal
    // tasks keep their order.
    std::ranges::stable_sort(tasks, std::greater(), [](const Shared<AirPortTask>& task) {
        return std::tuple(task->IsGoing(), !task->done, task->quality, task->level);
    });
}
