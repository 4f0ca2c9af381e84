/*
 * Shows the two sign-ins as pages, the pop-up that switches between them, and a separate seven-day
 * window. The pages keep no claims of their own: Draw reads the record each time, and the month's
 * buttons end in Claim, which checks again and buys the deal from Award. The separate window works
 * on the older keys in Preferences instead, and its Draw sets the fields that its button relies
 * on.
 */
#include "events/welfare/ui/SignIn.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/rows/LoginItem.h"
#include "events/ui/PrizeCell.h"
#include "events/welfare/ui/VIP2TipWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(SignInInfo, Component) {
    FIELD(GoodsImage);
    FIELD(Got);
    FIELD(dayContext);
}

FIELDS(SignInSevenDay, Component) {
    FIELD(DayInfo);
    FIELD(GetButtonMask);
    FIELD(normalSelectEffect);
    FIELD(day7SelectEffect);
    FIELD(redDot);
    FIELD(btnGetTxt);
    OPERATION(BtnGet);
}

FIELDS(SignInItem, Component) {
    FIELD(self);
    FIELD(yetGot);
    FIELD(title);
    FIELD(goods);
    FIELD(also);
}

FIELDS(SignInTwentyOneDay, Component) {
    FIELD(dayItemParent);
    FIELD(dayItem);
    FIELD(day7);
    FIELD(day14);
    FIELD(day21);
    FIELD(btnGetMask);
    FIELD(btnDoubleGetMask);
    FIELD(btnText);
    FIELD(btnDoubleText);
    FIELD(normalEffect);
    FIELD(signMax);
    FIELD(redDot);
    FIELD(specialEffect);
    FIELD(closeOnGotEffect);
    OPERATION(BtnOfGetAward);
    OPERATION(GetDouble);
}

FIELDS(SignInAwardManager, BasePanel<SignInAwardManager, TabHost>) {
    FIELD(titleLeft);
    FIELD(titleMid);
    FIELD(redPointTwenty);
    FIELD(redPointSeven);
    OPERATION(BtnOfSwapPanel);
}

FIELDS(SignInSevenDayManager, BasePanel<SignInSevenDayManager>) {
    FIELD(DayInfo);
    FIELD(GetButton);
    OPERATION(BtnGet);
}

namespace {

constexpr const char *kCheckIn = "Check in", *kCheckedIn = "Check in today";
constexpr int kWeek = 7, kLastDay = WelfareRecord::kLastSignDay;
constexpr int kVipTipPercent = 30;

}  // namespace

// ---- Seven days

void SignInSevenDay::ShowRewards(const List<Ref<SignInInfo>>& days) {
    // RewardOf does not check its index, so the list may hold at most seven cells.
    for (int i = 0; i < days.Count(); i++) days[i]->GoodsImage->Show(RewardOf(i).Type, RewardOf(i).Num);
}

void SignInSevenDay::OnCreated() { ShowRewards(DayInfo); }

void SignInSevenDay::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump("每日签到"); }

void SignInSevenDay::Draw() {
    const int next = WelfareRecord::GetSevenDayNum() + 1;
    const bool open = CheckCanGetAward();
    GetButtonMask->SetOn(!open);
    btnGetTxt->SetText(open ? kCheckIn : kCheckedIn);
    // The last day has an effect of its own, so at most one of the two is on.
    normalSelectEffect->SetOn(open && next != kLastDay);
    day7SelectEffect->SetOn(open && next == kLastDay);
    // After the seventh claim next is 7, past the cells; open is false by then, which keeps the
    // index valid.
    if (open) normalSelectEffect->SetParent(DayInfo[next]->Got->Parent().Get(), false);
    for (int day = 0; day < DayInfo.Count(); day++) DayInfo[day]->Got->SetOn(day < next);
    redDot->SetOn(open);
}

// ---- The month

void SignInTwentyOneDay::OnCreated() {
    const Array weekEnds{day7, day14, day21};
    for (int day = 1; day <= MaxDay; day++) {
        // Days 7, 14 and 21 have cells of their own, at indexes 0, 1 and 2 of weekEnds; the others
        // are copied from the template. Pushing in order of days keeps the cell of day n at index
        // n - 1.
        if (day % kWeek == 0) {
            signItemList.push_back(weekEnds[day / kWeek - 1]);
            continue;
        }
        Ref<Object> cell = dayItem->Owner().Copy(dayItemParent.Get());
        cell->SetName("Day" + NumberText(day));
        cell->SetOn(true);
        signItemList.push_back(cell->Get<SignInItem>());
    }
    FillCells();
}

void SignInTwentyOneDay::_OnEnable() {
    // The stored month changes only with a claim, so the first visit in a new month is logged too.
    // Nothing else depends on it here: Draw counts through ClaimsThisMonth.
    if (WelfareRecord::GetMonthLastMonth() != TimeDataManager::NowTime().shown.Month())
        MDebug::LogError("lastMonth != TimeDataManager.Instance().NowTime.Month");
    SendPageJumpManager::Instance()->SendPageJump("每月签到");
}

void SignInTwentyOneDay::FillCells() {
    const auto& loginList = DataManager::Instance()->loginItem();
    // The table needs at least 21 rows, each with one reward or more.
    for (int i = 0; i < MaxDay; i++) {
        signItemList[i]->title->SetText("Day " + NumberText(i + 1));
        signItemList[i]->goods->Show({loginList[i]->GoodsId[0], loginList[i]->GoodsNum1[0], 1});
        // A second reward appears as a small picture without its number; further ones are not
        // shown.
        const bool both = loginList[i]->GoodsId.Count() > 1;
        signItemList[i]->also->Owner().SetOn(both);
        if (both) signItemList[i]->also->sprite = UIGameManager::GetSprite(loginList[i]->GoodsId[1], false);
    }
}

