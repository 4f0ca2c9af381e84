/*
 * Runs two daily gifts: tiers that open with time played, and two shares that open by the clock.
 * What is on offer is worked out afresh from WelfareRecord and the time, and Draw shows it. When
 * time alone changes the offer, the per-frame or per-second check calls Preferences::CountChange.
 * A claim is checked again on the press, then written to the record, and only then are the goods
 * given.
 */
#include "events/welfare/ui/DailyGifts.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "events/EventTime.h"
#include "events/ui/PrizeCell.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/ClockText.h"
#include "shell/base/MyExtendScript.h"

// ---- Time played

FIELDS(NewOnlineAwardManager, Component) {
    FIELD(GoodsID);
    FIELD(GoodsNum);
    FIELD(AllAward);
    FIELD(BtnGet);
    FIELD(AlreadyGet);
    FIELD(Over);
    FIELD(CountDTime);
    FIELD(OverTip);
    OPERATION(BtnOfGetAward);
}

static constexpr int kLastTier = WelfareRecord::kLastOnlineTier;

// Ranges from 0 to 5; 5 means that all tiers are claimed and is no valid index.
static int NextTier() { return WelfareRecord::GetOnlineGotId() + 1; }

/// Until the next tier opens; negative once it has.
static float SecondsLeft() {
    float TotalTime = TimeDataManager::Instance()->TodayTotalGameTime - WelfareRecord::GetOnlineTotalTime();
    // If tier 0 was claimed at 700 seconds, tier 1 needs 20 * 60 = 1200 more: at 1900 this gives
    // 0, at 1901 it gives -1 and the tier is open. The next tier must exist, as GoodsTime is
    // indexed unchecked.
    return static_cast<float>(NewOnlineAwardManager::GoodsTime[NextTier()] * 60) - TotalTime;
}

// The tier is tested first, which keeps SecondsLeft from reading past the last tier.
bool NewOnlineAwardManager::CanShowRedpoint() { return NextTier() <= kLastTier && SecondsLeft() < 0; }

std::string NewOnlineAwardManager::CountDown(int time) {
    return TwoDigits(time % 3600 / 60) + ":" + TwoDigits(time % 60);
}

void NewOnlineAwardManager::OnCreated() {
    for (int tier = 0; tier <= kLastTier; tier++)
        AllAward[tier]->GetBelow<PrizeCell>(true)->Show(GoodsID[tier], GoodsNum[tier]);
}

void NewOnlineAwardManager::_OnEnable() {
    leaving_ = -1;
    SendPageJumpManager::Instance()->SendPageJump("在线有礼");
}

void NewOnlineAwardManager::Draw() {
    const int next = NextTier();
    waiting_ = next <= kLastTier && !CanShowRedpoint();
    OverTip->SetOn(next > kLastTier);
    for (int tier = 0; tier <= kLastTier; tier++) {
        const bool claimed = tier < next;
        // A claimed row is hidden, except while it slides out, so that a Draw in the middle does
        // not cut the movement short.
        AllAward[tier]->SetOn(!claimed || tier == leaving_);
        for (auto& mark : {Over[tier], AlreadyGet[tier]}) mark->SetOn(claimed);
        BtnGet[tier]->SetOn(tier == next && !waiting_);
        CountDTime[tier]->SetText(tier > next ? "Not started yet" : "");
    }
    // The loop has blanked the next tier's label, so the countdown is written at once.
    OnFrame();
}

void NewOnlineAwardManager::OnFrame() {
    if (!waiting_) return;
    // waiting_ stays set until Draw works it out again, so this repeats on each frame until then.
    if (CanShowRedpoint())
        Preferences::CountChange();
    else
        CountDTime[NextTier()]->SetText(CountDown(ToInt(SecondsLeft())));
}

void NewOnlineAwardManager::BtnOfGetAward(int ID) {
    // Once all is claimed, NextTier is 5 and an ID of 5 would pass the first test; CanShowRedpoint
    // then refuses it before the lists are indexed.
    if (ID != NextTier() || !CanShowRedpoint()) return;
    const bool isVIP = VipTowerSys::VipLevel() > 0;
    const int count = GoodsNum[ID] * (isVIP ? 2 : 1);
    // Today's total at this moment becomes the zero point for the next tier's wait.
    WelfareRecord::SetOnlineData(ID, TimeDataManager::Instance()->TodayTotalGameTime);
    SlideOut(ID);
    Deals::Give({{GoodsID[ID], count, 1}}, OUTPUTTYPE::GameEvent);
}

void NewOnlineAwardManager::SlideOut(int tier) {
    constexpr float kOutside = 1070, kSeconds = 0.4f;
    leaving_ = tier;
    Ref<Object> row = AllAward[tier];
    Ref<Layout> column = row->Parent()->Get<Layout>();
    // The layout is off while the row moves, as it would otherwise place the row itself. It comes
    // back on after the row is hidden, and the remaining rows can then close up.
    column->SetEnabled(false);
    Tween::MoveLocalX(row, kOutside, kSeconds).OnDone([this, row, column] {
        leaving_ = -1;
        row->SetOn(false);
        column->SetEnabled(true);
    });
}

