// The hometown: six buildings that produce on the game's clock, on the screen or not. All is worked out from
// stored stamps, so time with the game closed counts in full. Every change is saved at once.
// CC is the command tower, SF the spark furnace, RC the core cabin and AP an airport.
#pragma once
#include "hometown/HomeBuildingData.h"
#include "hometown/HomeSaveData.h"
#include "hometown/HomeTables.h"
#include "items/Items.h"
#include "shell/base/SingleMono.h"

struct ItemData;

/// A speed-up item on offer.
struct ItemDecorate {
    int itemId = 0;
    Shared<ItemData> item;
    int itemNum = 0;  ///< held

    bool IsNull() const { return !item; }
    ItemDecorate& SetData(int id);
};

class HometownDataManager : public SingleMono<HometownDataManager>, public HomeTables, public WeightedPicks {
public:
    using Building = Shared<HomeBuildingData>;
    using Reward = Shared<TaskReward>;
    static constexpr const char* HOME_DATA = "39";
    static constexpr int kCoreBoxes = 6;

    inline static TimerHandler timer;            ///< every frame
    inline static TimerDelayHandler delayTimer;  ///< about once a second

    // ---- What the panels hand to each other
    HomeBuildingType curHomeBuilding = HomeBuildingType::Tower;
    Shared<BuildQuest> curTask;
    bool isLvlWindow = true;  ///< false: the upgrade window shows a transformation
    bool homeTeach = false;   ///< there was no save: the tutorial is due
    bool openTimer = true;

    // ==== Clock, buildings, notices and the save (HometownDataManager.cpp)
    /// By the server's date; far below 0 before that is known, and nothing is produced until then.
    static int64_t GetTimeStamp();
    static bool IsClockKnown();
    static int HavePassTime(int64_t timeStamp);
    /// Of a task with a start and a duration; negative once it is past its end.
    template <class Task>
    static int SecondsLeft(const Task& task) {
        return -HavePassTime(task.startTime + task.durationTime);
    }

    /// None, with a log line, for an id that is no building.
    Building GetHomeBuildingData(int id);
    Building GetHomeBuildingData(HomeBuildingType type) {
        return GetHomeBuildingData(GetBuildingIdForType(type));
    }
    Building GetCurHomeBuildingData() { return GetHomeBuildingData(curHomeBuilding); }
    const Rows<HomeBuildingData>& GetHomeBuildingDatas() const { return buildDatas; }
    /// A record of its own, at the first stage.
    static Building GetHomeBuildingData(HomeBuildingType type, int level);
    bool IsAboveTower(const HomeBuildingData& building);
    void SetCurHomeBuildingType(HomeBuildingType type) { curHomeBuilding = type; }
    Shared<BuildLevel> GetCurBuildingLevel();
    Shared<BuildBreak> GetCurBuildingBreak();
    Shared<BuildEffect> GetCurBuildingEffect();
    Shared<BuildReward> GetCurCCandSFBuildingReward();
    Rows<BuildQuest> GetCurbuildingQuest() const;

    /// On while something waits to be collected.
    bool GetIconState(HomeBuildingType type) const { return showIcons[PlaceOf(type)]; }
    void SetIconState(HomeBuildingType type, bool state);
    /// Claims what waits at a building: its supplies, or its next full box or expedition that is back.
    void TakeGift(HomeBuildingType type);
    const std::map<HomeBuildingType, bool>& GetBuildUnlockTips() const { return needBuildTips; }
    void SetBuildTips(HomeBuildingType type, bool show) { needBuildTips[type] = show; }

    void SaveGame();
    static void SaveGame(const std::string& str);
    void LoadGame();
    static Shared<HomeSaveData> LoadDataOfGame(const std::string& key);
    void RecoveryData(const HomeSaveData& hs);

    void StartHomeTeach();
    /// From a building's own view to its close-up.
    void BtnOfBuildBackToMain();

    /// Shows `num` cells under `parent` and hides the others. Missing ones are copies of `cell`, called like
    /// it with their place. Every child of `parent` is a cell.
    template <class T>
    static void AutoCreateItems(int num, Ref<T> cell, List<Ref<T>>& pool, Ref<Object> parent) {
        ShowChildren(num, cell->Owner(), *parent);
        pool.clear();
        for (int i = 0; i < parent->ChildCount(); i++) pool.push_back(parent->Child(i)->template Get<T>());
    }

