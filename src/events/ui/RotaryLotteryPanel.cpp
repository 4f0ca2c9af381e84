/*
 * Runs the wheel of the lottery: the window fills its ring with prizes, and a paid draw sends a
 * marker around to the slot that was drawn. SupplyBox supplies the prizes, the draws left, the
 * cool-down and the drawn slot, while this class adds the display and the animation. A draw goes
 * from BtnNormalDraw through the chain of DoLotteryAnim to EndDraw, which shows the prize and
 * fills the ring again. isPlaying is set for that whole run and keeps a second draw and the exit
 * button out.
 */
#include "events/ui/RotaryLotteryPanel.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "items/EnumOfItems.h"
#include "shell/UIGameManager.h"
#include "shell/base/ClockText.h"
#include "shell/ui/IdleLook.h"

FIELDS(GetLotteryAward, Component) {
    FIELD(qualityImg);
    FIELD(iconImg);
    FIELD(numTxt);
    FIELD(awardDescrib);
    OPERATION(BtnGet);
}

FIELDS(RotaryLotteryPanel, BasePanel<RotaryLotteryPanel>) {
    FIELD(costMoney);
    FIELD(CellParent);
    FIELD(showSelect);
    FIELD(remainTimesTxt);
    FIELD(cdShowTxt);
    FIELD(startLotteryBtnMask);
    FIELD(canPlayVideoTip);
    FIELD(qualitySprite);
    FIELD(getAwardWindow);
    OPERATION(BtnNormalDraw);
    OPERATION(BtnExit);
    OPERATION(ClearRemainCD);
}

static constexpr const char* kStillRunning = "Draw cooling down, please wait";

void GetLotteryAward::OnShow(int id, SpritePtr quality, SpritePtr icon, int num, Callback<> onClose) {
    // Stored before the pop-up is shown, because OnHidden calls it however the pop-up is closed.
    onClose_ = std::move(onClose);
    qualityImg->sprite = std::move(quality);
    iconImg->sprite = std::move(icon);
    numTxt->SetText(NumberText(num));
    awardDescrib->SetText("You got " + EnumOfItems::GetItemsType(id, ItemType::Name) + "*" + NumberText(num) +
                          " from the supply box");
    Owner().SetOn(true);
}

// ---- Showing

void RotaryLotteryPanel::_Awake() {
    ReadLotteryXml();
    // The slots must be collected before the marker is placed, since SetShowSelect looks its
    // parent up in awardBox.
    readQwardBox();
    SetShowSelect(lastSelectPos);
}

void RotaryLotteryPanel::readQwardBox() {
    for (int i = 0; i < NUM_OF_AWARD; i++) {
        // Slots are found by name, from "Cell0 (0)" upwards, so the layout must keep these names
        // and their order around the ring.
        Ref<Object> cell = CellParent->Find("Cell0 (" + NumberText(i) + ")");
        awardBox.push_back({cell, cell->Find("Quality")->Get<Image>(), cell->Find("Icon")->Get<Image>(),
                            cell->Find("Num")->Get<Label>()});
    }
}

void RotaryLotteryPanel::Draw() {
    // Draws and cool-down are brought up to date first, as all lines below read them.
    SetRemainTimes();
    GetRemianCD();
    // The mask waits while the marker runs, so the last draw of the day does not cover the button
    // before its prize is shown.
    startLotteryBtnMask->SetOn(remainLotteryTimes < 1 && !isPlaying);
    canPlayVideoTip->SetOn(remainLotteryTimes > 0 && remainLotteryCD > 0);
    remainTimesTxt->SetText("You can also Draw " + NumberText(remainLotteryTimes) + "/" +
                            NumberText(MAX_LOTTERY_NUM) + " times today.");
    ResetRemainCDUI();
}

void RotaryLotteryPanel::UpdateRemainCD() {
    // This return also makes OnCDOver run once for each cool-down, in the frame that reaches 0.
    if (remainLotteryCD <= 0) return;
    // Real time is used, so the game's time scale does not stretch the wait; the clamp keeps the
    // clock text from going negative.
    remainLotteryCD = std::max(0.f, remainLotteryCD - Time::RealDelta());
    ResetRemainCDUI();
    if (remainLotteryCD <= 0) OnCDOver();
}

