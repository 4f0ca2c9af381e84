// What the hometown's model opens and shows for its panels.
#include "hometown/HometownDataManager.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hometown/ui/HomeReward_Window.h"
#include "hometown/ui/HomeSpeedUp_Window.h"
#include "hub/TutorialStepAnaly.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

void HometownDataManager::BtnOfBuildBackToMain() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    panels->HidePanel(PanelName::HomeBuildingPanel);
    // Follows the hiding, so the building panel is removed and not just switched off before the
    // camera panel opens.
    panels->DeletePanel(PanelName::HomeBuildingPanel);
    panels->OpenPanel(PanelName::HomeCameraNearPanel, true, true);
    if (HomeDisplayManager::Instance && !TutorialStepAnaly::TutorialPlaying)
        HomeDisplayManager::Instance->SetLayer(curHomeBuilding, HomeDisplayManager::HOME_LAYER);
}

void HometownDataManager::ShowChildren(int num, const Object& cell, Object& parent) {
    MDebug::Log(parent.Name());
    // Only the missing cells are copied, and spare ones are switched off below, not destroyed.
    // With 2 children and num 3, one copy is made, its name ending in 2; a later call with 1
    // leaves two of them off. Each child of parent counts as a cell, so nothing else may lie under
    // it.
    for (int i = parent.ChildCount(); i < num; i++) cell.Copy(&parent)->SetName(cell.Name() + NumberText(i));
    for (int i = 0; i < parent.ChildCount(); i++) parent.Child(i)->SetOn(i < num);
}

void HometownDataManager::OpenRewardWindow(const List<int>& itemIds) {
    // The items are handed over first, so that they are there when the panel opens.
    HomeReward_Window::ItemDecorate(itemIds);
    Open(PanelName::HomeReward_Window);
}

void HometownDataManager::OpenSpeedUpWindow(HomeBuildingType buildType, HomeSpeedType type, int taskId,
                                            int64_t startTime, int durationTime, Callback<> ac) {
    HomeSpeedUp_Window::DecorateData(GetSpeendList(type), startTime, durationTime, buildType, type, taskId,
                                     ac);
}
