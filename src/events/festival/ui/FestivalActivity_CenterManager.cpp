#include "events/festival/ui/FestivalActivity_CenterManager.h"

#include "engine/ui/Label.h"
#include "events/festival/ui/FestivalActivity_Charge.h"
#include "events/festival/ui/FestivalGames.h"
#include "shell/TimeDataManager.h"

FIELDS(FestivalActivity_CenterManager, BasePanel<FestivalActivity_CenterManager, TabHost>) {
    FIELD(remainTime);
    FIELD(title);
    OPERATION(BtnOfSelectGift);
}

bool FestivalActivity_CenterManager::CheckButtonActive(FESTIVAL_ENUM gift) {
    return gift < FESTIVAL_ENUM::钻石转盘 || gift > FESTIVAL_ENUM::许愿;
}

/// A tab on which something may wait to be claimed.
struct ClaimTab {
    FESTIVAL_ENUM tab;
    bool (*isDue)();
};
static constexpr ClaimTab kClaimTabs[] = {
    {FESTIVAL_ENUM::充值返利, &FestivalActivity_Charge::CanShowRedpoint},
    {FESTIVAL_ENUM::限时连充, &FestivalActivity_ConCharge::CanShowRedpoint},
    {FESTIVAL_ENUM::节日红包, &FestivalActivity_RedPackage::CanShowRedpoint}};

bool FestivalActivity_CenterManager::CanShowRedDot() {
    return TimeDataManager::isServerTime && std::ranges::any_of(kClaimTabs, [](auto& claim) {
               return CheckButtonActive(claim.tab) && claim.isDue();
           });
}

void FestivalActivity_CenterManager::_OnEnable() {
    FESTIVAL_ENUM wanted = std::exchange(nextGiftId, FESTIVAL_ENUM::无);
    SelectGift(wanted == FESTIVAL_ENUM::无 ? lastGiftId : wanted);
    title->SetOn(true);
}

void FestivalActivity_CenterManager::SelectGift(FESTIVAL_ENUM buttonId) {
    ShowTab(static_cast<int>(buttonId));
    lastGiftId = buttonId;
}

void FestivalActivity_CenterManager::OnFrame() {
    TimeSpan left = endTime - TimeDataManager::NowTime();
    remainTime->SetText("Remaining time: " + NumberText(left.Days()) + " day " + NumberText(left.Hours()) +
                        " when " + NumberText(left.Minutes()) + " points");
}

void FestivalActivity_CenterManager::SetRedPoint() {
    Guard("festival dots", [this] {
        for (auto [tab, isDue] : kClaimTabs) ShowDot(static_cast<int>(tab), isDue());
    });
}
