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

static constexpr auto ShowChargeAwardRedDot = &FestivalActivity_Charge::CanShowRedpoint,
                      ShowDiamondRotaryRedPoint = &FestivalActivity_DiamondRotary::CanShowRedpoint,
                      ShowConChargeRedPoint = &FestivalActivity_ConCharge::CanShowRedpoint,
                      ShowRedBagRedPoint = &FestivalActivity_RedPackage::CanShowRedpoint;

bool FestivalActivity_CenterManager::CanShowRedDot() {
    return TimeDataManager::isServerTime &&
           (ShowChargeAwardRedDot() || ShowDiamondRotaryRedPoint() || ShowConChargeRedPoint());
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
        ShowDot(static_cast<int>(FESTIVAL_ENUM::充值返利), ShowChargeAwardRedDot());
        ShowDot(static_cast<int>(FESTIVAL_ENUM::节日红包), ShowRedBagRedPoint());
    });
}
