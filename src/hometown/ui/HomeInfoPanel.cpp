/*
 * Puts a label over each building model of the hometown, places the tutorial's buttons, and leads
 * into a building or back to the main scene. When the panel is enabled it takes the models from
 * HomeDisplayManager, pairs each with a label from its pool and draws it. After that a label works
 * by itself: on each frame it moves its task's bar, ends a task whose bar is full, and redraws if
 * it was asked to. Unlock messages and the way out run as routines, since both have to wait.
 */
#include "hometown/ui/HomeInfoPanel.h"

#include "engine/render/Camera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/TutorialStepAnaly.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(HomeUIUnit, Component) {
    FIELD(buildName);
    FIELD(buildLv);
    FIELD(opensAt);
    FIELD_OPTIONAL(slider);
    FIELD(process);
    FIELD(display);
    FIELD(locked);
    FIELD(content);
    FIELD(gift);
    OPERATION(BtnOfEnter);
    OPERATION(BtnOfGift);
}
FIELDS(HomeInfoPanel, BasePanel<HomeInfoPanel>) {
    FIELD(topName);
    FIELD(uiUnit);
    FIELD(uiParent);
    FIELD(teachBtns);
    OPERATION(BtnOfBackToMain);
    OPERATION(BtnOfTestForClearDatas);
}

// Goes from the model's world position to a screen pixel, and from there to the parent's own
// coordinates. The rise is added last, so it counts in the parent's units, not in pixels. The
// caller has to make sure that HomeDisplayManager::Instance is there.
static void PlaceOver(Object& onScreen, const Object& model, float rise) {
    Vec3 pixel = HomeDisplayManager::Instance->mainCam->WorldToScreen(model.Position());
    Vec2 at = LocalPointOf(*onScreen.Parent(), {pixel.x, pixel.y});
    onScreen.SetLocalPosition({at.x, at.y + rise, 0});
}

// ---- A label

void HomeUIUnit::OnFrame() {
    if (updateProcess) UpdateProcess();
    // The flag falls before Draw runs: several requests in one frame cost one redraw, and a
    // request made during Draw is kept for the next frame.
    if (std::exchange(needRefresh, false)) Draw();
}

void HomeUIUnit::BtnOfEnter() {
    if (HomeDisplayManager::Instance) HomeDisplayManager::Instance->CameraNear(homeType);
}

// The order matters. RefreshData fetches the records that the rest reads, and CheckHaveAdvance
// sets updateProcess, by which RefreshDisplay chooses between the working text and the level.
void HomeUIUnit::Draw() {
    MoveWithCamera();
    RefreshData();
    // The tower itself is open whatever its level; the other buildings are measured against it.
    bool open = homeType == HomeBuildingType::Tower || !Hometown().IsAboveTower(*buildingData);
    locked->SetOn(!open);
    display->SetOn(open);
    content->SetEnabled(open);
    gift->SetOn(open && Hometown().GetIconState(homeType) && !TutorialStepAnaly::TutorialPlaying);
    opensAt->SetText("Tower level " + NumberText(buildingData->tarLv));
    CheckHaveAdvance();
    RefreshDisplay();
}

void HomeUIUnit::MoveWithCamera() {
    if (root && HomeDisplayManager::Instance) PlaceOver(Owner(), *root, 0);
}

void HomeUIUnit::RefreshData() {
    // A type without a building id falls back to the tower, so that the lookups below get a type
    // that has a record.
    if (GetBuildingIdForType(homeType) == 0) homeType = HomeBuildingType::Tower;
    curAdvanceTask = Hometown().GetAdvanceTaskForType(homeType);
    buildingData = Hometown().GetHomeBuildingData(homeType);
}

void HomeUIUnit::RefreshDisplay() {
    buildName->SetText(buildingData->curName);
    buildLv->SetText(updateProcess ? HomeTexts::Working(curAdvanceTask->taskType)
                                   : "Level " + NumberText(buildingData->level));
    FitSize(TextLength(buildingData->curName));
}

// The width follows the number of characters and the height stays: a name of 10 characters gets a
// width of 120. The layout is arranged at once, so that the content fits the new width.
void HomeUIUnit::FitSize(int strCount) {
    constexpr float kCharacterWidth = 12;
    ScreenBox& nameRect = *buildName->Owner().GetBox();
    nameRect.SetSize({kCharacterWidth * static_cast<float>(strCount), nameRect.Size().y});
    Layout::ArrangeNow(content->Owner());
}

void HomeUIUnit::CheckHaveAdvance() {
    // A start time of 0 means that no task runs. A label without the optional slider never follows
    // a task, so it goes on showing the level.
    updateProcess = slider && curAdvanceTask->startTime != 0;
    process->SetOn(updateProcess);
}

void HomeUIUnit::UpdateProcess() {
    float share = ShareDone(*curAdvanceTask);
    slider->SetValue(share);
    if (share >= 1) EndProcess();
}

