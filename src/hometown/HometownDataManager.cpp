/*
 * Drives the hometown frame by frame, keeps its time stamps plausible and turns its state into a
 * save and back. LoadGame has to come first: through RecoveryData it fills the members that
 * OnShown and OnFrame use. OnShown then hooks the production steps to two events, which OnFrame
 * fires once the clock is known. Stamps are seconds since 1970, with 0 for "not started", and
 * latestStamp remembers how far time has come, so that a clock set back does not give the same
 * time twice. SaveGame writes the whole state on every call.
 */
#include "hometown/HometownDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "hub/TownLessons.h"
#include "hub/TutorialStepAnaly.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

namespace {

// Only appends, so existing records stay, and each blank is an object of its own.
template <class T>
void FillWithBlanks(Rows<T>& records, int count) {
    while (records.Count() < count) records.push_back(MakeShared<T>());
}

/// Gives it a count that can be shown, and both lists at least that length.
void MendSlots(TaskReward& reward) {
    // A count outside 1 to 12 is replaced as a whole, not clamped: 13 becomes kSlots.
    constexpr int kMostSlots = 12;
    if (reward.count < 1 || reward.count > kMostSlots) reward.count = TaskReward::kSlots;
    // Never shortens the ids: with a count of 6, a list of 8 stays at 8. The counts then take the
    // length of the ids, so one index fits both.
    reward.itemId.resize(std::max(reward.count, reward.itemId.Count()));
    reward.itemNum.resize(reward.itemId.size());
}

}  // namespace

// ---- Life

void HometownDataManager::OnShown() {
    // Must precede the production steps: PreFuelCycle makes fuel at once from a stored stamp, and
    // a wrong one would be counted in.
    MendStamps();
    StartRCTimer();
    // Sets the rate and cap that FuelStep works with; both are 0 until then.
    PreFuelCycle();
    StartFuelCycle();
    StartCCTimer();
    StartSFRefresh();
}

// The order matters: stamps are mended before latestStamp is taken from them, and both before the
// events let production read them.
void HometownDataManager::OnFrame() {
    if (!IsClockKnown()) return;
    MendStamps();
    // Moves on with the clock, and stands still while the clock is set back behind it.
    latestStamp = UnspentTime();
    if (openTimer) timer();
    // Since time begins at 1, the first frame with a known clock already fires. The remainder is
    // carried over: from 0, frames of 0.3 s reach 1.2, and the next frame fires and leaves 0.2.
    if (time < 1) {
        time += Time::Delta();
    } else {
        time -= 1;
        CheckAPTaskGoing();
        if (openTimer) delayTimer();
    }
}

// ---- Clock

int64_t HometownDataManager::GetTimeStamp() {
    return (ServerClock::Now() - DateTime(1970, 1, 1)).ticks / TimeSpan::kSecond;
}
bool HometownDataManager::IsClockKnown() { return GetTimeStamp() > 0; }

// Limited to the same size on both sides, because SecondsLeft negates the result and the lowest
// int has no positive counterpart.
int HometownDataManager::HavePassTime(int64_t timeStamp) {
    constexpr int64_t kMost = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(GetTimeStamp() - timeStamp, -kMost, kMost));
}

// The furthest that a stamp may lie ahead and still be taken for the trace of a clock set back.
static constexpr int64_t kLongestWait = 86400;

// With a set clock, a stamp 3600 s ahead counts, and whatever hangs on it waits. One 90000 s ahead
// does not; MendStamps moves it to now. Without a set clock any lead counts.
bool HometownDataManager::LiesAhead(int64_t stamp) {
    int64_t lead = stamp - GetTimeStamp();
    return lead > 0 && (lead <= kLongestWait || !IsSet(ServerClock::Now()));
}

