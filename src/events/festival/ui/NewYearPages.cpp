/*
 * Draws three New Year pages and handles their buttons: diamonds returned by login day, two kinds
 * of lucky bag, and the refund of diamonds spent in a period. The first two take their rules from
 * their base classes and send claims and purchases through Deals. The third keeps its own state in
 * Preferences: CheckDiamond adds up the spending while the period runs, and BtnOfGet pays out the
 * sum and sets a flag that stops a second payout.
 */
#include "events/festival/ui/NewYearPages.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "items/Counts.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/ui/ItemGrid.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

// ---- The return of a fifth

FIELDS(NewYearDiamondReturnManager, Component) {
    FIELD(SevenDayTxt);
    FIELD(ShowImg);
    FIELD(HideImg);
    FIELD(RewardTxt);
    FIELD(ReciveStatusTxt);
    FIELD(getButton);
    OPERATION(BtnOfGetReward);
}

void NewYearDiamondReturnManager::Draw() {
    const List<int> SevenDayDiamnondNum = ReadData();
    const int days = LoginDays();
    Log::Info("LoginDay:" + NumberText(days));
    for (int day = 0; day < kDays; day++) {
        SevenDayTxt[day]->SetText(NumberText(ReturnOf(SevenDayDiamnondNum[day])));
        // With 3 login days the indices 0 to 2 show ShowImg, and those from 3 on show HideImg.
        ShowImg[day]->SetOn(day < days);
        HideImg[day]->SetOn(day >= days);
    }
    RewardTxt->SetText(NumberText(TotalReturn()));
    // The claim opens only when days is greater than kDays, so on day kDays itself the text still
    // says that the time has not arrived. The button's look below uses the same test and has to
    // change with it.
    ReciveStatusTxt->SetText(days <= kDays ? "Time has not arrived"
                             : IsClaimed() ? kReceived
                                           : "Can receive rewards");
    IdleLook::Set(getButton, days <= kDays || IsClaimed());
}

void NewYearDiamondReturnManager::BtnOfGetReward() { Deals::Buy(Claim()); }

// ---- Lucky bags

FIELDS(NewYearLuckyBagManager, Component) {
    FIELD(CurrentTxt);
    FIELD(normaltxt);
    FIELD(SepcialTxt);
    FIELD(normalPreview);
    FIELD(specialPreview);
    OPERATION(BtnOfNormalOpen);
    OPERATION(BtnOfSpecialOpen);
    OPERATION(BtnGetExtralBless);
    OPERATION(BtnOfAddBless);
    OPERATION(BtnOfClearData);
}

static void ShowContents(Ref<Object> row, OpenType type) {
    const List<GoodsInfo> goods = LuckyBags::ContentsOf(type);
    // No cell is made here: goods beyond the row's children are not shown, and spare children are
    // switched off.
    for (int i = 0; i < row->ChildCount(); i++) {
        row->Child(i)->SetOn(goods.HasIndex(i));
        if (goods.HasIndex(i)) row->Child(i)->Get<ItemGrid>()->Show(goods[i]);
    }
}

void NewYearLuckyBagManager::Draw() {
    auto left = [](int opened) {
        return "Remaining purchase today" + NumberText(MaxOpenCount - opened) + "次";
    };
    const int BlessCoin = ItemsManager::GetItems(kLuck);
    CurrentTxt->SetText(NumberText(BlessCoin));
    normaltxt->SetText(left(Daily_Normal_Open));
    SepcialTxt->SetText(left(Daily_Special_Open));
    ShowContents(normalPreview, OpenType::Normal);
    // BtnOfSpecialOpen asks NextSpecial as well, so the preview and the purchase follow the same
    // choice.
    ShowContents(specialPreview, NextSpecial());
}

void NewYearLuckyBagManager::BtnOfNormalOpen() { Open(OpenType::Normal); }
void NewYearLuckyBagManager::BtnOfSpecialOpen() { Open(NextSpecial()); }

