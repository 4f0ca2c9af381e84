// What the command tower, the spark furnace and the core cabin make.
#include "data/DataManager.h"
#include "hometown/HometownDataManager.h"
#include "items/AllItems.h"
#include "items/CoreEnergy.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

using enum HomeBuildingType;

/// False when the pool has nothing to give.
static bool FillSlot(TaskReward& reward, int slot, const Shared<BuildReward>& pool) {
    // One pick is the index into Prob, ItemId and Num alike. A missing pool ends as no pick, and
    // the slot keeps what it had.
    int pick = pool ? WeightedPicks::BlackFaceRandom(pool->Prob) : WeightedPicks::kNoPick;
    if (pick == WeightedPicks::kNoPick) return false;
    reward.itemId[slot] = pool->ItemId[pick];
    reward.itemNum[slot] = pool->Num[pick];
    return true;
}

/// -1 when all are filled.
static int FirstEmptySlot(const TaskReward& reward) {
    // The list may be longer than count, and slots beyond it do not matter: with a count of 6 and
    // the first 0 at index 7, the answer is -1.
    int slot = reward.itemId.IndexOf(0);
    return slot < reward.count ? slot : -1;
}

// Serves tower, furnace and cabin. It pays but leaves the slots as they are, so the caller has to
// empty or replace the record, or the next claim would pay again.
bool HometownDataManager::UsingRCUnitTask(const TaskReward& tr) {
    List<int> ids, counts;
    for (int i = 0; i < tr.itemId.Count(); i++) {
        if (tr.itemId[i] == 0) continue;
        ids.push_back(tr.itemId[i]);
        counts.push_back(tr.itemNum[i]);
    }
    if (ids.empty()) return false;
    Grant(ids, counts);
    UIGameManager::SetGetWindowUI(ids, counts, {});
    SaveGame();
    return true;
}

// ---- Fuel

void HometownDataManager::PreFuelCycle() {
    // The rate is kept per second: 720 an hour become 0.2. After a change of the tower's level
    // this has to run again, since FuelStep reads only the stored values.
    Building tower = GetHomeBuildingData(Tower);
    fuelForSecond = tower->ValueOf(HomeSlot::FuelPerHour) / 3600;
    fuelCount = tower->ValueOf(HomeSlot::FuelCap);
    FuelStep();
}

void HometownDataManager::FuelStep() {
    if (!IsClockKnown()) return;
    // A pool that has never run starts now, not in 1970.
    if (fuelPool.time == 0) fuelPool.time = GetTimeStamp();
    // A full pool leaves its stamp where it is; CollectFuel sets a new one, so time spent full
    // yields nothing. A stamp ahead of the clock makes the pool wait.
    if (fuelPool.value >= fuelCount || LiesAhead(fuelPool.time)) return;
    int64_t now = GetTimeStamp(), elapsed = now - fuelPool.time;
    // Stamps are whole seconds, so two steps about a second apart may differ by 0 or 1; both count
    // as one second. After 100 s away, a rate of 0.2 makes 20 at once.
    float made = elapsed < 2 ? fuelForSecond : fuelForSecond * static_cast<float>(elapsed);
    fuelPool = {std::min(fuelPool.value + made, fuelCount), now};
}

// Takes nothing below one whole unit. The pool restarts at 0, so no fraction is carried over.
bool HometownDataManager::CollectFuel() {
    int whole = ToInt(fuelPool.value);
    if (whole < 1) return false;
    // Emptied before SetTotalFuel, whose save then holds the empty pool together with the larger
    // stock. UnspentTime keeps a clock set back from refilling it for time already used.
    fuelPool = {0, UnspentTime()};
    SetTotalFuel(whole);
    return true;
}

bool HometownDataManager::UsingFuel(int num) {
    if (totalFuel < num) {
        UIGameManager::CreatTips("Insufficient aggregation energy Please get energy in the command center!");
        return false;
    }
    SetTotalFuel(-num);
    return true;
}

