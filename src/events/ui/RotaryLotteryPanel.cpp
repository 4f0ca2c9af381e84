#include "events/ui/RotaryLotteryPanel.h"

#include "data/base/LoadDatas.h"
#include "engine/core/Ceremony.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/EventTime.h"
#include "items/Deals.h"
#include "items/EnumOfItems.h"
#include "items/ItemsManager.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/ClockText.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"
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
    readQwardBox();
    lastSelectPos = std::clamp(Preferences::GetInt(SAVE_LAST_SELECT_POS), 0, NUM_OF_AWARD - 1);
    SetShowSelect(lastSelectPos);
}

void RotaryLotteryPanel::ReadLotteryXml() {
    for (auto& prize : LoadDatas::LoadData<LotteryItemInfo>("ConfigData/LotteryBox", "Box"))
        if (Pools().HasIndex(prize->itemQuality - 1)) Pools()[prize->itemQuality - 1]->push_back(prize);
}

void RotaryLotteryPanel::readQwardBox() {
    for (int i = 0; i < NUM_OF_AWARD; i++) {
        Ref<Object> cell = CellParent->Find("Cell0 (" + NumberText(i) + ")");
        awardBox.push_back({cell, cell->Find("Quality")->Get<Image>(), cell->Find("Icon")->Get<Image>(),
                            cell->Find("Num")->Get<Label>()});
    }
}

void RotaryLotteryPanel::SetRemainTimes() {
    if (std::string today = DateText(TimeDataManager::DateToKeep());
        Preferences::GetText(SAVE_LOTTERY_TODAY_DATE) != today) {
        Preferences::SetText(SAVE_LOTTERY_TODAY_DATE, today);
        SaveRemainTimes(MAX_LOTTERY_NUM);
    }
    remainLotteryTimes = std::clamp(Preferences::GetInt(SAVE_LOTTERY_REMAIN_TIMES), 0, MAX_LOTTERY_NUM);
}

void RotaryLotteryPanel::GetRemianCD() {
    TimeSpan left = TimeDataManager::Instance()->GetRecordTime(SAVE_REMAIN_CD) - TimeDataManager::NowTime();
    remainLotteryCD = std::clamp(static_cast<float>(left.TotalSeconds()), 0.f, static_cast<float>(CD_TIME));
}

void RotaryLotteryPanel::SaveRemainCD() {
    TimeDataManager::Instance()->RecordTime(SAVE_REMAIN_CD, CD_TIME);
    remainLotteryCD = CD_TIME;
}

void RotaryLotteryPanel::SaveRemainTimes(int times) {
    remainLotteryTimes = times;
    Preferences::SetInt(SAVE_LOTTERY_REMAIN_TIMES, times);
}

void RotaryLotteryPanel::Draw() {
    if (isPlaying) return;
    SetRemainTimes();
    GetRemianCD();
    startLotteryBtnMask->SetOn(remainLotteryTimes < 1);
    canPlayVideoTip->SetOn(remainLotteryTimes > 0 && remainLotteryCD > 0);
    remainTimesTxt->SetText("You can also Draw " + NumberText(remainLotteryTimes) + "/" +
                            NumberText(MAX_LOTTERY_NUM) + " times today.");
    ResetRemainCDUI();
}

