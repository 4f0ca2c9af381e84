#include "events/festival/ui/FestivalActivity_Charge.h"

#include "engine/ui/Controls.h"
#include "events/EventPrizes.h"
#include "events/ui/PrizeCell.h"
#include "items/Counts.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"

FIELDS(FestivalActivity_Charge, Component) {
    FIELD(item);
    FIELD(itemParent);
    FIELD(nameShow);
}

FIELDS(FestivalActivity_ConCharge, Component) {
    FIELD(awardId);
    FIELD(awardNum);
    FIELD(awardCell);
    FIELD(buttonImage);
    FIELD(buttonSprite);
    OPERATION(BtnOfGetAward);
}

namespace {

constexpr int kGold = IdOf(AllItems::Gold), kMiddleChip = IdOf(AllItems::MiddleChip),
              kUltimateChip = IdOf(AllItems::UltimateChip), kFragment = IdOf(AllItems::UniversalFragment),
              kSelector = IdOf(AllItems::HeroSelector), kPlasma = IdOf(AllItems::Plasma);

struct Tier {
    List<int> awardsId, awardsNum;
};
const List<Tier> kRebates{{{kGold, kMiddleChip, kFragment}, {100000, 100, 50}},
                          {{kGold, kUltimateChip, kFragment}, {400000, 100, 200}},
                          {{kGold, kUltimateChip, kFragment, kPlasma}, {1200000, 300, 600, 10000}},
                          {{kGold, kUltimateChip, kSelector, kPlasma}, {2400000, 600, 200, 20000}},
                          {{kGold, kUltimateChip, kSelector, kPlasma}, {4800000, 1200, 400, 50000}}};

bool IsTierClaimable(int tier) {
    return FestivalRecord::GetTotalPay() >= FestivalActivity_Charge::targetNum[tier] &&
           !FestivalRecord::GetIsGotAward()[tier];
}

bool IsDayClaimable(int day) {
    return FestivalRecord::GetChargeCount() >= day && !FestivalRecord::GetConChargeGot()[day];
}

bool AnyOfFive(bool (*claimable)(int)) {
    for (int i = 0; i < FestivalRecord::kTiers; i++)
        if (claimable(i)) return true;
    return false;
}

}  // namespace

// ---- The total

void FestivalActivity_Charge::CheckPay(int payNum) {
    if (!FestivalRecord::IsRunning()) return;
    FestivalRecord::SetTotalPay(CappedSum(FestivalRecord::GetTotalPay(), payNum));
    Log::Info("记录充值");
}

bool FestivalActivity_Charge::CanShowRedpoint() { return AnyOfFive(IsTierClaimable); }

void FestivalActivity_Charge::OnCreated() {
    for (int i = 0; i < ITEM_LENGTH; i++) {
        Ref<ChargeRewardItem> row = item->Owner().Copy(itemParent.Get())->Get<ChargeRewardItem>();
        row->Owner().SetName("Tier" + NumberText(i));
        row->Owner().SetOn(true);
        row->id1 = i;
        row->pressed =
            Weak(this, [this](int id1, int id2, Ref<Object> cell) { OnButtonDown(id1, id2, cell); });
        row->released = Weak(this, [this] { OnButtonUp(); });
        row->getButton->onClick.Add(this, [this, i] { BtnOfGetAward(i); });
        row->title->SetText("Recharge reach " + NumberText(targetNum[i]) + " yuan");
        row->ShowAwards(kRebates[i].awardsId, kRebates[i].awardsNum);
        childList.push_back(row);
    }
    InitAction();
}

void FestivalActivity_Charge::OnShown() {
    RefreshUI();
    SendPageJumpManager::Instance()->SendPageJump(festivalCNName);
}

void FestivalActivity_Charge::RefreshUI() {
    const List<bool> isGotAward = FestivalRecord::GetIsGotAward();
    for (int i = 0; i < ITEM_LENGTH; i++)
        childList[i]->ShowProgress(FestivalRecord::GetTotalPay(), targetNum[i], isGotAward[i]);
}

void FestivalActivity_Charge::BtnOfGetAward(int id) {
    if (!IsTierClaimable(id)) return;
    FestivalRecord::SetIsGotAward(id);
    EventPrizes::Give(kRebates[id].awardsId, kRebates[id].awardsNum);
    RefreshUI();
    CallOnChange();
    SendPageJumpManager::Instance()->SendButtonLog(festivalCNName, "领取返利按钮" + NumberText(id + 1));
}

void FestivalActivity_Charge::OnButtonDown(int id1, int id2, Ref<Object> parent) {
    ShowNameTip(nameShow, parent, kRebates[id1].awardsId[id2]);
}

void FestivalActivity_Charge::OnButtonUp() { HideNameTip(nameShow); }

// ---- The days

void FestivalActivity_ConCharge::SaveChargeDayCount() {
    if (!TimeDataManager::IsTodayOfYear(FestivalRecord::GetChargeDate()))
        FestivalRecord::SetChargeInfo(CappedSum(FestivalRecord::GetChargeCount(), 1));
}

bool FestivalActivity_ConCharge::CanShowRedpoint() { return AnyOfFive(IsDayClaimable); }

void FestivalActivity_ConCharge::OnCreated() {
    for (int day = 0; day < awardCell.Count(); day++) awardCell[day]->Show(awardId[day], awardNum[day]);
    InitAction();
}

void FestivalActivity_ConCharge::OnShown() {
    SendPageJumpManager::Instance()->SendPageJump("连续充值");
    RefreshUI();
}

void FestivalActivity_ConCharge::RefreshUI() {
    enum Look { Locked, Claimable, Claimed };
    for (int day = 0; day < buttonImage.Count(); day++) {
        const bool reached = FestivalRecord::GetChargeCount() >= day;
        buttonImage[day]->sprite = buttonSprite[!reached              ? Locked
                                                : IsDayClaimable(day) ? Claimable
                                                                      : Claimed];
    }
}

void FestivalActivity_ConCharge::BtnOfGetAward(int id) {
    if (!IsDayClaimable(id)) return;
    FestivalRecord::SetConChargeGot(id);
    EventPrizes::Give(awardId[id], awardNum[id]);
    RefreshUI();
    CallOnChange();
}