void HometownDataManager::SetTotalFuel(int num) {
    // Added as double, because the sum of two ints could overflow before ToInt sees it.
    totalFuel = ToInt(static_cast<double>(totalFuel) + num);
    SaveGame();
}

void AddCoreEnergy(int count) { HometownDataManager::Instance()->SetTotalFuel(count); }

// ---- Supply boxes

void HometownDataManager::StartCCTimer() {
    // OnHidden leaves this cycle registered, so it is removed before it is added; otherwise each
    // showing would add another call per frame.
    EndCCTimer();
    timer.Add(this, &HometownDataManager::SupplyCycle);
}

void HometownDataManager::SetBuildCCReward(Reward reward) {
    buildCCReward = reward;
    SaveGame();
}

// Also lights the icon as soon as the first slot holds something, while the result is true only
// when all are filled. Slots fill from the lowest up, so the first one speaks for any.
bool HometownDataManager::CheckCCRewardFilled() {
    if (buildCCReward->count > 0 && buildCCReward->itemId[0] != 0) SetIconState(Tower, true);
    return FirstEmptySlot(*buildCCReward) < 0;
}

// Runs on every frame and mostly returns early. It saves only when it has started an interval or
// completed one.
void HometownDataManager::SupplyCycle() {
    if (CheckCCRewardFilled()) return SetIconState(Tower, true);
    TaskReward& boxes = *buildCCReward;
    int64_t now = GetTimeStamp();
    // A start slightly ahead still counts as started and waits for the clock; one too far ahead is
    // begun anew.
    bool started = boxes.startTime != 0 && (boxes.startTime <= now || LiesAhead(boxes.startTime));
    if (!started || boxes.durationTime <= 0)
        boxes.durationTime = ToInt(GetHomeBuildingData(Tower)->ValueOf(HomeSlot::SupplyMinutes)) * 60;
    if (boxes.durationTime <= 0) return;
    if (started) {
        // Started at 1000 with 600 s each, the clock at 2900 gives 1900 / 600 = 3 intervals. A
        // start still ahead gives less than 1.
        int64_t intervals = (now - boxes.startTime) / boxes.durationTime;
        if (intervals < 1) return;
        FillSupplyBoxes(intervals);
    } else {
        boxes.startTime = UnspentTime();
    }
    SaveGame();
}

void HometownDataManager::FillSupplyBoxes(int64_t intervals) {
    TaskReward& boxes = *buildCCReward;
    Building tower = GetHomeBuildingData(Tower);
    Shared<BuildReward> pool = GetCCandSFBuildingReward(tower->id, tower->level);
    bool made = false;
    // Each interval is one try, but never more tries than slots, so a long absence does not mean a
    // long loop.
    for (int64_t tries = std::min<int64_t>(intervals, boxes.count); tries > 0; tries--)
        if (int slot = FirstEmptySlot(boxes); slot >= 0) made |= FillSlot(boxes, slot, pool);
    if (made) SetIconState(Tower, true);
    // Moves on by whole intervals and keeps the rest: 1000 + 3 * 600 = 2800 leaves 100 s of 2900
    // for the next box. It needs durationTime, which is cleared only below.
    boxes.startTime = FirstEmptySlot(boxes) < 0 ? 0 : boxes.startTime + intervals * boxes.durationTime;
    // A full row has no start any more, so the time is kept under a key of its own, from which
    // RecoveryData restores latestStamp.
    if (boxes.startTime == 0) MPlayerPrefs::SetString(kLastBoxKey, std::to_string(UnspentTime()));
    boxes.durationTime = 0;  // the next interval is that of the tower's level by then
}

void HometownDataManager::ClearCCReward() {
    if (UsingRCUnitTask(*buildCCReward)) {
        // With the last slot filled the row was full and no interval was running, so a new record
        // loses nothing. Otherwise the record stays, as an interval is under way in it.
        if (buildCCReward->itemId[buildCCReward->count - 1] != 0)
            SetBuildCCReward(MakeShared<TaskReward>());
        else
            buildCCReward->EmptySlots();
    }
    SetIconState(Tower, false);
    SaveGame();
}

// ---- The spark furnace

