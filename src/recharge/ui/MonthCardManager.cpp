// The month cards' tab and their pop-up.
#include "recharge/ui/MonthCardManager.h"

#include "engine/ui/Controls.h"
#include "heroes/FragmentChoice.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/MonthCardGift.h"
#include "save/MPlayerPrefs.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(MonthCardManager, Component) {
    FIELD(DiamondBuyButton);
    FIELD(DebrisBuyButton);
    FIELD(DiamondGetButton);
    FIELD(DebrisGetButton);
    FIELD(DiamondGetText);
    FIELD(DebrisGetText);
    FIELD(DiamondTime);
    FIELD(DebrisTime);
    FIELD(diamondRedDot);
    FIELD(debrisRedDot);
    OPERATION(BtnBuyCard);
    OPERATION(BtnGetCard);
}
FIELDS(MonthCardGift, PanelBase) { OPERATION(BtnIfBuyMonthCard); }

namespace {

constexpr int kDiamondCard = MonthCardSystem::kDiamondCard, kFragmentCard = MonthCardSystem::kFragmentCard;

// The purpose is set before the panel opens, so the choice already knows it serves the month card.
// Both the tab's claim button and the pop-up's purchase end here.
void ChooseFragments() {
    FragmentChoice::OnShow(FragmentChoice::kMonthCard);
    UIManagerBase::Instances->OpenPanel(PanelName::GetHeroFragment_Window, true, true);
}

// Each unit is the remainder after the larger ones, not a total: 93784 seconds give "1d2h3m4s".
std::string CountdownText(double seconds) {
    const TimeSpan left = TimeSpan::FromSeconds(seconds);
    return NumberText(left.Days()) + "d" + NumberText(left.Hours()) + "h" + NumberText(left.Minutes()) + "m" +
           NumberText(left.Seconds()) + "s";
}

}  // namespace

// ---- The tab

struct MonthCardManager::Card {
    Ref<Object> buy;
    Ref<Button> claim;
    Ref<Label> claimText, time;
    Ref<Object> dot;
    const char* reward;
    // Refers to the manager's diamondRT or debrisRT, so writing through a const Card changes the
    // manager's own countdown. A Card must therefore not outlive the manager.
    double& left;

    void ShowRunning(bool runs) const {
        buy->SetOn(!runs);
        claim->Owner().SetOn(runs);
        time->Owner().SetOn(runs);
    }
};

// Any ID other than the diamond card's is treated as the fragment card.
MonthCardManager::Card MonthCardManager::CardOf(int ID) {
    if (ID == kDiamondCard)
        return {DiamondBuyButton, DiamondGetButton, DiamondGetText,
                DiamondTime,      diamondRedDot,    "<size=28>Get 100 diamonds</size>",
                diamondRT};
    return {DebrisBuyButton, DebrisGetButton, DebrisGetText,
            DebrisTime,      debrisRedDot,    "<size=25>Get 20 hero fragments</size>",
            debrisRT};
}

void MonthCardManager::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump("月卡界面"); }

// Takes the state of both cards from MonthCardSystem and overwrites the local countdowns, so
// whatever drift OnFrame has gathered ends here.
void MonthCardManager::Draw() {
    for (int ID : {kDiamondCard, kFragmentCard}) {
        const Card card = CardOf(ID);
        const bool claimed = MonthCardSystem::QueryBoolGet(ID);
        card.left = MonthCardSystem::Instance()->CalculateCardReminingTime(ID);
        card.ShowRunning(card.left > 0);
        card.claim->SetInteractable(!claimed);
        card.claimText->SetText(claimed ? "<size=35>Received</size>" : card.reward);
        card.time->SetText(CountdownText(card.left));
        card.dot->SetOn(TimeDataManager::isServerTime && MonthCardSystem::IsDue(ID));
    }
}

// Counts down locally between two draws. Real time is used, so the countdown does not depend on
// the speed of the game's time.
void MonthCardManager::OnFrame() {
    for (int ID : {kDiamondCard, kFragmentCard}) {
        const Card card = CardOf(ID);
        // ShowRunning turns the time label on only for a running card, so the label's own switch
        // tells whether there is anything to count.
        if (!card.time->Owner().IsOnSelf()) continue;
        card.left -= Time::RealDelta();
        card.time->SetText(CountdownText(card.left));
        // Below zero the system is asked again. With 0.01 seconds left, a frame of 0.02 gives
        // -0.01 and a redraw; if the card is over, its label goes off and the next frame skips it.
        if (card.left < 0) Draw();
    }
}

// Static, so it can be asked without an open tab. It uses the same test as the dots in Draw: no
// dot before the server's time is known.
bool MonthCardManager::CanShowRedpoint() {
    if (!TimeDataManager::isServerTime) return false;
    Ref<MonthCardSystem> cards = MonthCardSystem::Instance();
    return cards->IsDue(kDiamondCard) || cards->IsDue(kFragmentCard);
}

void MonthCardManager::BtnBuyCard(int ID) { MonthCardSystem::BuyMonthCard(ID); }

// The diamond card pays out directly, while the fragment card first lets the player choose the
// fragments.
void MonthCardManager::BtnGetCard(int ID) {
    if (ID == kDiamondCard)
        MonthCardSystem::GetMonthCard(ID);
    else
        ChooseFragments();
}

// ---- The pop-up

void MonthCardGift::_OnEnable() { AddShowCount(); }
void MonthCardGift::_OnDisable() { RunOnClose(); }

void MonthCardGift::BtnIfBuyMonthCard() {
    // The window may be gone when the purchase completes, so it is tested before it is hidden. The
    // choice of fragments opens in either case.
    MonthCardSystem::BuyMonthCard(kFragmentCard, [window = Ref(this)] {
        if (window) window->HidePanelSelf();
        ChooseFragments();
    });
}