void RotaryLotteryPanel::ResetRemainCDUI() {
    const TimeSpan left = TimeSpan::FromSeconds(remainLotteryCD);
    IdleLook::Set(startLotteryBtnMask->Parent(), remainLotteryCD > 0);
    cdShowTxt->Owner().SetOn(remainLotteryTimes > 0 && remainLotteryCD > 0);
    cdShowTxt->SetText("Cooling remaining: " + TwoDigits(left.Minutes()) + ": " + TwoDigits(left.Seconds()));
}

void RotaryLotteryPanel::FillUI() {
    SelectAward();
    for (int slot = 0; slot < lotteryAward.Count(); slot++) {
        const LotteryItemInfo& prize = *lotteryAward[slot];
        // Qualities start at 1 and the sprites at 0: quality 3 takes sprite 2.
        awardBox[slot].quality->sprite = qualitySprite[prize.itemQuality - 1];
        awardBox[slot].icon->sprite = UIGameManager::GetSprite(prize.itemId, false);
        awardBox[slot].icon->Owner().SetOn(true);
        awardBox[slot].num->SetText(NumberText(prize.itemNum));
    }
}

void RotaryLotteryPanel::SetShowSelect(int slot) {
    // The marker becomes a child of the slot, so its position is reset to the slot's centre after
    // each move.
    showSelect->Owner().SetParent(awardBox[slot].thisTransform.Get(), false);
    showSelect->Owner().SetLocalPosition({0, 0, 0});
}

// ---- Drawing

void RotaryLotteryPanel::BtnNormalDraw() {
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    if (remainLotteryCD > 0) return UIGameManager::CreatTips("Cooling down");
    if (!HasPrizes()) return UIGameManager::CreatTips("There are no prizes to draw at present.");
    // The start is kept before the purchase, because lastSelectPos is read again in the callback
    // as the slot to stop at.
    const int start = lastSelectPos;
    Deals::Buy(OneDraw(costMoney), [=, this] {
        isPlaying = true;
        // Ceremony::Begin is paired with the End in EndDraw, so the chain has to get there.
        Ceremony::Begin(Owner());
        // Two full rounds plus the distance to the prize. On a ring of 12, from slot 3 to slot 7
        // that is 28 steps, and (3 + 28) % 12 = 7; a prize at slot 1 gives 22 steps and ends on 1.
        DoLotteryAnim(start, 0, 2 * NUM_OF_AWARD + lastSelectPos - start);
    });
}

void RotaryLotteryPanel::DoLotteryAnim(int start, int step, int steps) {
    constexpr float kFirstWait = 0.05f, kSlowing = 0.008f, kBeforeBlink = 0.1f, kBlinkSeconds = 0.5f;
    constexpr int kBlinks = 4;
    if (step < steps) {
        // The tween changes nothing and serves as a timer. Its wait grows with each step, 0.05 s
        // at step 0 and 0.13 s at step 10, so the marker slows down; 24 steps take about 3.4 s.
        Tween::Run(this, kFirstWait + kSlowing * static_cast<float>(step), [](float) {}).OnDone([=, this] {
            // The marker moves after the wait, hence the + 1: the last step, steps - 1, lands on
            // start + steps.
            SetShowSelect((start + step + 1) % NUM_OF_AWARD);
            DoLotteryAnim(start, step + 1, steps);
        });
        return;
    }
    Tween::Number(this, 1, 0, kBlinkSeconds, [this](float alpha) { showSelect->SetAlpha(alpha); })
        .SetDelay(kBeforeBlink)
        .SetLoops(kBlinks, LoopKind::BackAndForth)
        .OnDone([this] { EndDraw(); });
}

void RotaryLotteryPanel::EndDraw() {
    Ceremony::End(Owner());
    UIGameManager::SetGetWindowUI(lotteryItemInfo->itemId, lotteryItemInfo->itemNum,
                                  lotteryItemInfo->itemQuality);
    // Cleared before Draw, which would otherwise still hold the mask back when no draws are left.
    isPlaying = false;
    Draw();
    // The ring is filled anew only after the prize has been shown, so it does not change under the
    // running marker.
    FillUI();
}

void RotaryLotteryPanel::ClearRemainCD() {
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    UIGameManager::OpenPopWindow("Watch the video to clear the cooling time\nDo you watch the video?", {},
                                 {});
}

void RotaryLotteryPanel::BtnExit() {
    // The window has to stay until EndDraw has closed the ceremony and shown the prize.
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    getAwardWindow->Owner().SetOn(false);
    HidePanelSelf();
}