/// A stamp further ahead, or from before a clock was set, came from a wrong one and counts as now: else all
/// that runs since then would stand still for as long as that clock was ahead, or be done at once. While no
/// clock is set, what a right one has written stays.
void HometownDataManager::MendStamps() {
    if (!TimeDataManager::isServerTime || !IsSet(ServerClock::Now())) return;
    const int64_t now = GetTimeStamp();
    bool mended = false;
    auto isWrong = [&](int64_t stamp) {
        // The limits keep a damaged stamp within what a date can hold. One ahead of now turns into
        // now here, so the first test alone judges it.
        const auto seconds = static_cast<double>(std::clamp<int64_t>(stamp, 0, now));
        // 0 stands for "not started" and is left alone.
        return stamp - now > kLongestWait || (stamp != 0 && !IsSet(DateTime(1970, 1, 1).AddSeconds(seconds)));
    };
    auto mend = [&](int64_t& stamp) {
        if (isWrong(stamp)) stamp = now, mended = true;
    };
    for (int64_t* stamp :
         {&fuelPool.time, &buildCCReward->startTime, &buildSFReward->startTime, &latestStamp})
        mend(*stamp);
    for (auto& task : buildAdvanceTasks) mend(task->startTime);
    for (auto& box : buildRCRewards) mend(box->startTime);
    for (auto& mark : airPortRefreshTimes) {
        // Has to be tested before mend overwrites the stamp.
        if (isWrong(mark->lastTime)) mark->done = false;  // the list is of a day that never was
        mend(mark->lastTime);
    }
    for (HomeBuildingType port : kAirports)
        for (auto& task : GetAirPortTasks(port)) mend(task->startTime);
    // This runs on every frame, so it saves only after a real change.
    if (mended) SaveGame();
}

// ---- Buildings

HometownDataManager::Building HometownDataManager::GetHomeBuildingData(int id) {
    // Ids start at 1 and places at 0. The result is the hometown's own record, so changing it
    // changes the building.
    if (id >= 1 && id <= kHomeBuildings) return buildDatas[id - 1];
    MDebug::LogError("不存在的建筑id:" + NumberText(id));
    return nullptr;
}

HometownDataManager::Building HometownDataManager::GetHomeBuildingData(HomeBuildingType type, int level) {
    Building building =
        MakeShared<HomeBuildingData>(GetBuildingIdForType(type), level, HomeBuildingData::kSlots);
    building->SetData(building->id, 1);
    return building;
}

// A tower at level 3 is too low for a tarLv of 4 and high enough for 3.
bool HometownDataManager::IsAboveTower(const HomeBuildingData& building) {
    return GetHomeBuildingData(HomeBuildingType::Tower)->level < building.tarLv;
}

Shared<BuildLevel> HometownDataManager::GetCurBuildingLevel() {
    Building building = GetCurHomeBuildingData();
    return GetBuildingLevel(building->id, building->level);
}

// Break rows go by changeLv, unlike the level, effect and reward rows.
Shared<BuildBreak> HometownDataManager::GetCurBuildingBreak() {
    Building building = GetCurHomeBuildingData();
    return GetBuildingBreak(building->id, building->changeLv);
}

Shared<BuildEffect> HometownDataManager::GetCurBuildingEffect() {
    Building building = GetCurHomeBuildingData();
    return GetBuildingEffect(building->id, building->level);
}

Shared<BuildReward> HometownDataManager::GetCurCCandSFBuildingReward() {
    Building building = GetCurHomeBuildingData();
    return GetCCandSFBuildingReward(building->id, building->level);
}

Rows<BuildQuest> HometownDataManager::GetCurbuildingQuest() const {
    return GetBuildingQuestForBuildID(GetBuildingIdForType(curHomeBuilding));
}

// Called again and again by the cycles, so only a real switch is counted as a change.
void HometownDataManager::SetIconState(HomeBuildingType type, bool state) {
    if (std::exchange(showIcons[PlaceOf(type)], state) != state) Preferences::CountChange();
}

