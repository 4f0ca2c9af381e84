/*
 * Lets the player choose how many units of one restorer to use, and uses them through Deals. The
 * choice is bounded by two numbers, the units held and the uses left today. Draw fits the choice
 * to both again, since either may have shrunk since the last drawing.
 */
#include "items/ui/UseEnergyPowerManager.h"

#include "engine/ui/Controls.h"
#include "items/Counts.h"
#include "items/Deals.h"
#include "items/Restorers.h"
#include "items/VipTowerSys.h"
#include "items/rows/ItemData.h"
#include "items/ui/ItemGrid.h"
#include "save/MPlayerPrefs.h"
#include "sdk/KXSDKManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(UseEnergyPowerManager, BasePanel<UseEnergyPowerManager>) {
    FIELD(EnergyPowerName);
    FIELD(EnergyPowerIcon);
    FIELD(EnergyPowerCount);
    FIELD(EnergyCount);
    FIELD(ChoiceEnergyPowerSlider);
    FIELD(ChoiceEnergyPowerText);
    FIELD(BtnAdd);
    FIELD(BtnReduce);
    FIELD(BtnMax);
    OPERATION(ClickAddOrReduce);
    OPERATION(ClickSuerUse);
    OPERATION(ClickCancel);
}

static constexpr int kLevelWithoutOffer = 10;

static int UsesADay() { return VipTowerSys::GetVipBouns().addEnergyTimes; }

int UseEnergyPowerManager::RemainTimes() { return Restorers::UsesLeft(UsesADay()); }

void UseEnergyPowerManager::TellLimit() {
    // From this VIP level on there is just the message, without the way to the recharge panel.
    if (VipTowerSys::VipLevel() >= kLevelWithoutOffer) return Tell("The number of uses is not enough today");
    auto recharge = [] { UIManagerBase::Instances->OpenPanel(PanelName::ChargePanel_Window, true, true); };
    OfferWay("今日使用次数已不足\n是否提高至尊等级增加使用次数？", "vip", recharge);
}

void UseEnergyPowerManager::_OnEnable() {
    if (auto sdk = KXSDKManager::Instance(); sdk && sdk->sdkInstance) sdk->sdkInstance->OnGamePause();
    ChoicedEnergyCount = 1;
}

void UseEnergyPowerManager::Draw() {
    const ItemData& restorer = *EnergyPowerData;
    const int remainTimes = RemainTimes();
    // Must come before the texts, which are computed from it. With 3 chosen, 5 held and 2 uses
    // left, the choice becomes 2.
    ChoicedEnergyCount = std::min({ChoicedEnergyCount, restorer.Amount, remainTimes});
    EnergyPowerName->SetText(restorer.ItemName);
    ItemGrid::ShowFramed(EnergyPowerIcon, restorer.ItemID);
    EnergyPowerCount->SetText(NumberText(restorer.Amount - ChoicedEnergyCount));
    EnergyCount->Owner().SetOn(ChoicedEnergyCount > 0);
    EnergyCount->SetText("+" + NumberText(CappedProduct(ChoicedEnergyCount, restorer.Value)));
    // The slider shows the share of today's remaining uses: 1 of 4 is 0.25. With none left it is
    // 0, which avoids dividing by zero.
    ChoiceEnergyPowerSlider->SetValue(
        remainTimes > 0 ? static_cast<float>(ChoicedEnergyCount) / static_cast<float>(remainTimes) : 0);
    ChoiceEnergyPowerText->SetText(NumberText(remainTimes) + " times can still be used today");
    BtnReduce->SetInteractable(ChoicedEnergyCount > 0);
    BtnAdd->SetInteractable(ChoicedEnergyCount != restorer.Amount);
    BtnMax->SetInteractable(ChoicedEnergyCount != restorer.Amount);
}

void UseEnergyPowerManager::ClickAddOrReduce(int addOrReduceCount) {
    const int held = EnergyPowerData->Amount, remainTimes = RemainTimes();
    const int wanted =
        addOrReduceCount == 0 ? std::min(held, remainTimes) : CappedSum(ChoicedEnergyCount, addOrReduceCount);
    // The limit is mentioned when the uses run out before the stock. With 5 held, 2 left and 2
    // chosen, one more asks for 3: the player is told, and the choice stays 2. With 2 held and 5
    // left it stays 2 without a word.
    if (wanted > remainTimes && remainTimes < held) TellLimit();
    ChoicedEnergyCount = std::clamp(wanted, 0, std::min(held, remainTimes));
    Draw();
}

void UseEnergyPowerManager::ClickSuerUse() {
    // Tested before the choice, because with no uses left Draw would set the choice to 0 and the
    // player would be asked to select something.
    if (RemainTimes() == 0) return TellLimit();
    Draw();  // fewer may be left than were chosen
    if (ChoicedEnergyCount == 0) return Tell("You have not select a recovery agent, please select first");
    const bool used = Deals::Buy(Restorers::Use(*EnergyPowerData, ChoicedEnergyCount, UsesADay()),
                                 [this] { HidePanelSelf(); });
    MDebug::Log(used ? "使用成功添加体力" : "使用失败");
}
