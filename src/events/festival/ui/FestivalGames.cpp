/*
 * Plays the diamond wheel and the red packets. For the wheel, the player confirms, the deal draws
 * the slot, and only then does the pointer turn to it; isPlaying bars another spin and any redraw
 * until it stops. For the packets, keys in the device's Preferences record an opening, and MayOpen
 * decides from them and the VIP level.
 */
#include "events/festival/ui/FestivalGames.h"

#include <cmath>

#include "engine/core/Ceremony.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "events/EventTime.h"
#include "events/festival/FestivalRecord.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "items/ui/PriceMark.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/TipsWindow.h"

// ---- The wheel

FIELDS(FestivalActivity_DiamondRotary, Component) {
    FIELD(consumeText);
    FIELD(getText);
    FIELD(Pointer);
    FIELD(rotateButtonMask);
    FIELD(rotateEase);
    OPERATION(BtnOfRotateRotary);
    OPERATION(TestClear);
}

void FestivalActivity_DiamondRotary::_OnEnable() { ReadyToSpin(); }

// Stops a turn that is still going; ReadyToSpin clears isPlaying when the panel opens again.
void FestivalActivity_DiamondRotary::OnHidden() { Tween::KillAll(Pointer.Get()); }

void FestivalActivity_DiamondRotary::ReadyToSpin() {
    isPlaying = false;
    // A stop at 3713 degrees becomes 113, the same direction. Otherwise the next target, also
    // between 3623 and 3938, would be less than one turn away.
    angles.z = std::fmod(angles.z, 360.f);  // so that the next spin has its full turns again
    Pointer->SetLocalAngles(angles);
}

void FestivalActivity_DiamondRotary::Draw() {
    // The saved count may already have moved on while the pointer turns, and drawing now would
    // show the next spin's price too early.
    if (isPlaying) return;
    // After the last spin the count is 5, past the end of the price array, hence the check before
    // the lookup.
    const int spin = FestivalRecord::GetRotaryCount(),
              cost = CanShowRedpoint() ? consumeDiamondArray[spin] : 0;
    consumeText->SetText(NumberText(cost));
    PriceMark::Set(consumeText, AllItems::Diamond, cost);
    getText->SetText(NumberText(CanShowRedpoint() ? MostOf(spin) : 0));
    rotateButtonMask->SetOn(!CanShowRedpoint());
}

void FestivalActivity_DiamondRotary::BtnOfRotateRotary() {
    if (isPlaying || !CanShowRedpoint()) return;
    Deal spin = Spin();
    spin.agreed = true;
    // The prize is known before the pointer moves, so showing it is left to the end of the turn.
    spin.show = Weak(this, [this](const List<GoodsInfo>& won) {
        isPlaying = true;
        RefreshUI(won[0].Num);
    });
    // The question names the price of the deal built above, and that same deal is bought on
    // confirmation.
    TipsWindow::Instance()->CreatPopWindow(
        "Cost " + NumberText(spin.price[0].Num) + " diamonds to buy a Draw ticket?", "确定并抽奖", "取消",
        Weak(this, [spin] { Deals::Buy(spin); }), {});
}

void FestivalActivity_DiamondRotary::RefreshUI(int num) {
    // Ten full turns plus 23 degrees reach slot 0, and each further slot adds 45, an eighth of the
    // circle. Slot 2 lies at 3623 + 90 = 3713.
    constexpr float kToFirstSlot = 10 * 360 + 23, kSlotDegrees = 45, kSeconds = 7;
    Ceremony::Begin(Owner());
    angles.z = kToFirstSlot + kSlotDegrees * static_cast<float>(selectMultiplePos);
    Tween::RotateLocal(Pointer, angles, kSeconds, true).SetEase(rotateEase).OnDone(Weak(this, [this, num] {
        Ceremony::End(Owner());
        UIGameManager::SetGetWindowUI(IdOf(AllItems::Diamond), num, 1);
        // Must come before Draw, which does nothing while isPlaying is set.
        ReadyToSpin();
        Draw();
    }));
}

void FestivalActivity_DiamondRotary::TestClear() { FestivalRecord::SetRotaryCount(0); }

// ---- Red packets

FIELDS(RedContent) {
    FIELD(startNum);
    FIELD(endNum);
}

FIELDS(FestivalActivity_RedPackage, Component) {
    FIELD(numsArea);
    FIELD(unableButtons);
    FIELD(needVIP);
    FIELD(remainTime);
    OPERATION(OpenRed);
}

static constexpr const char* kRedPacketPage = "十一红包";
// In the order of the buttons, like numsArea and ISCANOPEN.
static constexpr Array kPacketPrizes{AllItems::Gold, AllItems::Diamond, AllItems::Plasma};
// The packet is an index, so 2 is the third one.
static constexpr int kVipPacket = 2, kVipForPacket = 3;

bool FestivalActivity_RedPackage::CanShowRedpoint() {
    // One key is enough to close all three packets. Its presence counts, not its value.
    return std::ranges::none_of(ISCANOPEN, [](const char* key) { return Preferences::Has(key); });
}

bool FestivalActivity_RedPackage::MayOpen(int packet) {
    return CanShowRedpoint() && (packet != kVipPacket || VipTowerSys::VipLevel() >= kVipForPacket);
}

void FestivalActivity_RedPackage::ClearData() {
    for (const char* key : ISCANOPEN) Preferences::Delete(key);
}

void FestivalActivity_RedPackage::_OnEnable() {
    SendPageJumpManager::Instance()->SendPageJump(kRedPacketPage);
}

void FestivalActivity_RedPackage::OnFrame() {
    const TimeSpan remainTimeNum = TimeDataManager::NextMidnight() - TimeDataManager::NowTime();
    remainTime->SetText(EventTime::TimeLeftText(remainTimeNum, EventTime::kChineseUnits));
}

void FestivalActivity_RedPackage::Draw() {
    for (int packet = 0; packet < unableButtons.Count(); packet++)
        unableButtons[packet]->SetOn(!MayOpen(packet));
    // Depends on the VIP level alone, so the hint stays even after a packet was opened.
    needVIP->SetOn(VipTowerSys::VipLevel() < kVipForPacket);
}

void FestivalActivity_RedPackage::OpenRed(int buttonID) {
    if (!MayOpen(buttonID)) return;
    const RedContent range = numsArea[buttonID];
    // Set before the prize is given, so that a further press is turned away by MayOpen.
    Preferences::SetInt(ISCANOPEN[buttonID], 1);
    const int num = Random::RangeInclusive(range.startNum, range.endNum);
    Deals::Give({{kPacketPrizes[buttonID], num, 1}}, OUTPUTTYPE::GameEvent);
    SendPageJumpManager::Instance()->SendButtonLog(kRedPacketPage,
                                                   "领取第" + NumberText(buttonID + 1) + "个奖励");
}