    // ==== Fuel, supply boxes, the furnace and core boxes (HometownProduction.cpp)
    const FuelPot& FuelPool() const { return fuelPool; }
    int TotalFuel() const { return totalFuel; }
    /// Takes rate and cap from the tower's level, and catches up.
    void PreFuelCycle();
    bool CollectFuel();
    /// Says so when there is too little.
    bool UsingFuel(int num);
    /// Adds to the stock.
    void SetTotalFuel(int num);
    static int GetSFUseFuel(int level) { return level * 20 + 200; }

    Reward GetBuildCCReward() const { return buildCCReward; }
    void SetBuildCCReward(Reward reward);
    bool CheckCCRewardFilled();
    void ClearCCReward();

    Reward GetBuildSFReward() const { return buildSFReward; }
    void SetBuildSFReward(Reward reward);
    /// Pays a job and starts it. False when there is too little energy, or a job not yet claimed.
    bool BuyFurnaceJob();
    /// Starts a job that is paid, or goes on with the one that runs.
    void StartSFTimer();
    void PreSFTimer();
    void ClearSFReward();

    const Rows<TaskReward>& GetBuildRCRewards() const { return buildRCRewards; }
    void SetBuildRCRewards(Rows<TaskReward> list);
    Reward GetBuildRCRewardForId(int rcId) const;
    /// Seconds that a core box takes at the cabin's level.
    int ReduceTime(const BuildCore& box);
    /// Pays a box and starts it. False when it is locked or under way, or there is too little energy.
    bool StartRC(int id);
    /// Starts a box that is paid.
    void SetBuildRCReward(int rcid, int durationTime);
    void CreateRCItem(int id);
    void ClearRCReward(int id);
    static void OpenRewardWindow(const List<int>& itemIds);
    /// Grants and shows what the slots hold; false when they are empty.
    bool UsingRCUnitTask(const TaskReward& tr);

    // ==== Upgrades, transformations and speed-ups (HometownTasks.cpp)
    Shared<AdvanceTask> GetAdvanceTaskForType(HomeBuildingType type);
    const Rows<AdvanceTask>& GetAdvanceTasks() const { return buildAdvanceTasks; }
    bool HaveAdvanceTask(HomeBuildingType type);
    /// The running task, or none. One whose time is over is completed here.
    Shared<AdvanceTask> HaveAdvanceTaskWithReturn(HomeBuildingType type);
    static bool CheckAdvanceTask(const AdvanceTask& at) { return SecondsLeft(at) <= 0; }
    /// Pays and starts.
    bool AddAdvanceTask(HomeBuildingType type, HomeTaskType taskType);
    bool UsingAdvanceTask(const AdvanceTask& at);
    /// Completes the task, whatever time is left.
    void ClearAdvanceTask(HomeBuildingType type);
    void BuildingLevelUp(HomeBuildingType type);
    void BuildingRemake(HomeBuildingType type);
    /// `reduce` is the share that is taken off.
    static int TransferTimeToSeconds(int mins, float reduce);
    static List<int> GetSpeendList(HomeSpeedType stype);
    static void OpenSpeedUpWindow(HomeBuildingType buildType, HomeSpeedType type, int taskId,
                                  int64_t startTime, int durationTime, Callback<> ac);
    /// False, with nothing taken, when the task is not running any more.
    bool UsingSpeedUp(HomeBuildingType type, HomeSpeedType stype, int taskId, int speedItemId, int count);
    static bool UsingGoldOrDiamond(Items item, int num);

    // ==== Expeditions (HometownAirports.cpp)
    /// Throws for a building that is no airport.
    Rows<AirPortTask>& GetAirPortTasks(HomeBuildingType type);
    void SetAirPortTasks(HomeBuildingType type, Rows<AirPortTask> list);
    Shared<AirPortTask> GetAirPortTask(HomeBuildingType type, int taskId);
    Shared<RefreshTime> GetAirPortRefreshTime(HomeBuildingType type);
    const Rows<RefreshTime>& GetRefreshTime() const { return airPortRefreshTimes; }
    /// True once a day, and once after a new level: the caller draws a new list then.
    bool IsNeedRefresh(HomeBuildingType type);
    void SetAirPortRefreshTime(HomeBuildingType type);
    void ClearAirPortRefreshTime(HomeBuildingType type);

