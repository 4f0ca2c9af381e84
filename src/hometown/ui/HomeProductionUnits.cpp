/*
 * Fills the views inside the tower, the furnace and the cabin, and passes their buttons on to the
 * model. Draw fetches the building's record and sets everything; OnFrame then renews only what
 * moves with time, such as clocks and bars, and reads the tasks from the model anew. The frame
 * updates of the tower and the furnace use the record that Draw stored, so Draw has to come first.
 * The cabin gets its rows and cells once, on creation, and from then on matches them by place.
 */
#include "hometown/ui/HomeProductionUnits.h"

#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/TextFormatUtil.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/MButton.h"

FIELDS(HomeUnit, Component) { OPERATION(BtnOfExitUpper); }
FIELDS(HomeCCUnit, HomeUnit) {
    FIELD(sipmlePool);
    FIELD(rewardPool);
    FIELD(nameText);
    FIELD(lvText);
    FIELD(fuelText);
    FIELD(totalFuelText);
    FIELD(timeText);
    FIELD(fuel);
    FIELD(btnReward);
    FIELD(btnCollect);
    FIELD(effect);
    OPERATION(BtnOfGetReward);
    OPERATION(BtnOfCollectFuel);
    OPERATION(BtnOfTestForTimeReduce);
    OPERATION(BtnOfTestForAddPower);
}
FIELDS(HomeSFUnit, HomeUnit) {
    FIELD(sipmlePool);
    FIELD(rewardPool);
    FIELD(slider);
    FIELD(powerText);
    FIELD(timeText);
    FIELD(btnReward);
    FIELD(btnStart);
    OPERATION(BtnOfGetReward);
    OPERATION(BtnOfStartPower);
    OPERATION(BtnOfSpeedUpWorking);
}
FIELDS(BoxUnit, Component) {
    FIELD(boxName);
    FIELD(payEnergy);
    FIELD(needTime);
    FIELD(dyTime);
    FIELD(level);
    FIELD(boxImg);
    FIELD(norParent);
    FIELD(locked);
    FIELD(slider);
    FIELD(startBtn);
    FIELD(endBtn);
    OPERATION(BtnOfStart);
    OPERATION(BtnOfEnd);
    OPERATION(BtnOfCover);
}
FIELDS(HomeRCUnit, HomeUnit) {
    FIELD(simplePool);
    FIELD(boxUnit);
    FIELD(boxParent);
    FIELD(light);
    FIELD(totalPowerText);
}

namespace {

using HDManager = HometownDataManager;
constexpr int kTestHour = 3600, kTestFuel = 400;
// Taken by place, not by id, so the order must be that of the core rows, and there can't be more
// rows than names.
const List<std::string> boxNames{"Ordinary Core Box",  "Rare Core Box",        "Sturdy Core Box",
                                 "Precision Core Box", "High Energy Core Box", "Super Core Box"};

}  // namespace

// ---- The command tower

void HomeCCUnit::OnFrame() {
    RefreshFuel();
    RefreshTime();
}

void HomeCCUnit::Draw() {
    curBuilding = Hometown().GetHomeBuildingData(HomeBuildingType::Tower);
    nameText->SetText(curBuilding->curName);
    lvText->SetText(HomeTexts::Grade(*curBuilding));
    ReFreshReward();
    RefreshProp();
    RefreshFuel();
    RefreshTime();
}

void HomeCCUnit::ReFreshReward() {
    const TaskReward& boxes = *Hometown().GetBuildCCReward();
    rewardPool->Show(boxes);
    // An item id of 0 stands for an empty place: 0, 0, 5 enables the button, 0, 0, 0 does not.
    btnReward->SetEnable(std::ranges::any_of(boxes.itemId, [](int item) { return item != 0; }));
}

void HomeCCUnit::RefreshFuel() {
    float pool = Hometown().FuelPool().value, capacity = curBuilding->ValueOf(HomeSlot::FuelCap);
    fuelText->SetText(TextFormatUtil::SetTextsWithColor({NumberText(ToInt(pool)), "/", NumberText(capacity)},
                                                        Color::Yellow, 0));
    // 150 of 600 fills a quarter. A capacity of 0 shows an empty image instead of dividing by
    // zero.
    fuel->fillAmount = capacity > 0 ? pool / capacity : 0;
    // Less than one unit of fuel can't be collected.
    btnCollect->SetEnable(pool >= 1);
    totalFuelText->SetText(NumberText(Hometown().TotalFuel()));
}

