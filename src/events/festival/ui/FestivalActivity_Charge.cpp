#include "events/festival/ui/FestivalActivity_Charge.h"

#include "engine/ui/Controls.h"
#include "events/ui/PrizeCell.h"
#include "items/Counts.h"
#include "items/Deals.h"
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

bool AnyOfFive(bool (*claimable)(int)) {
    for (int i = 0; i < FestivalRecord::kTiers; i++)
        if (claimable(i)) return true;
    return false;
}

}  // namespace

// ---- The total

void FestivalActivity_Charge::CheckPay(int payNum) {
    if (!FestivalRecord::IsRunning()) return;
    FestivalRecord::SetTotalPay(CappedSum(ReadTotalPay(), payNum));
    Log::Info("记录充值");
}

bool FestivalActivity_Charge::IsClaimable(int tier) {
    return ReadTotalPay() >= targetNum[tier] && !ReadIsGot()[tier];
}

bool FestivalActivity_Charge::CanShowRedpoint() { return AnyOfFive(IsClaimable); }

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
}

void FestivalActivity_Charge::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump(festivalCNName); }

void FestivalActivity_Charge::Draw() {
    const List<bool> isGotAward = ReadIsGot();
    for (int i = 0; i < ITEM_LENGTH; i++)
        childList[i]->ShowProgress(ReadTotalPay(), targetNum[i], isGotAward[i]);
}

void FestivalActivity_Charge::BtnOfGetAward(int id) {
    if (!IsClaimable(id)) return;
    SaveIsGot(id);
    Deals::Give(Deals::GoodsOf(kRebates[id].awardsId, kRebates[id].awardsNum), OUTPUTTYPE::GameEvent);
    SendPageJumpManager::Instance()->SendButtonLog(festivalCNName, "领取返利按钮" + NumberText(id + 1));
}

void FestivalActivity_Charge::OnButtonDown(int id1, int id2, Ref<Object> parent) {
    ShowNameTip(nameShow, parent, kRebates[id1].awardsId[id2]);
}

void FestivalActivity_Charge::OnButtonUp() { HideNameTip(nameShow); }

// ---- The days

void FestivalActivity_ConCharge::SaveChargeDayCount() {
    const DateTime chargeDate = FestivalRecord::GetChargeDate();
    if (!TimeDataManager::IsTodayOfYear(chargeDate))
        FestivalRecord::SetChargeInfo(CappedSum(ReadChargeDayCount(), 1));
}

bool FestivalActivity_ConCharge::IsClaimable(int day) {
    return ReadChargeDayCount() >= day && !ReadIsGet()[day];
}

bool FestivalActivity_ConCharge::CanShowRedpoint() { return AnyOfFive(IsClaimable); }

void FestivalActivity_ConCharge::OnCreated() {
    for (int day = 0; day < awardCell.Count(); day++) awardCell[day]->Show(awardId[day], awardNum[day]);
}

void FestivalActivity_ConCharge::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump("连续充值"); }

void FestivalActivity_ConCharge::Draw() {
    enum Look { Locked, Claimable, Claimed };
    const int chargeDayCount = ReadChargeDayCount();
    const List<bool> isGetAward = ReadIsGet();
    for (int day = 0; day < buttonImage.Count(); day++)
        buttonImage[day]->sprite = buttonSprite[chargeDayCount < day ? Locked
                                                : isGetAward[day]    ? Claimed
                                                                     : Claimable];
}

void FestivalActivity_ConCharge::BtnOfGetAward(int id) {
    if (!IsClaimable(id)) return;
    SaveIsGet(id);
    Deals::Give({{awardId[id], awardNum[id], 1}}, OUTPUTTYPE::GameEvent);
}
