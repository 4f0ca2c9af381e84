/*
 * Shows the two kinds of payment rewards and lets the player claim them. The first panel builds a
 * row for each tier from a template and fills in progress when drawn; the second uses cells and
 * buttons set up in the layout. Both ask their base class whether a reward is claimable and pass
 * its deal to Deals::Buy.
 */
#include "events/festival/ui/FestivalActivity_Charge.h"

#include "engine/ui/Controls.h"
#include "events/ui/PrizeCell.h"
#include "items/Deals.h"
#include "shell/SendPageJumpManager.h"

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

// ---- The total

void FestivalActivity_Charge::OnCreated() {
    for (int i = 0; i < ITEM_LENGTH; i++) {
        Ref<ChargeRewardItem> row = item->Owner().Copy(itemParent.Get())->Get<ChargeRewardItem>();
        row->Owner().SetName("Tier" + NumberText(i));
        row->Owner().SetOn(true);
        // Tells OnButtonDown which tier the pressed row belongs to.
        row->id1 = i;
        row->pressed =
            Weak(this, [this](int id1, int id2, Ref<Object> cell) { OnButtonDown(id1, id2, cell); });
        row->released = Weak(this, [this] { OnButtonUp(); });
        row->getButton->onClick.Add(this, [this, i] { BtnOfGetAward(i); });
        row->title->SetText("Recharge reach " + NumberText(Rebate(i).targetNum) + " yuan");
        row->ShowAwards(Rebate(i).awardsId, Rebate(i).awardsNum);
        // Rows are added in tier order, as Draw finds them by tier number.
        childList.push_back(row);
    }
}

void FestivalActivity_Charge::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump(festivalCNName); }

void FestivalActivity_Charge::Draw() {
    const List<bool> isGotAward = FestivalRecord::GetIsGotAward();
    for (int i = 0; i < ITEM_LENGTH; i++)
        childList[i]->ShowProgress(FestivalRecord::GetTotalPay(), Rebate(i).targetNum, isGotAward[i]);
}

void FestivalActivity_Charge::BtnOfGetAward(int id) {
    // The button can be pressed at any time, so the claim is checked here and not left to how the
    // row looks.
    if (!IsClaimable(id)) return;
    Deals::Buy(Claim(id));
    // The log counts from 1: tier 0 is reported as button 1.
    SendPageJumpManager::Instance()->SendButtonLog(festivalCNName, "领取返利按钮" + NumberText(id + 1));
}

void FestivalActivity_Charge::OnButtonDown(int id1, int id2, Ref<Object> parent) {
    // id2 is the place of the pressed award within the tier's list.
    ShowNameTip(nameShow, parent, Rebate(id1).awardsId[id2]);
}

void FestivalActivity_Charge::OnButtonUp() { HideNameTip(nameShow); }

// ---- The days

void FestivalActivity_ConCharge::OnCreated() {
    // awardId and awardNum need an entry for each cell.
    for (int day = 0; day < awardCell.Count(); day++) awardCell[day]->Show(awardId[day], awardNum[day]);
}

void FestivalActivity_ConCharge::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump("连续充值"); }

void FestivalActivity_ConCharge::Draw() {
    // These values index buttonSprite, so their order must match the sprites in the layout.
    enum Look { Locked, Claimable, Claimed };
    const int chargeDayCount = FestivalRecord::GetChargeCount();
    const List<bool> isGetAward = FestivalRecord::GetConChargeGot();
    // With a charge count of 1 and only day 0 claimed, day 0 shows Claimed, day 1 Claimable and
    // day 2 Locked. At -1 every day is locked.
    for (int day = 0; day < buttonImage.Count(); day++)
        buttonImage[day]->sprite = buttonSprite[chargeDayCount < day ? Locked
                                                : isGetAward[day]    ? Claimed
                                                                     : Claimable];
}

void FestivalActivity_ConCharge::BtnOfGetAward(int id) {
    if (IsClaimable(id)) Deals::Buy(Claim(id, {awardId[id], awardNum[id], 1}));
}