/// For a frame between two intervals the record has no duration.
void HomeCCUnit::RefreshTime() {
    const TaskReward& boxes = *Hometown().GetBuildCCReward();
    bool running = !Hometown().CheckCCRewardFilled() && boxes.durationTime != 0;
    // When nothing is running, the clock stands at the length of a whole interval: 90 minutes are
    // shown as 5400 seconds.
    timeText->SetText(HomeTexts::Clock(running ? HDManager::SecondsLeft(boxes)
                                               : ToInt(curBuilding->ValueOf(HomeSlot::SupplyMinutes)) * 60));
}

void HomeCCUnit::BtnOfCollectFuel() {
    // The fuel is collected first, whatever the effect does. The effect's own visibility tells
    // whether its routine is running: a second collection within the two seconds starts no other,
    // whose effect the first routine would cut short.
    if (Hometown().CollectFuel() && !effect->IsOnSelf()) StartRoutine(ShowEffect());
}

Routine HomeCCUnit::ShowEffect() {
    effect->SetOn(true);
    co_await Seconds(2);
    effect->SetOn(false);
}

void HomeCCUnit::BtnOfTestForTimeReduce() {
    // A reference into the model's record, so the subtraction below changes the running interval
    // itself. With 1000 seconds gone, one press makes it 4600. A start of 0 means that there is no
    // interval to shorten.
    int64_t& start = Hometown().GetBuildCCReward()->startTime;
    if (!UIGameManager::AllowTestButton || start == 0) return;
    if (start > HDManager::GetTimeStamp()) return MDebug::Log("还未到达的时间！你是怎么做到的？");
    start -= kTestHour;
}

void HomeCCUnit::BtnOfTestForAddPower() {
    if (UIGameManager::AllowTestButton) Hometown().SetTotalFuel(kTestFuel);
}

// ---- The spark furnace

void HomeSFUnit::Draw() {
    hb = Hometown().GetCurHomeBuildingData();
    ReFreshReward();
    RefreshProp();
    RefreshTime();
}

void HomeSFUnit::ReFreshReward() {
    Shared<TaskReward> dataReward = Hometown().GetBuildSFReward();
    rewardPool->Show(*dataReward);
    // The reward can be taken only when the job is finished; until then the list is just a view of
    // it.
    btnReward->SetEnable(dataReward->isFull);
}

void HomeSFUnit::RefreshPower() {
    Shared<TaskReward> job = Hometown().GetBuildSFReward();
    const int stock = Hometown().TotalFuel(), price = HDManager::GetSFUseFuel(hb->level);
    powerText->SetText(TextFormatUtil::SetLikeGoldText(stock, price));
    // Too little fuel changes only the look. The button still takes a tap, and BuyFurnaceJob
    // decides.
    IdleLook::SetKind(&btnStart->Owner(), stock >= price ? "good" : "plain");
    // One job at a time: neither a running one nor a finished one still to be claimed may be
    // there.
    btnStart->SetEnable(!job->isFull && job->startTime == 0);
}

void HomeSFUnit::RefreshTime() {
    constexpr float kLeastShown = 0.02f;
    RefreshPower();
    const TaskReward& job = *Hometown().GetBuildSFReward();
    int left = HDManager::SecondsLeft(job);
    // A negative rest is treated as no job: the bar is empty and the clock shows a whole job's
    // length. A job that has just begun shows at least 0.02, so that it can be told from none.
    slider->SetValue(left >= 0 ? std::max(ShareDone(job), kLeastShown) : 0);
    timeText->SetText(HomeTexts::Clock(left >= 0 ? left : ToInt(hb->ValueOf(HomeSlot::JobMinutes)) * 60));
}

void HomeSFUnit::BtnOfStartPower() {
    if (Hometown().BuyFurnaceJob()) UIGameManager::CreatTips("System Normal n Conversion Job Start");
}

