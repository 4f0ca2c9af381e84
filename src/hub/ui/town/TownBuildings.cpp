/*
 * Turns a finger on the town into a visit to a building. A press finds the building under the
 * pointer, lights it and remembers it in hit1 and isClick. The release checks again and, if the
 * finger is still on the same building, hands its name to EnterBuilding or, in a tutorial, the
 * click to the tutorial. kBuildings ties names, features, panels and scene objects together for
 * taps, for the labels that are redone at every showing, and for the icon's flight in
 * OpenNewFunction.
 */
#include "hub/ui/town/TownBuildings.h"

#include "engine/platform/Input.h"
#include "engine/ui/Pointer.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/SummonStage.h"
#include "hub/ui/town/TownCamera.h"
#include "save/OpenFeatures.h"
#include "save/SaveDataManager.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/AudioManager.h"
#include "shell/Scene3DManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/Picker.h"
#include "shell/ui/TipsWindow.h"

FIELDS(TownBuildings, Component) {
    FIELD(TouchArea);
    FIELD(FCPos);
    FIELD(FCRot);
    FIELD(DesPos);
    OPERATION(ForgetTap);
}

namespace {

constexpr int kNone = -1;

/// A building that opens with the story.
struct Building {
    const char* name;  ///< of its NameTip
    NewFunction function;
    PanelName panel;
    int label;      ///< in FunctionName and FunctionEffect
    int highlight;  ///< in EffectClick
    int flight;     ///< in FCPos, FCRot and DesPos
};
// Rows are found by name or by function, so their order is free. The three numbers must fit the
// lists in the scene and the layout: the prison has label 0, highlight 2 and flight 2.
constexpr Building kBuildings[] = {
    {"监狱", NewFunction::Prison, PanelName::WPrisonPanel, 0, 2, 2},
    {"排行榜", NewFunction::PVP, PanelName::PvpSelectPanel, 1, 4, 4},
    {"科技局", NewFunction::TechBureau, PanelName::ScienceTechnologyPanel, 2, 3, 3},
    {"火花塔", NewFunction::SparkTower, PanelName::WPlasmaTowerPanel, 3, kNone, 5},
    {"警备队", NewFunction::GuardDuty, PanelName::BossSelectPanel, 4, 1, 1},
    {"航空港", NewFunction::Airport, PanelName::AirportPanel, 5, 0, 0},
};
constexpr const char *kSummonStage = SummonStage::kNameTip, *kStoryGate = "剧情";  // always open

// Null for the summon stage and the story gate too, which have no row; EnterBuilding tells those
// by name.
const Building* BuildingNamed(const std::string& name) {
    auto found = std::ranges::find_if(kBuildings, [&](auto& building) { return name == building.name; });
    return found == std::end(kBuildings) ? nullptr : found;
}

std::string NameOf(Ref<Object> object) {
    Ref<NameTip> tip = object ? object->Get<NameTip>() : nullptr;
    return tip ? tip->ThisName : "";
}

Ref<Object> BuildingUnderPointer() { return ObjectUnderPointer(*Scene3DManager::Instance()->CameraBig); }
/// While a tutorial plays, only the building that it points at.
bool TakesTap(const Ref<Object>& building, const Ref<Object>& TouchArea) {
    if (!building || MainPanelManager::HasPopUp() || TipsWindow::isHaveWindow) return false;
    if (TutorialStepAnaly::TutorialPlaying)
        return TutorialStepAnaly::Instance()->TakesTapOn(NameOf(building), Input::Pointer());
    // The screen object at the pointer must be the touch area itself, so a button lying over the
    // town keeps its press.
    return ScreenObjectAt(Input::Pointer()) == TouchArea;
}
bool IsOpen(const Building& building) { return IsOpen(building.function); }

/// None for a building without one.
Ref<Object> HighlightOf(const Building& building) {
    return building.highlight == kNone ? nullptr
                                       : Scene3DManager::Instance()->EffectClick[building.highlight];
}

}  // namespace

void TownBuildings::OnShown() {
    // OpenFunctionName only switches on, so everything is switched off first.
    CloseFunctionName();
    OpenFunctionName();
}

void TownBuildings::OnHidden() {
    CancelAllCalls();
    CloseEffect();
    ForgetTap();
}