void SignInTwentyOneDay::Draw() {
    const int gotNum = ClaimsThisMonth();
    const bool full = gotNum >= MaxDay, done = WelfareRecord::GetMonthDate().IsToday();
    for (int i = 0; i < MaxDay; i++) signItemList[i]->yetGot->SetOn(i < gotNum);

    // The count is also the index of the next cell. At 21 it lies past the list, so a full month
    // leaves the effect where it was.
    if (!full) normalEffect->SetParent(signItemList[gotNum]->self.Get(), false);
    // Every seventh day is left to specialEffect. With 6 claims, 6 + 1 is divisible by 7, so this
    // one is off, and specialEffect[0] is on because lastOfWeek is 6.
    normalEffect->SetOn(!full && !done && (gotNum + 1) % kWeek != 0);
    for (int week = 0; week < specialEffect.Count(); week++) {
        const int lastOfWeek = (week + 1) * kWeek - 1;
        specialEffect[week]->SetOn(!done && gotNum == lastOfWeek);
        // Stays on until that week's last day is claimed: for the first week up to a count of 6,
        // off from 7.
        closeOnGotEffect[week]->SetOn(gotNum <= lastOfWeek);
    }

    btnText->SetText(done ? kCheckedIn : kCheckIn);
    btnDoubleText->SetText(done ? kCheckedIn : "VIP 2 double receive");
    for (auto& mask : {btnGetMask, btnDoubleGetMask}) mask->SetOn(done && !full);
    btnText->Owner().Parent()->SetOn(!full);
    // Who has it needs no second button.
    btnDoubleText->Owner().Parent()->SetOn(!full && !done && !isVipDouble());
    signMax->SetOn(full);
    redDot->SetOn(CanShowRedpoint());
}

void SignInTwentyOneDay::BtnOfGetAward() {
    // Players who already get double, and those on a special channel, claim at once. For the
    // others a roll below 30 out of 100 brings up the VIP tip first, with the claim handed over as
    // its callback.
    if (isVipDouble() || UIGameManager::isSpecialChannel() || Random::Range(0, 100) >= kVipTipPercent)
        return Claim();
    VIP2TipWindow::OnShow(Weak(this, [this] { Claim(); }));
}

void SignInTwentyOneDay::GetDouble() {
    // Without the VIP level this button claims nothing and only opens the privilege window.
    if (isVipDouble()) return BtnOfGetAward();
    UIManagerBase::Instances->OpenPanel(PanelName::VipPrivilegeShow_Window, true, true);
}

void SignInTwentyOneDay::Claim() {
    // Asked here and not on the press, because the tip window may have stood open in between.
    if (CheakCanGetAward()) Deals::Buy(Award());
}

// ---- The pop-up

void SignInAwardManager::_OnEnable() { BtnOfSwapPanel(kMonthly); }

void SignInAwardManager::Draw() {
    TabHost::Draw();
    // The left title is for as long as a seven-day reward remains; after the last one the middle
    // title takes its place.
    titleLeft->SetOn(SignInSevenDay::HaveRemainSignInAward());
    titleMid->SetOn(!titleLeft->IsOnSelf());
}

void SignInAwardManager::BtnOfSwapPanel(int id) {
    // An id without a page closes the pages instead of failing.
    if (giftPanelParent.HasIndex(id))
        ShowTab(id);
    else
        HidePages();
}

void SignInAwardManager::OnFrame() {
    // Refreshed apart from Draw, so that the dots also follow a change of day.
    redPointTwenty->SetOn(SignInTwentyOneDay::CheakCanGetAward());
    redPointSeven->SetOn(SignInSevenDay::CheckCanGetAward());
}

// ---- The window of older versions

void SignInSevenDayManager::Draw() {
    ServerMoment signedOn;
    // A date that cannot be read counts as not signed today.
    signedToday = signedOn.Read(Preferences::GetText(WelfareRecord::kOldSignDateKey)) && signedOn.IsToday();
    const int last = std::clamp(Preferences::GetInt(WelfareRecord::kOldSignKey, -1), -1, kLastDay);
    // The day on offer, or the one just taken. With last at 2 it is 3 before today's claim and 2
    // after it; with last at 6 it becomes 7, which hides the button.
    GetNum = signedToday ? last : last + 1;
    GetButton->SetOn(!signedToday && GetNum <= kLastDay);
    SignInSevenDay::ShowRewards(DayInfo);
    for (int day = 0; day < DayInfo.Count(); day++) {
        DayInfo[day]->dayContext->SetOn(day == GetNum && !signedToday);
        DayInfo[day]->GoodsImage->Owner().SetOn(day > last);
        DayInfo[day]->Got->SetOn(day <= last);
    }
}

void SignInSevenDayManager::BtnGet() {
    // Both values come from the latest Draw, so the window must have been drawn before a press.
    if (GetNum > kLastDay || signedToday) return;
    // The claim is stored before the reward is granted, and Draw reads it back from these same
    // keys.
    Preferences::SetInt(WelfareRecord::kOldSignKey, GetNum);
    Preferences::SetText(WelfareRecord::kOldSignDateKey, DateTimeText(ServerMoment::Now()));
    const bool newHero = SignInSevenDay::SetAward(GetNum);
    if (!newHero) return;
    // SetAward has activated the hero by now, so it can be looked up; it is set before the window
    // that presents it opens.
    ShownHero::arriving = RoleDataManager::Instance()->FindRoleInRolelist(IdOf(SevenDaySignIn::kHero));
    HidePanelSelf();
    ShowPanel(PanelName::GetHero);
}
