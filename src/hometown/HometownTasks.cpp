// How buildings grow, and how items shorten a wait.
#include "data/DataManager.h"
#include "hometown/HometownDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

using enum HomeBuildingType;

namespace {

const List<int> buildSpeedIdList{62, 63, 64}, taskSpeedIdList{84, 85, 86};
/// By the command tower's level.
const std::map<int, HomeBuildingType> kUnlocks{
    {2, FirstPort}, {3, Furnace}, {4, SecondPort}, {5, Cabin}, {7, ThirdPort}};

// Moves the task's start into the past, which brings its end nearer by the same span. The item's
// Value counts in minutes: two items of value 5 move startTime back by 2 * 5 * 60 = 600 seconds.
template <class Task>
bool Hurry(const Shared<Task>& task, const ItemData& item, int count) {
    // A missing, idle or finished task is refused before UseItem, so no item is spent on a wait
    // that is already over.
    if (!task || task->startTime == 0 || HometownDataManager::SecondsLeft(*task) <= 0 || count < 1)
        return false;
    if (!ItemsManager::UseItem(item.ItemID, count, {}, {}, LPayReason::BuyItem, 0, 1, true)) return false;
    // Multiplied in 64 bits, so that a large count does not overflow an int.
    task->startTime -= int64_t{count} * ToInt(item.Value) * 60;
    return true;
}

}  // namespace

ItemDecorate& ItemDecorate::SetData(int id) {
    itemId = id;
    item = ItemDataManager::Instance()->getItemInfo(id);
    itemNum = ItemDataManager::Instance()->getItemAmount(id);
    return *this;
}

// Does not return null: a building without a record gets an idle one on the first call, so even a
// question about a task can add a row.
Shared<AdvanceTask> HometownDataManager::GetAdvanceTaskForType(HomeBuildingType type) {
    int id = GetBuildingIdForType(type);
    Shared<AdvanceTask> task = DataManager::FindRow(buildAdvanceTasks, &AdvanceTask::id, id);
    return task ? task : buildAdvanceTasks.emplace_back(MakeShared<AdvanceTask>(AdvanceTask{.id = id}));
}

bool HometownDataManager::HaveAdvanceTask(HomeBuildingType type) {
    Shared<AdvanceTask> task = GetAdvanceTaskForType(type);
    // Both conditions count. AddAdvanceTask writes taskType before the task is paid for, and an
    // unpaid record is told from a running one by its startTime of 0.
    return task->taskType != HomeTaskType::None && task->startTime != 0;
}

// Finishes a task as well as finding it: once CheckAdvanceTask reports it done, ClearAdvanceTask
// raises the building and saves, and the caller gets null as if there had been no task.
Shared<AdvanceTask> HometownDataManager::HaveAdvanceTaskWithReturn(HomeBuildingType type) {
    if (!HaveAdvanceTask(type)) return nullptr;
    Shared<AdvanceTask> task = GetAdvanceTaskForType(type);
    if (!CheckAdvanceTask(*task)) return task;
    ClearAdvanceTask(type);
    return nullptr;
}

/// None at the end of the table.
Shared<BuildAdvance> HometownDataManager::NextStep(const AdvanceTask& at) {
    // Building ids start at 1 and places at 0, so id 1 is checked as place 0.
    if (!buildDatas.HasIndex(at.id - 1)) return nullptr;
    Building building = GetHomeBuildingData(at.id);
    if (at.taskType == HomeTaskType::Upgrade) return GetBuildingLevel(at.id, building->level + 1);
    if (at.taskType == HomeTaskType::Transformation) return GetBuildingBreak(at.id, building->changeLv + 1);
    return nullptr;
}

bool HometownDataManager::AddAdvanceTask(HomeBuildingType type, HomeTaskType taskType) {
    Shared<AdvanceTask> task = GetAdvanceTaskForType(type);
    if (HaveAdvanceTask(type)) {
        MDebug::Log("创建任务失败！错误：已存在任务！");
        return false;
    }
    // Set before payment, because UsingAdvanceTask picks the cost through NextStep, which goes by
    // taskType.
    task->taskType = taskType;
    if (!UsingAdvanceTask(*task)) {
        MDebug::Log("创建任务失败！错误：道具不足！");
        return false;
    }
    // NextStep has a row here, as UsingAdvanceTask has just succeeded on the same step. Time is in
    // minutes: 30 becomes 1800 seconds.
    task->Init(taskType, GetTimeStamp(), NextStep(*task)->Time * 60);
    SaveGame();
    return true;
}

