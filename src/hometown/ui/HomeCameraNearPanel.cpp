#include "hometown/ui/HomeCameraNearPanel.h"

#include "hometown/ui/HomeAdvance_Window.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/TutorialStepAnaly.h"
#include "shell/ui/MButton.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(SliderHandler, Component) {
    FIELD(workingTips);
    FIELD(LastTime);
    FIELD(slider);
}
FIELDS(HomeCameraNearPanel, BasePanel<HomeCameraNearPanel>) {
    FIELD(topName);
    FIELD(buildName);
    FIELD(buildGrade);
    FIELD(buildDesc);
    FIELD(targetBuildingLv);
    FIELD(unOpened);
    FIELD(norParent);
    FIELD(workProcess);
    FIELD(levelup);
    FIELD(remake);
    FIELD(itemPool);
    FIELD(propPool);
    OPERATION(BtnOfLevelUp);
    OPERATION(BtnOfRemake);
    OPERATION(BtnOfSpeedUp);
    OPERATION(BtnOfAccess);
    OPERATION(ReturnUpperPanel);
}
FIELDS(HomeBuildingPanel, BasePanel<HomeBuildingPanel>) {
    FIELD(topName);
    FIELD(buildingName);
    FIELD(buildingGrade);
    FIELD(building);
    OPERATION(ReturnUpperPanel);
}

// ---- The bar

void SliderHandler::OnShown() {
    listening.To(HomeCameraNearPanel::StartProcess, this, &SliderHandler::SliderStart);
    listening.To(HomeCameraNearPanel::EndProcess, this, &SliderHandler::SliderEnd);
}

/// Stopped, or it would end the task of the building that is shown next.
void SliderHandler::OnHidden() {
    listening.Stop();
    startSign = false;
}

void SliderHandler::OnFrame() {
    time += Time::Delta();
    if (time < TIME_DELAY) return;
    time = 0;
    if (startSign) SliderProcessing();
}

void SliderHandler::SliderStart(int duration, int secondsLeft, HomeTaskType taskType) {
    constexpr float kLeastShown = 0.04f;
    auto whole = static_cast<float>(std::max(duration, 1));
    lastTime = static_cast<float>(secondsLeft);
    deltaTime = 1 / whole;
    workingTips->SetText(HomeTexts::Working(taskType));
    slider->SetValue(std::max((whole - lastTime) / whole, kLeastShown));
    LastTime->SetText(HomeTexts::Clock(secondsLeft));
    startSign = true;
}

void SliderHandler::SliderProcessing() {
    slider->SetValue(slider->Value() + deltaTime * TIME_DELAY);
    lastTime -= TIME_DELAY;
    bool over = slider->Value() >= 1;
    LastTime->SetText(HomeTexts::Clock(over ? 0 : ToInt(lastTime)));
    if (over) SliderEnd();
}

void SliderHandler::SliderEnd() {
    startSign = false;
    EndSliderProcess();
}

// ---- The close-up

void HomeCameraNearPanel::_OnEnable() {
    StartUpdateRefresh();
    listening.To(HometownDataManager::refreshInterface, this, &HomeCameraNearPanel::Refresh);
    listening.To(HomeAdvance_Window::StartAdvanceTask, this, &HomeCameraNearPanel::StartAdvanceTask);
    listening.To(SliderHandler::EndSliderProcess, this, &HomeCameraNearPanel::EndAdvanceProcess);
}

void HomeCameraNearPanel::_OnDisable() {
    CloseAllBtn();
    if (auto scene = HomeDisplayManager::Instance)
        scene->SetLayer(curType, HomeDisplayManager::DEFAULT_LAYER);
    listening.Stop();
}

void HomeCameraNearPanel::OnFrame() {
    if (std::exchange(needRefesh, false)) UpdateRefresh();
}

void HomeCameraNearPanel::UpdateRefresh() {
    Refresh();
    if (HomeDisplayManager::Instance && !TutorialStepAnaly::TutorialPlaying)
        HomeDisplayManager::Instance->SetLayer(curType, HomeDisplayManager::HOME_LAYER);
}

void HomeCameraNearPanel::Refresh() {
    RefreshData();
    if (CheckLocked()) return;
    RefreshProperty();
    CheckProcess();
}

void HomeCameraNearPanel::RefreshData() {
    curType = Hometown().curHomeBuilding;
    advanceTask = Hometown().HaveAdvanceTaskWithReturn(curType);
    curHomeBuilding = Hometown().GetHomeBuildingData(curType);
}

bool HomeCameraNearPanel::CheckLocked() {
    bool isLocked = Hometown().IsAboveTower(*curHomeBuilding);
    norParent->SetOn(!isLocked);
    unOpened->SetOn(isLocked);
    if (!isLocked) return false;
    targetBuildingLv->SetText("Need " + Hometown().GetHomeBuildingData(HomeBuildingType::Tower)->curName +
                              " " + NumberText(curHomeBuilding->tarLv) + " level");
    topName->SetText(TIPS_LOCKED);
    return true;
}

