#include "hub/ui/ConsumeAndSettingManager.h"

#include "engine/ui/Label.h"
#include "items/ItemsManager.h"
#include "save/EnergysManager.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(ConsumeAndSettingManager, Component) {
    FIELD_AS("Coins", CoinsText);
    FIELD_AS("Diamonds", DiamondsText);
    FIELD_AS("Energy", EnergysText);
    FIELD_AS("Countdown", CountDown);
    OPERATION(BtnOfOpenSetting);
}

static std::string Count(Items item) { return std::to_string(ItemsManager::Instances()->GetItems(item)); }

void ConsumeAndSettingManager::UpdateCoins() { CoinsText->SetText(Count(Items::Gold)); }
void ConsumeAndSettingManager::UpdateDiamonds() { DiamondsText->SetText(Count(Items::Diamond)); }
void ConsumeAndSettingManager::UpdateEnergy() {
    Ref<EnergysManager> energy = EnergysManager::Instance();
    EnergysText->SetText(Count(Items::Energy) + "/" + std::to_string(energy->MaxEnergys));
    bool counts = TimeDataManager::isServerTime && energy->GetEnergys() < energy->MaxEnergys;
    CountDown->Owner().SetOn(counts);
    if (counts) CountDown->SetText(TimeDataManager::CountDown(ToInt(energy->ShowTime)).substr(3));
}
void ConsumeAndSettingManager::UpdateAll() {
    UpdateCoins();
    UpdateDiamonds();
    UpdateEnergy();
}
void ConsumeAndSettingManager::OnFrame() {
    if (Time::Frame() % 10 == 0) UpdateEnergy();
}
void ConsumeAndSettingManager::BtnOfReturn() { UIManagerBase::Instances->MyReturn(); }
void ConsumeAndSettingManager::BtnOfOpenSetting() {
    UIManagerBase::Instances->OpenPanel(PanelName::Setting_Window, true, true);
}
void ConsumeAndSettingManager::OnShown() { UpdateAll(); }
void ConsumeAndSettingManager::OnHidden() {}