// Pays one box or expedition for each call, the first in the list that is ready.
void HometownDataManager::TakeGift(HomeBuildingType type) {
    if (type == HomeBuildingType::Tower) return ClearCCReward();
    if (type == HomeBuildingType::Furnace) return ClearSFReward();
    if (type == HomeBuildingType::Cabin) {
        // CreateRCItem fills a box from its first slot on, so that slot tells whether there is
        // anything in it.
        const auto full = std::ranges::find_if(buildRCRewards, [](auto& box) { return box->itemId[0] != 0; });
        if (full != buildRCRewards.end()) ClearRCReward((*full)->id);
        return;
    }
    const Rows<AirPortTask>& tasks = GetAirPortTasks(type);
    const auto back =
        std::ranges::find_if(tasks, [](auto& t) { return t->IsGoing() && SecondsLeft(*t) < 0; });
    if (back != tasks.end()) EndAirPortTask((*back)->id);
    // Leaves the icon on when another expedition of the port is still waiting.
    CheckAPTaskGoing();
}

// ---- The save

void HometownDataManager::SaveGame() {
    HomeSaveData sd{.hasData = true,
                    .fuel = MakeShared<FuelPot>(fuelPool),
                    .totalFuel = totalFuel,
                    .tasks = GetAdvanceTasks(),
                    .ccReward = buildCCReward,
                    .sfReward = buildSFReward,
                    .rcReward = buildRCRewards,
                    .firstPort = firstPortTasks,
                    .secondPort = secondPortTasks,
                    .thirdPort = thirdPortTasks,
                    .refreshTime = GetRefreshTime(),
                    .selectedRoleList = GetSelectedRoles(),
                    .taskRoles = GetAirPortTaskRoles()};
    for (int i = 0; i < kHomeBuildings; i++) {
        sd.buildLevel[i] = buildDatas[i]->level;
        sd.buildBreak[i] = buildDatas[i]->changeLv;
    }
    SaveGame(sd.ToString());
    MDebug::Log("保存数据");
}

void HometownDataManager::SaveGame(const std::string& str) { SaveDataManager::SaveData(HOME_DATA, str); }

// Without a save the same path runs on a default HomeSaveData, so a new game and an old one are
// set up alike.
void HometownDataManager::LoadGame() {
    Shared<HomeSaveData> hsd = LoadDataOfGame(HOME_DATA);
    if (!hsd) {
        MDebug::Log("数据为空，重新加载新数据...");
        homeTeach = true;
    }
    RecoveryData(hsd ? *hsd : HomeSaveData());
}

Shared<HomeSaveData> HometownDataManager::LoadDataOfGame(const std::string& key) {
    std::string text = SaveDataManager::GetGameArchiveDic(key);
    MDebug::Log("读取数据：" + text);
    return text.empty() ? nullptr : MakeShared<HomeSaveData>(HomeDataToString::StringToData(text));
}

// The save must bring its fuel, ccReward and sfReward records, as they are used without a null
// test.
void HometownDataManager::RecoveryData(const HomeSaveData& hs) {
    buildDatas.clear();
    for (int i = 0; i < kHomeBuildings; i++) {
        Building building = buildDatas.emplace_back(MakeShared<HomeBuildingData>());
        // A save with fewer than six entries gives the remaining buildings stage 0 and level 1.
        int id = i + 1, stage = hs.buildBreak.HasIndex(i) ? hs.buildBreak[i] : 0;
        // A stage without a row in the table falls back to 0, but only if stage 0 has a row;
        // otherwise the saved stage is kept.
        bool unknown = !GetBuildingBreak(id, stage) && GetBuildingBreak(id, 0);
        building->SetBreakLv(unknown ? 0 : stage);
        building->SetData(id, hs.buildLevel.HasIndex(i) ? hs.buildLevel[i] : 1);
    }
    fuelPool = *hs.fuel;
    totalFuel = hs.totalFuel;
    buildAdvanceTasks = hs.tasks;
    buildCCReward = hs.ccReward;
    buildSFReward = hs.sfReward;
    buildRCRewards = hs.rcReward;
    firstPortTasks = hs.firstPort;
    secondPortTasks = hs.secondPort;
    thirdPortTasks = hs.thirdPort;
    selectedRoleList = hs.selectedRoleList;
    taskRoles = hs.taskRoles;
    airPortRefreshTimes = hs.refreshTime;
    // Has to run before MendRecords, which resizes the core boxes: a short list would gain null
    // pointers there and then be read through them.
    FillDefaults();
    MendRecords();
    int64_t lastBox = 0;
    ParseInt64(MPlayerPrefs::GetString(kLastBoxKey), lastBox);
    // latestStamp has no field in the save. It is rebuilt from the latest of the stamps that
    // follow the clock.
    latestStamp = std::max({fuelPool.time, buildCCReward->startTime, lastBox});
}