void HometownDataManager::SetBuildSFReward(Reward reward) {
    buildSFReward = reward;
    SaveGame();
}

// The test is needed because PreSFTimer begins a job wherever it finds no start, which here would
// be one that nobody paid for.
void HometownDataManager::StartSFRefresh() {
    if (buildSFReward->startTime != 0 && buildSFReward->durationTime != 0) StartSFTimer();
}

// Refuses before it takes anything. At level 3 a job costs 3 * 20 + 200 = 260.
bool HometownDataManager::BuyFurnaceJob() {
    if (buildSFReward->startTime != 0 || buildSFReward->isFull) return false;
    if (!UsingFuel(GetSFUseFuel(GetHomeBuildingData(Furnace)->level))) return false;
    StartSFTimer();
    return true;
}

// PreSFTimer goes first: FurnaceCycle needs its reward values, and would end itself on a job
// without a start.
void HometownDataManager::StartSFTimer() {
    PreSFTimer();
    EndSFTimer();
    delayTimer.Add(this, &HometownDataManager::FurnaceCycle);
}

// For a job already under way, only the reward values are read again, at the furnace's present
// level; its start and duration stay as stored.
void HometownDataManager::PreSFTimer() {
    Building furnace = GetHomeBuildingData(Furnace);
    sfReward = GetCCandSFBuildingReward(furnace->id, furnace->level);
    float durationTime = furnace->ValueOf(HomeSlot::JobMinutes) * 60;
    diamonCount = furnace->ValueOf(HomeSlot::Diamonds);
    critProb = furnace->ValueOf(HomeSlot::CritChance);
    critMult = furnace->ValueOf(HomeSlot::CritMultiple);
    TaskReward& job = *buildSFReward;
    if (job.startTime == 0) {
        job.startTime = GetTimeStamp();
        job.durationTime = ToInt(durationTime);
        SaveGame();
    }
    auto sfPassTime = static_cast<float>(HavePassTime(job.startTime));
    MDebug::Log("火花炉开始工作时间：", DateTime(1970, 1, 1).AddSeconds(static_cast<double>(job.startTime)),
                "持续时间：", durationTime, "剩余时间：", durationTime - sfPassTime);
}

void HometownDataManager::FurnaceCycle() {
    TaskReward& job = *buildSFReward;
    if (job.startTime == 0) {
        MDebug::Log("火花炉：无效的任务");
        return EndSFTimer();
    }
    // A finished job that is resumed only lights the icon; its rewards are not rolled a second
    // time.
    if (job.isFull) {
        MDebug::Log("火花炉：工作完成");
        SetIconState(Furnace, true);
        return EndSFTimer();
    }
    if (SecondsLeft(job) > 0) return;
    job.extra = IsLucky(critProb);
    job.itemId[0] = IdOf(AllItems::Diamond);
    // With 50 diamonds and a multiple of 2, a critical job gives 100, any other 50.
    job.itemNum[0] = ToInt(job.extra ? critMult * diamonCount : diamonCount);
    // Slot 0 belongs to the diamonds, the others draw from the pool. A slot that draws nothing
    // stays 0 and is skipped when paying.
    for (int slot = 1; slot < job.count; slot++)
        if (job.itemId[slot] == 0) FillSlot(job, slot, sfReward);
    job.isFull = true;
    SetIconState(Furnace, true);
    EndSFTimer();
    SaveGame();
    MDebug::Log("火花炉停止工作");
}

/// A claim always ends the job, also one without bonus items: left with its start, it would pay out again.
void HometownDataManager::ClearSFReward() {
    if (UsingRCUnitTask(*buildSFReward)) SetBuildSFReward(MakeShared<TaskReward>());
    SetIconState(Furnace, false);
    SaveGame();
}

// ---- Core boxes

void HometownDataManager::StartRCTimer() {
    EndRCTimer();
    timer.Add(this, &HometownDataManager::CoreBoxCycle);
}

void HometownDataManager::SetBuildRCRewards(Rows<TaskReward> list) {
    buildRCRewards = std::move(list);
    // Tops up a short list, as CreateRCItem and OpenBoxRecord index it by id - 1.
    FillDefaults();
    SaveGame();
}