    const List<int>& GetSelectedRoles() const { return selectedRoleList; }
    void SetSelectedRoles(const List<int>& roles);
    const Rows<TaskRole>& GetAirPortTaskRoles() const { return taskRoles; }
    Shared<TaskRole> GetAirPortTaskRole(int taskId) const;
    void SetAirPortTaskRole(Shared<TaskRole> tr);
    bool ClearAirPortTaskRole(int taskId);
    /// The heroes who are away.
    List<int> GetUnselectRoles() const;

    Shared<BuildQuest> CurTask();
    void StartExt(int id) { curTask = GetBuildingQuestForID(id); }
    /// With the heroes that SetAirPortTaskRole has stored.
    void StartAirPortTask(int taskId);
    void EndAirPortTask(int taskId);
    /// False when the expedition has failed.
    bool UsingAirPortTaskReward(AirPortTask& apt);
    static void FinishAirPortTask(AirPortTask& task);
    /// Sets the airports' icons.
    void CheckAPTaskGoing();

private:
    void OnCreated() override { LoadGame(); }
    void OnShown() override;
    void OnHidden() override { EndFuelCycle(); }
    void OnFrame() override;
    static void ShowChildren(int num, const Object& cell, Object& parent);
    static void Grant(const List<int>& ids, const List<int>& counts);
    void FillDefaults();
    void MendRecords();

    /// Whether the clock was set back behind the stamp.
    static bool LiesAhead(int64_t stamp);
    void MendStamps();
    /// Now; after the clock was set back, the time that it had reached. What is free starts there.
    int64_t UnspentTime() const { return LiesAhead(latestStamp) ? latestStamp : GetTimeStamp(); }

    void StartFuelCycle() { delayTimer.Add(this, &HometownDataManager::FuelStep); }
    void EndFuelCycle() { delayTimer.Remove(this, &HometownDataManager::FuelStep); }
    void StartCCTimer();
    void EndCCTimer() { timer.Remove(this, &HometownDataManager::SupplyCycle); }
    void StartRCTimer();
    void EndRCTimer() { timer.Remove(this, &HometownDataManager::CoreBoxCycle); }
    void StartSFRefresh();
    void EndSFTimer() { delayTimer.Remove(this, &HometownDataManager::FurnaceCycle); }
    void FuelStep();
    void SupplyCycle();
    void FillSupplyBoxes(int64_t intervals);
    void FurnaceCycle();
    void CoreBoxCycle();
    Reward OpenBoxRecord(int id);

    Shared<BuildAdvance> NextStep(const AdvanceTask& at);
    void SetAirPortData(Rows<AirPortTask>& port, const BuildQuest& bq);
    void ClearAirPortData(Rows<AirPortTask>& port, int taskId);

    Rows<HomeBuildingData> buildDatas;
    Rows<AdvanceTask> buildAdvanceTasks;
    Reward buildCCReward, buildSFReward;
    Rows<TaskReward> buildRCRewards;  ///< by box id, from 1
    FuelPot fuelPool;
    int totalFuel = 0;
    Rows<AirPortTask> firstPortTasks, secondPortTasks, thirdPortTasks;
    Rows<RefreshTime> airPortRefreshTimes;
    List<int> selectedRoleList;
    Rows<TaskRole> taskRoles;

    Array<bool, kHomeBuildings> showIcons{};
    std::map<HomeBuildingType, bool> needBuildTips;
    float time = 1;  ///< seconds towards the next delayTimer
    /// When the last supply box was filled. Full boxes and a full pool hold no time of their own.
    static constexpr const char* kLastBoxKey = "homeLastBox";
    int64_t latestStamp = 0;  ///< the furthest that the clock is known to have come
    float fuelForSecond = 0, fuelCount = 0;
    // The furnace's job, as its level was when the job was set up.
    Shared<BuildReward> sfReward;
    float diamonCount = 0, critProb = 0, critMult = 0;
};
