/*
 * Runs two panels: the close-up of one building, with its growth buttons or its running task, and
 * the view inside a building. Both take the building from the hometown's current choice when they
 * are enabled. In the close-up, Draw fetches the records that the buttons and the update in each
 * frame then use, so a change in the data shows up there after the next Draw. Going back from
 * either panel is left to the scene, which closes the panel and flies the camera out.
 */
#include "hometown/ui/HomeCameraNearPanel.h"

#include "hometown/ui/HomeDisplayManager.h"
#include "hub/TutorialStepAnaly.h"
#include "items/Deals.h"
#include "items/ui/Cost.h"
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

void SliderHandler::Show(const AdvanceTask& task) {
    // Keeps a sliver of the bar visible at the start: in a task of 600 seconds, 12 seconds give
    // 0.02 and are shown as 0.04, while 60 seconds give the true 0.1.
    constexpr float kLeastShown = 0.04f;
    workingTips->SetText(HomeTexts::Working(task.taskType));
    slider->SetValue(std::max(ShareDone(task), kLeastShown));
    LastTime->SetText(HomeTexts::Clock(HometownDataManager::SecondsLeft(task)));
}

// ---- The close-up

void HomeCameraNearPanel::_OnEnable() {
    curType = Hometown().curHomeBuilding;
    isNew = true;
}

void HomeCameraNearPanel::_OnDisable() {
    // Puts the building back on its usual layer when the panel goes away. The scene may already be
    // gone by then, hence the check.
    if (auto scene = HomeDisplayManager::Instance)
        scene->SetLayer(curType, HomeDisplayManager::DEFAULT_LAYER);
}

void HomeCameraNearPanel::OnFrame() {
    // The exchange stands first, so the flag is spent even if the scene is missing or the tutorial
    // plays. The layer is therefore set at most once per enabling, and during the tutorial it is
    // not set here at all.
    if (std::exchange(isNew, false) && HomeDisplayManager::Instance && !TutorialStepAnaly::TutorialPlaying)
        HomeDisplayManager::Instance->SetLayer(curType, HomeDisplayManager::HOME_LAYER);
    if (!advanceTask) return;
    workProcess->Show(*advanceTask);
    if (HometownDataManager::CheckAdvanceTask(*advanceTask)) Hometown().ClearAdvanceTask(curType);
}

void HomeCameraNearPanel::Draw() {
    // Null stands for no running task; the update in each frame, the speed-up button and
    // CheckProcess all test for it.
    advanceTask = Hometown().HaveAdvanceTask(curType) ? Hometown().GetAdvanceTaskForType(curType) : nullptr;
    curHomeBuilding = Hometown().GetHomeBuildingData(curType);
    // A locked building shows only the locked group, so its properties and buttons need no
    // refresh.
    if (CheckLocked()) return;
    // Must precede CheckProcess, which through CheckBtnsConditions reads the buildBreak fetched
    // here.
    RefreshProperty();
    CheckProcess();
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
    const bool working = advanceTask != nullptr;
    // The bar and the two growth buttons exclude each other, so a second task cannot be started
    // from here while one runs.
    workProcess->Owner().SetOn(working);
    levelup->Owner().SetOn(!working);
    remake->Owner().SetOn(!working);
    if (working)
        workProcess->Show(*advanceTask);
    else
        CheckBtnsConditions();
}

void HomeCameraNearPanel::CheckBtnsConditions() {
    // The two buttons are never enabled together. At level 9 of 10 only the upgrade is open; at 10
    // of 10 only the transformation, and that only while a further stage exists. At the last
    // stage's cap both are off.
    bool atCap = curHomeBuilding->level >= curHomeBuilding->maxLv;
    levelup->SetEnable(!atCap);
    if (const auto next = HomeTables::GetBuildingLevel(curHomeBuilding->id, curHomeBuilding->level + 1)) {
        List<GoodsInfo> price = Deals::GoodsOf(next->ItemId, next->ItemNum);
        // The currency joins the items as one more entry, so that a single list carries the whole
        // price.
        price.emplace_back(next->PriceType, next->Price, 1);
        Cost::Promise(&levelup->Owner(), price);
    }
    remake->SetEnable(atCap && buildBreak && curHomeBuilding->changeLv < buildBreak->BreakMax);
}

void HomeCameraNearPanel::OpenWindowWithType(HomeTaskType type) {
    if (type == HomeTaskType::None) return;
    // Set before the jump, because HomeAdvance_Window copies this flag when it is enabled.
    Hometown().isLvlWindow = type == HomeTaskType::Upgrade;
    InterfaceJump(PanelName::HomeAdvance_Window);
}

void HomeCameraNearPanel::BtnOfSpeedUp() {
    if (!advanceTask) return;
    HometownDataManager::OpenSpeedUpWindow(curType, HomeSpeedType::Building, 0, advanceTask->startTime,
                                           advanceTask->durationTime, {});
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
    // A view that is still open is kept. Disabling resets the number, so the next enabling picks
    // up the newly chosen building.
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
    // Every type from FirstPort onwards shares the first airport's view, so the airports must stay
    // last in the type's order. If FirstPort stood at place 5, place 7 would switch on view 5,
    // while curDisplayNum would still record 7.
    building[PlaceOf(std::min(buildingType, HomeBuildingType::FirstPort))]->SetOn(true);
    curDisplayNum = PlaceOf(buildingType);
}

/// The command tower's view has texts of its own for name and level.
void HomeBuildingPanel::Draw() {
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