// Core boxes are topped up to their full number; the other lists get blanks only when they are
// empty.
void HometownDataManager::FillDefaults() {
    constexpr int kBlankTasks = 6;
    if (buildAdvanceTasks.empty()) FillWithBlanks(buildAdvanceTasks, kHomeBuildings);
    if (airPortRefreshTimes.empty()) FillWithBlanks(airPortRefreshTimes, kAirports.Count());
    FillWithBlanks(buildRCRewards, kCoreBoxes);
    for (HomeBuildingType port : kAirports)
        if (GetAirPortTasks(port).empty()) FillWithBlanks(GetAirPortTasks(port), kBlankTasks);
}

/// What a damaged save could leave in a state that nothing ever ends.
void HometownDataManager::MendRecords() {
    fuelPool.value = std::max(fuelPool.value, 0.f);
    totalFuel = std::max(totalFuel, 0);
    buildRCRewards.resize(kCoreBoxes);
    for (int i = 0; i < kCoreBoxes; i++) {
        Reward& box = buildRCRewards[i];
        // Box 1 sits at place 0, and so on. A start without a duration would lock a box for good:
        // CoreBoxCycle passes over it, and StartRC refuses it as running.
        if (box->id != i + 1 || (box->startTime != 0 && box->durationTime == 0))
            box = MakeShared<TaskReward>();
        MendSlots(*box);
    }
    // Start and duration belong together. With a start alone, StartSFRefresh would not resume the
    // job and BuyFurnaceJob would not sell a new one.
    if ((buildSFReward->startTime == 0) != (buildSFReward->durationTime == 0)) buildSFReward->Reset();
    MendSlots(*buildSFReward);
    MendSlots(*buildCCReward);
    // A running task without a next step has nothing that it could complete, so its building is
    // freed.
    for (auto& task : buildAdvanceTasks)
        if (task->startTime != 0 && !NextStep(*task)) task->Init(HomeTaskType::None, 0, 0);
    // Drops heroes whose expedition no longer runs at any port, as they would stay away forever.
    std::erase_if(taskRoles, [&](auto& heroes) {
        return std::ranges::none_of(kAirports, [&](HomeBuildingType port) {
            Shared<AirPortTask> task = GetAirPortTask(port, heroes->taskId);
            return task && task->IsGoing();
        });
    });
}

// ---- For the panels

void HometownDataManager::StartHomeTeach() {
    homeTeach = false;
    TownLessons::StartHomeTeach();
    MDebug::Log("开启航空港教程！");
    // Once a save exists, LoadGame no longer asks for the tutorial.
    SaveGame();
}

// counts must be at least as long as ids.
void HometownDataManager::Grant(const List<int>& ids, const List<int>& counts) {
    for (int i = 0; i < ids.Count(); i++)
        UIGameManager::AddAllData(ids[i], counts[i], OUTPUTTYPE::NotSent, 1, true);
}
