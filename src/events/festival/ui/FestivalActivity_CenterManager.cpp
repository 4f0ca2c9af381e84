/*
 * Runs the festival centre: picks the tab to open, counts down to the end and shows dots where a
 * reward waits. kClaimTabs pairs tabs with their checks and feeds both the main panel's dot and
 * the dots on the tabs. The period comes from the inherited FestivalRecord.
 */
#include "events/festival/ui/FestivalActivity_CenterManager.h"

#include "engine/ui/Label.h"
#include "events/festival/ui/FestivalActivity_Charge.h"
#include "events/festival/ui/FestivalGames.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Say.h"

FIELDS(FestivalActivity_CenterManager, BasePanel<FestivalActivity_CenterManager, TabHost>) {
    FIELD(remainTime);
    FIELD(title);
    OPERATION(BtnOfSelectGift);
}

// Leaves out the values 2 to 6, from the wheel to the wishes. Tabs 0 and 1 and those from 7 on
// remain.
bool FestivalActivity_CenterManager::CheckButtonActive(FESTIVAL_ENUM gift) {
    return gift < FESTIVAL_ENUM::DiamondWheel || gift > FESTIVAL_ENUM::Wishes;
}

/// A tab on which something may wait to be claimed.
struct ClaimTab {
    FESTIVAL_ENUM tab;
    bool (*isDue)();
};
static constexpr ClaimTab kClaimTabs[] = {
    {FESTIVAL_ENUM::ChargeRebate, &FestivalActivity_Charge::CanShowRedpoint},
    {FESTIVAL_ENUM::ChargeStreak, &FestivalActivity_ConCharge::CanShowRedpoint},
    {FESTIVAL_ENUM::RedPackets, &FestivalActivity_RedPackage::CanShowRedpoint}};

bool FestivalActivity_CenterManager::CanShowRedDot() {
    return TimeDataManager::isServerTime && std::ranges::any_of(kClaimTabs, [](auto& claim) {
               // A reward on a tab that is not offered must not light the dot, since the player
               // could not reach it.
               return CheckButtonActive(claim.tab) && claim.isDue();
           });
}

void FestivalActivity_CenterManager::_OnEnable() {
    // Taking the request also clears it, so the next plain opening returns to the last tab used.
    FESTIVAL_ENUM wanted = std::exchange(nextGiftId, FESTIVAL_ENUM::None);
    SelectGift(wanted == FESTIVAL_ENUM::None ? lastGiftId : wanted);
    title->SetOn(true);
}

void FestivalActivity_CenterManager::SelectGift(FESTIVAL_ENUM buttonId) {
    ShowTab(static_cast<int>(buttonId));
    lastGiftId = buttonId;
}

void FestivalActivity_CenterManager::OnFrame() {
    const bool isAnnounced = endTime != DateTime();  // else the centre can only be looked at
    // Without an announced period IsRunning says nothing useful, so the panel closes only when an
    // end is known.
    if (isAnnounced && !IsRunning()) {
        Tell("The festival is over.");
        return HidePanelSelf();
    }
    // Held at zero, so that an end already past does not show negative time.
    const TimeSpan left = std::max<TimeSpan>(endTime - TimeDataManager::NowTime(), {});
    remainTime->SetText("Remaining time: " + NumberText(left.Days()) + " day " + NumberText(left.Hours()) +
                        " when " + NumberText(left.Minutes()) + " points");
}

void FestivalActivity_CenterManager::SetRedPoint() {
    Guard("festival dots", [this] {
        for (auto [tab, isDue] : kClaimTabs) ShowDot(static_cast<int>(tab), isDue());
    });
}