bool HometownDataManager::UsingAdvanceTask(const AdvanceTask& at) {
    Shared<BuildAdvance> step = NextStep(at);
    if (!step) return false;
    // The cast holds because NextStep takes a transformation's row from GetBuildingBreak; an
    // upgrade has no VipLv and asks for 0.
    int vip = at.taskType == HomeTaskType::Transformation ? static_cast<BuildBreak&>(*step).VipLv : 0;
    if (VipTowerSys::VipLevel() < vip) {
        UIGameManager::CreatTips(
            "At present, the supreme level is insufficient. It needs the Supreme level: " + NumberText(vip));
        return false;
    }
    List<int> items = step->ItemId, counts = step->ItemNum;
    // The price goes in as one more item, so that a single UseItems call covers the whole cost.
    items.push_back(step->PriceType);
    counts.push_back(step->Price);
    return ItemsManager::UseItems(items, counts, {}, {}, LPayReason::BuyItem, 0, 1, true);
}

/// The record is cleared first, so that no save holds the risen building beside its task.
void HometownDataManager::ClearAdvanceTask(HomeBuildingType type) {
    Shared<AdvanceTask> task = GetAdvanceTaskForType(type);
    // Read before Init wipes the record, since the kind decides below what the building gains.
    HomeTaskType kind = HaveAdvanceTask(type) ? task->taskType : HomeTaskType::None;
    task->Init(HomeTaskType::None, 0, 0);
    if (kind == HomeTaskType::Transformation)
        BuildingRemake(type);
    else if (kind == HomeTaskType::Upgrade)
        BuildingLevelUp(type);
    else
        MDebug::LogError("当前建筑无任务。");
    SaveGame();
}

void HometownDataManager::BuildingLevelUp(HomeBuildingType type) {
    Building building = GetHomeBuildingData(type);
    building->level++;
    building->SetData(building->id, 1);
    if (IsAirport(type)) ClearAirPortRefreshTime(type);
    if (type == Tower) {
        PreFuelCycle();
        // Only the level just reached counts: level 3 flags the Furnace, level 6 flags nothing.
        if (auto opened = kUnlocks.find(building->level); opened != kUnlocks.end())
            SetBuildTips(opened->second, true);
    }
    SaveGame();
}

void HometownDataManager::BuildingRemake(HomeBuildingType type) {
    Building building = GetHomeBuildingData(type);
    building->changeLv++;
    building->SetData(building->id, 1);
    SaveGame();
}

// reduce is the share taken off: 10 minutes at 0.25 give 600 * 0.75 = 450 seconds.
int HometownDataManager::TransferTimeToSeconds(int mins, float reduce) {
    return ToInt(static_cast<float>(mins * 60) * (1 - reduce));
}

List<int> HometownDataManager::GetSpeendList(HomeSpeedType stype) {
    if (stype == HomeSpeedType::Building) return buildSpeedIdList;
    return stype == HomeSpeedType::Expedition ? taskSpeedIdList : List<int>();
}

// taskId matters only for an expedition; any other speed type works on the building's own task.
// The game is saved only if the items were really used.
bool HometownDataManager::UsingSpeedUp(HomeBuildingType type, HomeSpeedType stype, int taskId,
                                       int speedItemId, int count) {
    Shared<ItemData> item = ItemDataManager::Instance()->getItemInfo(speedItemId);
    bool used =
        item && (stype == HomeSpeedType::Expedition ? Hurry(GetAirPortTask(type, taskId), *item, count)
                                                    : Hurry(GetAdvanceTaskForType(type), *item, count));
    if (used) SaveGame();
    return used;
}

bool HometownDataManager::UsingGoldOrDiamond(Items item, int num) { return ItemsManager::UseItem(item, num); }