void HomeSFUnit::BtnOfSpeedUpWorking() {
    Shared<TaskReward> job = Hometown().GetBuildSFReward();
    if (!UIGameManager::AllowTestButton || job->startTime == 0 || job->isFull) return;
    job->startTime -= kTestHour;
    // Called after the shift, so that it works with the new start time.
    Hometown().PreSFTimer();
}

// ---- The core cabin

void BoxUnit::BtnOfCover() {
    // An id without a row opens no window.
    if (auto row = HDManager::GetRCBuildingReward(id)) HDManager::OpenRewardWindow(row->ItemId);
}

void HomeRCUnit::OnCreated() {
    boxs = HDManager::GetBuildCores();
    // One cell for each row, in the same order. The methods below use one place for both lists.
    HDManager::AutoCreateItems(boxs.Count(), boxUnit, boxPool, boxParent);
}

void HomeRCUnit::Draw() {
    curHomeBuilding = Hometown().GetHomeBuildingData(HomeBuildingType::Cabin);
    int open = ToInt(curHomeBuilding->ValueOf(HomeSlot::OpenBoxes));
    // The open boxes are the first ones: with a value of 2, places 0 and 1 are open and the others
    // locked.
    for (int place = 0; place < boxs.Count(); place++) ShowBox(place, place < open);
    RefreshProp();
    ReFreshTime();
    ReFreshPower();
}

void HomeRCUnit::ShowBox(int place, bool open) {
    const BuildCore& row = *boxs[place];
    BoxUnit& cell = *boxPool[place];
    // A box is locked, idle or running, never two of these at once. A locked place does not count
    // as running, even if its record has a start time.
    bool runs = open && Hometown().GetBuildRCRewards()[place]->startTime != 0, idle = open && !runs;
    // The cell's buttons pass this id to the model, so it has to be that of the row shown.
    cell.id = row.Id;
    cell.boxName->SetText(boxNames[place]);
    cell.boxImg->sprite = UIGameManager::GetSprite(row.PicName);
    cell.needTime->SetText(HomeTexts::Clock(Hometown().ReduceTime(row)));
    cell.payEnergy->SetText(NumberText(row.Power));
    cell.level->SetText(NumberText(row.Lv));
    cell.locked->SetOn(!open);
    cell.startBtn->Owner().SetOn(idle);
    cell.norParent->SetOn(idle);
    cell.endBtn->Owner().SetOn(runs);
    cell.slider->Owner().SetOn(runs);
    light[place]->SetAlpha(runs ? 1 : 0.5f);
}

void HomeRCUnit::ReFreshTime() {
    constexpr float kLeastShown = 0.04f;
    const Rows<TaskReward>& rcs = Hometown().GetBuildRCRewards();
    for (int place = 0; place < boxs.Count(); place++) {
        const TaskReward& box = *rcs[place];
        // An idle box has no time to show, and ShareDone is not asked about a task that hasn't
        // started.
        if (box.startTime == 0) continue;
        int left = HDManager::SecondsLeft(box);
        BoxUnit& cell = *boxPool[place];
        // At zero or below the box is done: it can be emptied, and its clock stays at zero instead
        // of turning negative.
        cell.endBtn->SetEnable(left <= 0);
        cell.dyTime->SetText(left > 0 ? HomeTexts::Clock(left) : "00:00:00");
        // Kept between 0.04 and 1: a share of 0.01 shows as 0.04, and one of 1.3 as a full bar.
        cell.slider->SetValue(std::clamp(ShareDone(box), kLeastShown, 1.f));
    }
}

// Runs from Draw only, not on each frame, so a change of the stock shows at the next Draw. A stock
// equal to the price is enough.
void HomeRCUnit::ReFreshPower() {
    const int stock = Hometown().TotalFuel();
    totalPowerText->SetText(NumberText(stock));
    for (int place = 0; place < boxs.Count(); place++) {
        const bool isEnough = stock >= boxs[place]->Power;
        Cost::Tint(boxPool[place]->payEnergy, isEnough, Color::White);
        IdleLook::SetKind(&boxPool[place]->startBtn->Owner(), isEnough ? "good" : "plain");
    }
}
