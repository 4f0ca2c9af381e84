// How an airport's list of expeditions is drawn and ordered.
#pragma once
#include "hometown/HometownDataManager.h"

namespace ExpeditionList {

/// Draws and saves a new list. Expeditions that are under way stay on it.
void RefreshData(HomeBuildingType port);
constexpr int kResetDiamonds = 30;
/// The same for diamonds. False, with a question where to get some, when there are too few.
bool BuyNewList(HomeBuildingType port);
/// Gives the tasks that are not under way the length that they have at the airport's level.
void CheckTaskDurationTime(HomeBuildingType port);
/// Seconds.
int GetReducedTime(HomeBuildingType port, const BuildQuest& quest);
/// Started, ready, collected; in each group the better ones first.
void Sort(Rows<AirPortTask>& tasks);
Rows<AirPortTask> GoingTasks(HomeBuildingType port);

}  // namespace ExpeditionList