void RotaryLotteryPanel::UpdateRemainCD() {
    if (remainLotteryCD <= 0) return;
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

void RotaryLotteryPanel::SelectAward() {
    lotteryAward.clear();
    const auto pools = Pools();
    if (std::ranges::any_of(pools, [](auto pool) { return pool->empty(); })) return;
    const int fourth = Random::RangeInclusive(1, 2), third = Random::RangeInclusive(1, 3),
              second = Random::RangeInclusive(2, 4);
    const Array slotsOfTier{NUM_OF_AWARD - second - third - fourth, second, third, fourth};
    Rows<LotteryItemInfo> picks;
    for (int tier = 0; tier < pools.Count(); tier++)
        for (int i = 0; i < slotsOfTier[tier]; i++)
            picks.push_back((*pools[tier])[Random::Range(0, pools[tier]->Count())]);
    while (!picks.empty()) {
        const int pick = Random::Range(0, picks.Count());
        lotteryAward.push_back(picks[pick]);
        picks.RemoveAt(pick);
    }
}

void RotaryLotteryPanel::FillUI() {
    SelectAward();
    for (int slot = 0; slot < lotteryAward.Count(); slot++) {
        const LotteryItemInfo& prize = *lotteryAward[slot];
        awardBox[slot].quality->sprite = qualitySprite[prize.itemQuality - 1];
        awardBox[slot].icon->sprite = UIGameManager::GetSprite(prize.itemId, false);
        awardBox[slot].icon->Owner().SetOn(true);
        awardBox[slot].num->SetText(NumberText(prize.itemNum));
    }
}

void RotaryLotteryPanel::SetShowSelect(int slot) {
    showSelect->Owner().SetParent(awardBox[slot].thisTransform.Get(), false);
    showSelect->Owner().SetLocalPosition({0, 0, 0});
}

// ---- Drawing

List<int> RotaryLotteryPanel::PrizeWeights() const {
    List<int> weights;
    for (auto& prize : lotteryAward) weights.push_back(std::max(0, prize->itemProb));
    return weights;
}

void RotaryLotteryPanel::BtnNormalDraw() {
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    if (remainLotteryCD > 0) return UIGameManager::CreatTips("Cooling down");
    if (remainLotteryTimes < 1) return UIGameManager::CreatTips("Insufficient times of today");
    if (Weights::Sum(PrizeWeights()) < 1)
        return UIGameManager::CreatTips("There are no prizes to draw at present.");
    ItemsManager::UseItem(AllItems::Diamond, costMoney, Weak(this, [this] { BtnDraw(); }), {},
                          LPayReason::BuyItem, AllItems::SupplyBox, 1, true);
}

/// The prize is granted before the marker runs, so leaving the game meanwhile keeps it.
static void SaveLotteryAward(const LotteryItemInfo& prize) {
    MDebug::LogError(NumberText(prize.itemId) + "====" + NumberText(prize.itemNum));
    Deals::Grant({{prize.itemId, prize.itemNum, 1}}, OUTPUTTYPE::GameEvent);
}

void RotaryLotteryPanel::BtnDraw() {
    isPlaying = true;
    SaveRemainTimes(remainLotteryTimes - 1);
    const List<int> weights = PrizeWeights();
    const int slot = Weights::IndexAt(weights, Random::RangeInclusive(1, Weights::Sum(weights)) - 1);
    lotteryItemInfo = lotteryAward[slot];
    SaveLotteryAward(*lotteryItemInfo);
    SaveRemainCD();
    LotteryAnim(slot);
}

void RotaryLotteryPanel::LotteryAnim(int slot) {
    const int start = std::exchange(lastSelectPos, slot);
    Preferences::SetInt(SAVE_LAST_SELECT_POS, slot);
    Ceremony::Begin(Owner());
    DoLotteryAnim(start, 0, 2 * NUM_OF_AWARD + slot - start);
}

void RotaryLotteryPanel::DoLotteryAnim(int start, int step, int steps) {
    constexpr float kFirstWait = 0.05f, kSlowing = 0.008f, kBeforeBlink = 0.1f, kBlinkSeconds = 0.5f;
    constexpr int kBlinks = 4;
    if (step < steps) {
        Tween::Run(this, kFirstWait + kSlowing * static_cast<float>(step), [](float) {}).OnDone([=, this] {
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
    isPlaying = false;
    Draw();
    FillUI();
}

void RotaryLotteryPanel::ClearRemainCD() {
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    UIGameManager::OpenPopWindow("Watch the video to clear the cooling time\nDo you watch the video?", {},
                                 {});
}

void RotaryLotteryPanel::BtnExit() {
    if (isPlaying) return UIGameManager::CreatTips(kStillRunning);
    getAwardWindow->Owner().SetOn(false);
    HidePanelSelf();
}

void RotaryLotteryPanel::ClearData() {
    SaveDataManager::DeleteKey(SAVE_REMAIN_CD);
    SaveDataManager::DeleteKey(SAVE_LAST_SELECT_POS);
}
