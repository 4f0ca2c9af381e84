#include "hub/ui/ConsumeAndSettingManager.h"

#include "engine/ui/Label.h"
#include "items/ItemsManager.h"
#include "save/EnergysManager.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(ConsumeAndSettingManager, Component) {
    FIELD(Coins);
    FIELD(Diamonds);
    FIELD(Energy);
    FIELD(Countdown);
    OPERATION(Return);
    OPERATION(OpenSettings);
}

static std::string Count(Items item) { return std::to_string(ItemsManager::Instances()->GetItems(item)); }

void ConsumeAndSettingManager::UpdateCoins() { Coins->SetText(Count(Items::Gold)); }
void ConsumeAndSettingManager::UpdateDiamonds() { Diamonds->SetText(Count(Items::Diamond)); }
void ConsumeAndSettingManager::UpdateEnergy() {
    Ref<EnergysManager> energy = EnergysManager::Instance();
    Energy->SetText(Count(Items::Energy) + "/" + std::to_string(energy->MaxEnergys));
    bool counts = TimeDataManager::isServerTime && energy->GetEnergys() < energy->MaxEnergys;
    Countdown->Owner().SetOn(counts);
    if (counts) Countdown->SetText(TimeDataManager::CountDown(ToInt(energy->ShowTime)).substr(3));
}
void ConsumeAndSettingManager::UpdateAll() {
    UpdateCoins();
    UpdateDiamonds();
    UpdateEnergy();
}
void ConsumeAndSettingManager::OnFrame() {
    if (Time::Frame() % 10 == 0) UpdateEnergy();
}
void ConsumeAndSettingManager::Return() { UIManagerBase::Instances->MyReturn(); }
void ConsumeAndSettingManager::OpenSettings() {
    UIManagerBase::Instances->OpenPanel(PanelName::Setting_Window, true, true);
}