// ---- Noon and evening

FIELDS(DayWelfareManager, Component) {
    FIELD(noonGoods);
    FIELD(nightGoods);
    FIELD(noonButtonBG);
    FIELD(nightButtonBG);
    FIELD(noonButtonTip);
    FIELD(nightButtonTip);
    FIELD(buttonBGReal);
    FIELD(buttonBGVirtual);
    FIELD(notBegin);
    FIELD(canGet);
    FIELD(yetGet);
    FIELD(yetEnd);
    FIELD(noonRedDot);
    FIELD(nightRedDot);
    OPERATION(BtnOfGetWelfare);
}

namespace {

struct Share {
    const char *start, *end;
    AllItems item;
    int count;
};
/// At noon, in the evening.
constexpr Share welfareArray[]{{"11:00:00", "14:00:00", AllItems::SeniorChip, 5},
                               {"17:00:00", "20:00:00", AllItems::Diamond, 50}};

const Share& ShareOf(bool noon) { return welfareArray[noon ? 0 : 1]; }
bool IsClaimed(bool noon) {
    return (noon ? WelfareRecord::GetNoonState() : WelfareRecord::GetNightState()) == 1;
}
bool IsClaimable(bool noon) {
    return DayWelfareManager::IsRightTime(noon) == TIME_STATE::Can_Receive && !IsClaimed(noon);
}

}  // namespace

DateTime DayWelfareManager::SetTargetTime(const std::string& timeString) {
    TimeSpan sinceMidnight;
    ParseTimeSpan(timeString, sinceMidnight);
    // Takes its date from the same shown clock that IsRightTime compares with, so both sides agree
    // on the day.
    return TimeDataManager::NowTime().shown.Date() + sinceMidnight;
}

TIME_STATE DayWelfareManager::IsRightTime(bool noon) {
    DateTime now = TimeDataManager::NowTime().shown;
    // Both ends count as open: 11:00:00 and 14:00:00 can be claimed at noon, while 14:00:01 is
    // over.
    if (now < SetTargetTime(ShareOf(noon).start)) return TIME_STATE::Not_Yet_Started;
    return now > SetTargetTime(ShareOf(noon).end) ? TIME_STATE::Activity_Ends : TIME_STATE::Can_Receive;
}

bool DayWelfareManager::CanShowRedpoint() {
    // A share that is open and unclaimed is not enough; isServerTime must be set as well.
    return TimeDataManager::isServerTime && (IsClaimable(true) || IsClaimable(false));
}

void DayWelfareManager::_OnEnable() {
    noonGoods->Show(ShareOf(true).item, ShareOf(true).count);
    nightGoods->Show(ShareOf(false).item, ShareOf(false).count);
    SendPageJumpManager::Instance()->SendPageJump("每日福利");
    // A share's hours may begin or end while the player waits here.
    CallLater("Hours", 1, 1, [this, known = Array{IsRightTime(true), IsRightTime(false)}]() mutable {
        const Array now{IsRightTime(true), IsRightTime(false)};
        // known lives in the callback from one tick to the next. The exchange stores the new
        // states and returns the old, so each change is reported once.
        if (std::exchange(known, now) != now) Preferences::CountChange();
    });
}

void DayWelfareManager::Draw() {
    ShowShare(true, noonButtonBG, noonButtonTip);
    ShowShare(false, nightButtonBG, nightButtonTip);
    noonRedDot->SetOn(IsClaimable(true));
    nightRedDot->SetOn(IsClaimable(false));
}

void DayWelfareManager::ShowShare(bool noon, Ref<Image> background, Ref<Image> tip) {
    // Ordered as TIME_STATE, whose values run from -1 to 1; adding 1 gives the index, so
    // Activity_Ends is 2, yetEnd. A claimed share shows yetGet whatever the hour.
    const Array byTime{notBegin, canGet, yetEnd};
    background->sprite = IsClaimable(noon) ? buttonBGReal : buttonBGVirtual;
    MyExtendScript::SetSprite(tip,
                              IsClaimed(noon) ? yetGet : byTime[static_cast<int>(IsRightTime(noon)) + 1]);
}

void DayWelfareManager::BtnOfGetWelfare(bool noon) {
    // Asked before the hours, so that someone who claimed at noon and presses again at 15:00 is
    // told of the claim, not that the time is over.
    if (IsClaimed(noon)) return UIGameManager::CreatTips("Received today");
    if (TIME_STATE state = IsRightTime(noon); state != TIME_STATE::Can_Receive)
        return UIGameManager::CreatTips(state == TIME_STATE::Not_Yet_Started ? "Not Yet Started"
                                                                             : "Activity Ends");
    WelfareRecord::SetDayWelfareData(noon);
    Deals::Give({{ShareOf(noon).item, ShareOf(noon).count, 1}}, OUTPUTTYPE::GameEvent);
}