void HomeCameraNearPanel::RefreshProperty() {
    topName->SetText(curHomeBuilding->curName);
    buildName->SetText(curHomeBuilding->curName);
    buildDesc->SetText(curHomeBuilding->desc);
    buildGrade->SetText(NumberText(curHomeBuilding->level) + "/" + NumberText(curHomeBuilding->maxLv));
    propPool->Show(*curHomeBuilding);
    buildBreak = Hometown().GetCurBuildingBreak();
    if (buildBreak) itemPool->Show(buildBreak->ItemShow);
}

void HomeCameraNearPanel::CheckProcess() {
    ShowWork(advanceTask != nullptr);
    if (!advanceTask) return CheckBtnsConditions();
    StartProcessForAdvance();
}

void HomeCameraNearPanel::StartProcessForAdvance() {
    StartProcess(advanceTask->durationTime, HometownDataManager::SecondsLeft(*advanceTask),
                 advanceTask->taskType);
}

void HomeCameraNearPanel::CheckBtnsConditions() {
    bool atCap = curHomeBuilding->level >= curHomeBuilding->maxLv;
    levelup->SetEnable(!atCap);
    remake->SetEnable(atCap && buildBreak && curHomeBuilding->changeLv < buildBreak->BreakMax);
}

void HomeCameraNearPanel::ShowWork(bool working) {
    workProcess->SetOn(working);
    levelup->Owner().SetOn(!working);
    remake->Owner().SetOn(!working);
}

void HomeCameraNearPanel::CloseAllBtn() {
    norParent->SetOn(false);
    unOpened->SetOn(false);
    ShowWork(false);
}

void HomeCameraNearPanel::OpenWindowWithType(HomeTaskType type) {
    if (type == HomeTaskType::无) return;
    Hometown().isLvlWindow = type == HomeTaskType::Upgrade;
    InterfaceJump(PanelName::HomeAdvance_Window);
}

void HomeCameraNearPanel::StartAdvanceTask() {
    Hometown().AddAdvanceTask(curType,
                              Hometown().isLvlWindow ? HomeTaskType::Upgrade : HomeTaskType::Transformation);
    RefreshProcess();
}

void HomeCameraNearPanel::RefreshProcess() {
    advanceTask = Hometown().HaveAdvanceTaskWithReturn(curType);
    if (advanceTask) CheckProcess();
}

void HomeCameraNearPanel::EndAdvanceProcess() {
    ShowWork(false);
    Hometown().ClearAdvanceTask(curType);
    Refresh();
}

void HomeCameraNearPanel::BtnOfSpeedUp() {
    if (!advanceTask) return;
    HometownDataManager::OpenSpeedUpWindow(curType, HomeSpeedType::Building, 0, advanceTask->startTime,
                                           advanceTask->durationTime,
                                           Weak(this, [this] { RefreshProcess(); }));
}

void HomeCameraNearPanel::BtnOfAccess() {
    InterfaceJump(PanelName::HomeBuildingPanel);
    UIManagerBase::Instances->DeletePanel(PanelName::HomeCameraNearPanel);
}

void HomeCameraNearPanel::ReturnUpperPanel() {
    if (auto scene = HomeDisplayManager::Instance) scene->CameraFarAway(PanelName::HomeCameraNearPanel);
}

// ---- Inside a building

void HomeBuildingPanel::_OnEnable() {
    if (curDisplayNum != kNoView) return;
    buildingType = Hometown().curHomeBuilding;
    OpenBuildingWindow();
}

void HomeBuildingPanel::_OnDisable() {
    for (auto& view : building) view->SetOn(false);
    curDisplayNum = kNoView;
}

void HomeBuildingPanel::OpenBuildingWindow() {
    if (!building.HasIndex(PlaceOf(buildingType))) return;
    building[PlaceOf(std::min(buildingType, HomeBuildingType::FirstPort))]->SetOn(true);
    curDisplayNum = PlaceOf(buildingType);
    ReadTopName();
}

/// The command tower's view has texts of its own for name and level.
void HomeBuildingPanel::ReadTopName() {
    auto record = Hometown().GetCurHomeBuildingData();
    topName->SetText(record->curName);
    buildingName->SetText(record->curName);
    buildingGrade->SetText(HomeTexts::Grade(*record));
    for (auto& text : {buildingName, buildingGrade})
        text->Owner().SetOn(buildingType != HomeBuildingType::Tower);
}

void HomeBuildingPanel::ReturnUpperPanel() {
    if (auto scene = HomeDisplayManager::Instance) scene->CameraFarAway(PanelName::HomeBuildingPanel);
}