HometownDataManager::Reward HometownDataManager::GetBuildRCRewardForId(int rcId) const {
    return DataManager::FindRow(buildRCRewards, &TaskReward::id, rcId);
}

// Needs an id from 1 to kCoreBoxes. Blank records do not carry their box's id, so the first use
// puts a new one in the blank's place.
HometownDataManager::Reward HometownDataManager::OpenBoxRecord(int id) {
    if (Reward box = GetBuildRCRewardForId(id)) return box;
    Reward box = buildRCRewards[id - 1] = MakeShared<TaskReward>();
    box->SetId(id);
    return box;
}

// The box's minutes less the cabin's share: 60 minutes with a cut of 0.25 take 2700 s.
int HometownDataManager::ReduceTime(const BuildCore& box) {
    return TransferTimeToSeconds(box.Time, GetHomeBuildingData(Cabin)->ValueOf(HomeSlot::BoxTimeCut));
}

bool HometownDataManager::StartRC(int id) {
    Shared<BuildCore> box = GetRCBuildingReward(id);
    Reward running = GetBuildRCRewardForId(id);
    // Boxes unlock in the order of their ids: a value of 3 opens 1, 2 and 3.
    const bool open = id <= ToInt(GetHomeBuildingData(Cabin)->ValueOf(HomeSlot::OpenBoxes));
    // UsingFuel comes last because it takes the energy, and after the null test because it reads
    // the box. A full box keeps its start until it is claimed, so it is refused too.
    if (!box || !open || (running && running->startTime != 0) || !UsingFuel(box->Power)) return false;
    SetBuildRCReward(id, ReduceTime(*box));
    return true;
}

void HometownDataManager::SetBuildRCReward(int rcid, int durationTime) {
    Reward box = OpenBoxRecord(rcid);
    box->startTime = GetTimeStamp();
    box->durationTime = durationTime;
    SaveGame();
}

void HometownDataManager::CoreBoxCycle() {
    // A full box passes this test on every frame until it is claimed. CreateRCItem then only
    // lights the icon, which brings it back after ClearRCReward has switched it off for another
    // box.
    for (auto& box : buildRCRewards)
        if (box->startTime != 0 && box->durationTime != 0 && SecondsLeft(*box) < 1) CreateRCItem(box->id);
}

void HometownDataManager::CreateRCItem(int id) {
    constexpr int kSurePicks = 3, kLuckyPicks = 2;
    constexpr float kLuck = 0.5f;
    TaskReward& box = *buildRCRewards[id - 1];
    if (box.itemId[0] != 0) return SetIconState(Cabin, true);
    Shared<BuildCore> row = GetRCBuildingReward(id);
    List<int> picks = row ? RandomWithSameProbablity(1, kSurePicks, row->Prob) : List<int>();
    // Without a pick the box stays empty, and the next frame tries again.
    if (picks.empty()) return;
    // Up to two more picks are added to the three sure ones, which are passed along to be left
    // out, so a box holds five kinds at most.
    for (int pick : RandomWithProbablityExceptSome(kLuck, kLuckyPicks, row->Prob, picks))
        picks.push_back(pick);
    // The lists take the length of the picks, whatever count says; UsingRCUnitTask goes by the
    // list's own length.
    box.itemId = GetItemWithArraySub(row->ItemId, picks);
    box.itemNum = GetItemWithArraySub(row->ItemNum, picks);
    SetIconState(Cabin, true);
    SaveGame();
}

// Does not ask whether the box is full: one still running would be reset without pay. TakeGift
// passes only filled ones.
void HometownDataManager::ClearRCReward(int id) {
    Reward box = GetBuildRCRewardForId(id);
    if (!box) {
        MDebug::Log("错误！不存在任务数据！");
        box = OpenBoxRecord(id);
        CreateRCItem(id);
    }
    UsingRCUnitTask(*box);
    box->Reset();
    SetIconState(Cabin, false);
    SaveGame();
}