void TownBuildings::CloseFunctionName() {
    if (MainPanelManager::Instance()->isTest) return;
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    for (auto& label : scene->FunctionName) label->SetOn(false);
    for (auto& effect : scene->FunctionEffect) effect->SetOn(false);
}

void TownBuildings::OpenFunctionName() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    for (auto& building : kBuildings) {
        if (!IsOpen(building)) continue;
        scene->FunctionName[building.label]->SetOn(true);
        scene->FunctionEffect[building.label]->SetOn(true);
    }
}

/// The hub scene may be gone already.
void TownBuildings::CloseEffect() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    if (!scene) return;
    for (auto& highlight : scene->EffectClick)
        if (highlight) highlight->SetOn(false);
}

// ---- A tap

void TownBuildings::OnFrame() {
    if (!SaveDataManager::returnUpdate) ClickModel();
}

void TownBuildings::ClickModel() {
    if (!Scene3DManager::Instance()) return;
    if (Input::PointerPressed()) {
        hit1 = BuildingUnderPointer();
        isClick = TakesTap(hit1, TouchArea);
        // The summon stage and the story gate take a tap as well but have no row, so nothing
        // lights up for them.
        if (const Building* building = isClick ? BuildingNamed(NameOf(hit1)) : nullptr)
            if (Ref<Object> highlight = HighlightOf(*building)) highlight->SetOn(true);
    }
    if (Input::PointerReleased()) {
        CloseEffect();
        // While the finger was down, a pop-up or a tutorial may have come, or a key have left for the title.
        const bool leaves = UIGameManager::Instance()->LoadingPanel->IsOn() || !TakesTap(hit1, TouchArea);
        // isClick is cleared whatever follows, so one press gives at most one visit. Sliding from
        // the prison to another building before letting go gives none.
        if (!std::exchange(isClick, false) || leaves || BuildingUnderPointer() != hit1) return;
        if (TutorialStepAnaly::TutorialPlaying) return TutorialStepAnaly::Instance()->BtnClick();
        EnterBuilding(NameOf(hit1));
    }
}

void TownBuildings::EnterBuilding(const std::string& name) {
    Ref<MainPanelManager> town = MainPanelManager::Instance();
    // Enter sees to its own sound, so the stage is dealt with before the one below.
    if (name == kSummonStage) return Owner().Get<SummonStage>()->Enter();
    const Building* building = BuildingNamed(name);
    if (!building && name != kStoryGate) return;
    AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    if (!building) return town->GotoPlot();
    // Only an open airport has this way of its own. A closed one goes to InterfaceJump like the
    // other buildings, for which no lock is checked here.
    if (building->function == NewFunction::Airport && IsOpen(*building)) return town->OpenHomeScene();
    town->InterfaceJump(building->panel);
}

// ---- A new feature

void TownBuildings::OpenNewFunction(int id, Ref<Object> t) {
    // The camera pans until 0.5, the icon flies from then until 1.5 and lights the building as it
    // lands, and CloseEffect puts that out at 2: it shines for half a second.
    constexpr float kPanSeconds = 0.5f, kFlightSeconds = 1, kHighlightEnds = 2, kIconScale = 0.6f;
    if (TutorialStepAnaly::TutorialPlaying) return;
    CallLater("CloseEffect", kHighlightEnds, 0, [this] { CloseEffect(); });
    auto building = std::ranges::find(kBuildings, static_cast<NewFunction>(id), &Building::function);
    if (building == std::end(kBuildings)) return;

    Ref<Object> icon = t->Copy(&Owner());
    icon->SetLocalPosition({});
    icon->SetLocalScale({kIconScale, kIconScale, kIconScale});
    Owner().Get<TownCamera>()->GlideTo(FCPos[building->flight].x, FCRot[building->flight], kPanSeconds);
    Tween::MoveLocal(icon, DesPos[building->flight], kFlightSeconds)
        .SetDelay(kPanSeconds)
        .OnDone([icon, highlight = HighlightOf(*building)] {
            // The scene may have been switched off during the flight, and the spark tower has no
            // highlight at all.
            if (highlight && highlight->Parent()->IsOn()) highlight->SetOn(true);
            icon->SetOn(false);
            icon->Destroy();
        });
}