void NewYearLuckyBagManager::Open(OpenType type) {
    // A type without contents has nothing to sell, so the player gets a tip and Deals is not
    // called.
    if (ContentsOf(type).empty()) return UIGameManager::CreatTips("This bag can't be opened at present.");
    Deals::Buy(Bag(type));
}

void NewYearLuckyBagManager::BtnGetExtralBless() { Deals::Buy(LuckyBags::Points()); }

void NewYearLuckyBagManager::BtnOfAddBless() { Deals::GiveForTest({{kLuck, 100, 1}}); }

void NewYearLuckyBagManager::BtnOfClearData() {
    Daily_Normal_Open = Daily_Special_Open = 0;
    // This key is stored apart from the two counters, so setting them to zero would not clear it.
    MPlayerPrefs::DeleteKey(First_Open_Special);
}

// ---- The return of everything

FIELDS(NewYearActivity, Component) {
    FIELD(canGetDate);
    FIELD(totalConsumeDiamondText);
    FIELD(btnGetMask);
    FIELD(btnGet);
    OPERATION(BtnOfGet);
}

FIELDS(TimeLimitTaskItem, Component) {
    FIELD(cardObject);
    FIELD(yetComplete);
    FIELD(awardIcon);
    FIELD(taskSlider);
    FIELD(awardNum);
    FIELD(condition);
    FIELD(progressText);
    FIELD(getButton);
}

static int ReadConsumeDiamond() { return Preferences::GetInt(NewYearActivity::SAVE_CONSUME_DIAMOND); }
static void SaveConsumeDiamond(int consumeDiamondNum) {
    Preferences::SetInt(NewYearActivity::SAVE_CONSUME_DIAMOND, consumeDiamondNum);
}

// A negative stored value reads as 0, so the total, the tests and the payout start from zero at
// the lowest.
int NewYearActivity::ConsumeDiamond() { return std::max(0, ReadConsumeDiamond()); }
bool NewYearActivity::IsGet() { return Preferences::GetInt(SAVE_IS_GET) == 1; }
bool NewYearActivity::CanGetDiamond() {
    // Up to and including endTime this holds whatever was spent; after it, at least one recorded
    // diamond is needed.
    return TimeDataManager::NowTime() <= endTime || ConsumeDiamond() >= 1;
}

bool NewYearActivity::CanShowRedpoint() {
    return !IsGet() && TimeDataManager::NowTime() >= endTime && ConsumeDiamond() >= 1;
}

void NewYearActivity::CheckDiamond(int consumeNum) {
    const ClockTime now = TimeDataManager::NowTime();
    // The period includes beginTime and excludes endTime. If the two are equal, no moment passes
    // and nothing is recorded.
    if (now < beginTime || now >= endTime) return;
    SaveConsumeDiamond(CappedSum(ConsumeDiamond(), consumeNum));
    MDebug::LogError("记录钻石");
}

void NewYearActivity::Draw() {
    constexpr size_t kDigits = 5;
    canGetDate->SetText(NumberText(endTime.Month()) + "month" + NumberText(endTime.Day()) + " open");
    std::string total = NumberText(ConsumeDiamond());
    // Pads the total to five digits, so 42 becomes 00042. The subtraction is unsigned, and
    // std::min keeps it from wrapping when the total has six digits or more; such a total is shown
    // whole.
    totalConsumeDiamondText->SetText(std::string(kDigits - std::min(kDigits, total.size()), '0') + total);
    const bool open = TimeDataManager::NowTime() > endTime;
    canGetDate->Owner().SetOn(!open);
    btnGetMask->SetOn(!open || ConsumeDiamond() < 1);
    if (IsGet()) btnGet->SetOn(false);
}

void NewYearActivity::BtnOfGet() {
    if (IsGet()) return;
    MDebug::LogError("返回钻石");
    // The flag is stored before the diamonds are given, so a further call already stops at IsGet.
    Preferences::SetInt(SAVE_IS_GET, 1);
    Deals::Give({{AllItems::Diamond, ConsumeDiamond(), 1}}, OUTPUTTYPE::GameEvent);
}