void HomeUIUnit::EndProcess() {
    process->SetOn(false);
    // Has to be false from here on, or OnFrame would end the task again on the next frame.
    updateProcess = false;
    Hometown().ClearAdvanceTask(homeType);
}

// ---- The panel

void HomeInfoPanel::Initial() {
    topName->SetText("Lumar Airport");
    // Label positions are worked out from the screen, so a new size makes them stale. The labels
    // are only marked here and redraw in their own OnFrame.
    uiParent->GetBox()->onResize.Add(this, [this] {
        for (auto& label : uiPool) label->NeedRefresh();
    });
}

void HomeInfoPanel::_OnEnable() {
    InitialWithUI();
    if (Hometown().homeTeach) Hometown().StartHomeTeach();
    Hometown().CheckAPTaskGoing();
    UIGameManager::Instance()->SetCover_MainMask(false);
    StartRoutine(UnlockTips());
}

void HomeInfoPanel::_OnDisable() { ClearTeaching(); }

void HomeInfoPanel::InitialWithUI() {
    // Without a HomeDisplayManager the list is empty, and no label is drawn.
    uiRoots = HomeDisplayManager::Instance ? HomeDisplayManager::Instance->homeModels : List<Ref<Object>>();
    HometownDataManager::AutoCreateItems(uiRoots.Count(), uiUnit, uiPool, uiParent);
    for (int i = 0; i < uiRoots.Count(); i++) {
        // Model and record are paired by place, so both lists need the same order, and there must
        // be a record for each model. Type and root have to be set before Draw, which uses both.
        uiPool[i]->homeType = Hometown().GetHomeBuildingDatas()[i]->Kind();
        uiPool[i]->root = uiRoots[i];
        uiPool[i]->Draw();
    }
}

void HomeInfoPanel::Draw() {
    if (TutorialStepAnaly::TutorialPlaying)
        SetTeaching();
    else
        ClearTeaching();
}

/// As long as the panel is shown: a building may open meanwhile.
Routine HomeInfoPanel::UnlockTips() {
    constexpr float kSecondsApart = 2;
    auto next = [] {
        // Has to stay a reference: the iterator is used after the lambda has returned, and one
        // into a copy would point at nothing.
        auto& tips = Hometown().GetBuildUnlockTips();
        return std::ranges::find_if(tips, [](auto& tip) { return tip.second; });
    };
    auto isThereOne = [next] { return next() != Hometown().GetBuildUnlockTips().end(); };
    while (true) {
        co_await Until(isThereOne);
        const HomeBuildingType type = next()->first;
        UIGameManager::CreatTips(Hometown().GetHomeBuildingData(type)->curName + " unlocked!");
        // Clearing the flag lets next() move on to another building. Three buildings that unlock
        // together are announced about two seconds apart.
        Hometown().SetBuildTips(type, false);
        co_await Seconds(kSecondsApart);
    }
}

void HomeInfoPanel::SetTeaching() {
    constexpr float kRise = 50;
    MDebug::Log("设置教学点！");
    // Draw may come here repeatedly. Without this, click handlers would pile up, and buttons whose
    // model is gone would stay visible.
    ClearTeaching();
    for (int i = 0; i < std::min(teachBtns.Count(), uiRoots.Count()); i++) {
        if (!uiRoots[i]) continue;
        teachBtns[i]->Owner().SetOn(true);
        PlaceOver(teachBtns[i]->Owner(), *uiRoots[i], kRise);
        // Places count from 0 and building types from 1, so the first button leads to type 1. The
        // type is captured by value because i moves on.
        teachBtns[i]->onClick.Add([type = static_cast<HomeBuildingType>(i + 1)] {
            MDebug::Log("教学点进入" + EnumText(type));
            HomeDisplayManager::Instance->CameraNear(type);
        });
    }
}

void HomeInfoPanel::ClearTeaching() {
    for (auto& button : teachBtns) {
        button->onClick.RemoveAll();
        button->Owner().SetOn(false);
    }
}

void HomeInfoPanel::BtnOfBackToMain() {
    // Further taps while the scene loads are ignored, so it is loaded only once.
    if (!IsRunning(leaving)) leaving = StartRoutine(BackToMain());
}

Routine HomeInfoPanel::BackToMain() {
    // The cover goes up before loading starts. This panel is deleted and the main one shown only
    // when the scene is done.
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene("0-0");
    co_await Until([&] { return load->done; });
    UIManagerBase::Instances->DeletePanel(CurrentPanelName);
    ShowPanel(PanelName::MainPanel, true);
}

void HomeInfoPanel::BtnOfTestForClearDatas() {
    if (!UIGameManager::AllowTestButton) return;
    HometownDataManager::SaveGame("");
    Hometown().LoadGame();
    Hometown().PreFuelCycle();
    if (Hometown().homeTeach) Hometown().StartHomeTeach();
    MDebug::Log("清空数据，初始化");
}
