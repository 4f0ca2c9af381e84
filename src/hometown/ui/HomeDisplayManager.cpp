/*
 * Runs the hometown scene: it turns taps on buildings into camera flights and opens or closes the
 * panels that belong to each end of a flight. A tap stores the chosen building, hides the building
 * signs and flies in; on arrival CameraNearEvent leads to OpenDisplay, which opens the close-up.
 * Flying out closes the given panel first, then restores the signs, the layer and the overview
 * panel on landing. Panels reach the scene through Instance, which is set on creation.
 */
#include "hometown/ui/HomeDisplayManager.h"

#include "engine/platform/Device.h"
#include "engine/ui/Pointer.h"
#include "hub/TutorialStepAnaly.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/Picker.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(HomeBuilding, Component) {
    FIELD(homeType);
    FIELD(buildingName);
    FIELD(buildingGrade);
    FIELD(backGround);
    FIELD(plate);
}
FIELDS(HomeDisplayManager, Component) {
    FIELD(homeModels);
    FIELD(buildings);
    FIELD(cameraPoints);
    FIELD_OPTIONAL(mainCam);
}

namespace {

constexpr float kFlightSeconds = 0.5f;
// Screens with a ratio below 1.4 get a fixed field of view: 1024 by 768 is about 1.33 and is
// changed, 1920 by 1080 is about 1.78 and keeps the camera's own.
constexpr float kNarrowScreen = 1.4f, kNarrowFieldOfView = 40;
const std::map<std::string, int> kLayers{{HomeDisplayManager::DEFAULT_LAYER, 0},
                                         {HomeDisplayManager::HOME_LAYER, 13}};

void SetLayerBelow(Object& object, int layer) {
    // An object that is switched off ends the descent, so it and everything below it keep their
    // layer, even if they are switched on later.
    if (!object.IsOn()) return;
    object.SetLayer(layer);
    for (int i = 0; i < object.ChildCount(); i++) SetLayerBelow(*object.Child(i), layer);
}

}  // namespace

// ---- A building

void HomeBuilding::ClickCollider() { HomeDisplayManager::Instance->CameraNear(homeType); }

void HomeBuilding::Draw() {
    auto building = Hometown().GetHomeBuildingData(homeType);
    if (!building) return;
    buildingName->SetText(building->curName);
    buildingGrade->SetText("level: " + NumberText(building->level));
    SelfFit(buildingName->Text(), buildingGrade->Text());
}

void HomeBuilding::SelfFit(const std::string& name, const std::string& grade) {
    Vec3 scale = backGround->LocalScale();
    // Widens the plate with the text: lengths of 5 and 8 are halved to 6 in whole numbers, which
    // gives a scale of 0.6.
    scale.x = static_cast<float>((TextLength(name) + TextLength(grade)) / 2) * 0.1f;
    backGround->SetLocalScale(scale);
}

// ---- The scene

void HomeDisplayManager::OnCreated() {
    Instance = this;
    if (!mainCam) mainCam = Camera::Main();
    Vec2 screen = Device::ScreenSize();
    if (screen.x / screen.y < kNarrowScreen) mainCam->fieldOfView = kNarrowFieldOfView;
    CameraNearEvent.Add(this, &HomeDisplayManager::OpenDisplay);
}

void HomeDisplayManager::OnDestroyed() {
    CameraNearEvent.Remove(this, &HomeDisplayManager::OpenDisplay);
    // The flight gives the back key back only on arrival. If the scene goes away in mid-flight,
    // that has to happen here, or the key would stay blocked.
    if (auto game = World::FindFirst<UIGameManager>(); game && flight.IsRunning()) game->isCanReturn = true;
}

Ref<HomeBuilding> HomeDisplayManager::BuildingUnderPointer() const {
    // A pointer over the screen's own controls counts as hitting no building, so a press on a
    // panel does not reach the scene behind it.
    Ref<Object> hit = IsPointerOverScreen() ? nullptr : ObjectUnderPointer(*mainCam);
    return hit ? hit->Get<HomeBuilding>() : nullptr;
}

/// A tap is a press and a release on the same building.
void HomeDisplayManager::OnFrame() {
    // The assignment also clears pressed when the press hits nothing, so an earlier building
    // cannot receive this tap.
    if (Input::PointerPressed() && (pressed = BuildingUnderPointer())) pressed->plate->SetOn(true);
    if (!pressed || Input::PointerHeld()) return;
    Ref<HomeBuilding> under = std::exchange(pressed, nullptr);
    under->plate->SetOn(false);
    // A press that ends without a release, or over something else, only switches the plate off.
    if (!Input::PointerReleased() || BuildingUnderPointer() != under) return;
    AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    under->ClickCollider();
}

/// No panel is shown meanwhile, so the back key rests.
void HomeDisplayManager::Fly(const Object& to, Callback<> arrived) {
    Ref<Object> camera = &mainCam->Owner();
    UIGameManager::Instance()->isCanReturn = false;
    UIGameManager::ShowConsumeAndSetting(false);
    // Stops a flight still under way, which would otherwise pull the same camera towards its old
    // goal.
    Tween::KillAll(camera.Get());
    Tween::RotateLocal(camera, to.LocalAngles(), kFlightSeconds);
    flight = Tween::Move(camera, to.Position(), kFlightSeconds).OnDone(Weak(this, [arrived] {
        UIGameManager::Instance()->isCanReturn = true;
        UIGameManager::ShowConsumeAndSetting(true);
        // Runs last, after the back key and the top bar are restored, so whatever the arrival
        // opens has the final say over them.
        arrived();
    }));
}

void HomeDisplayManager::CameraNear(HomeBuildingType ht) {
    MDebug::Log("镜头拉近");
    // Stored before the flight, because the close-up reads the current building when it is
    // enabled.
    Hometown().SetCurHomeBuildingType(ht);
    HideIconsDisplay(true);
    // During the tutorial the close-up opens at once instead of waiting for the arrival, the
    // building keeps its layer, and the display panel is not hidden here.
    if (TutorialStepAnaly::TutorialPlaying) {
        UIManagerBase::Instances->OpenPanel(PanelName::HomeCameraNearPanel, false, false);
    } else {
        SetLayer(ht, HOME_LAYER);
        UIManagerBase::Instances->HidePanel(PanelName::HomeDisplayPanel);
    }
    Fly(*cameraPoints[GetBuildingIdForType(ht)], [this] {
        CameraNearEvent();
        auto state = [](const std::string& what, bool on) {
            MDebug::Log("<color=yellow>" + what + MDebugText(on).text + "</color>");
        };
        state("家园主摄像机状态：", mainCam->IsEnabled());
        state("UI摄像机状态：", UIGameManager::Instance()->UICamera->IsOn());
    });
}

void HomeDisplayManager::CameraFarAway(PanelName panelName) {
    MDebug::Log("镜头远离");
    UIManagerBase::Instances->HidePanel(panelName);
    UIManagerBase::Instances->DeletePanel(panelName);
    // Point 0 is the distant view; the near points are found by building id.
    Fly(*cameraPoints[0], [this] {
        CameraFarAwayEvent();
        // The signs return only after landing, so no building can be tapped while the camera is
        // still flying out.
        HideIconsDisplay(false);
        SetLayer(Hometown().curHomeBuilding, DEFAULT_LAYER);
        UIManagerBase::Instances->OpenPanel(PanelName::HomeDisplayPanel, true, true);
    });
}

void HomeDisplayManager::OpenDisplay() {
    UIManagerBase::Instances->OpenPanel(PanelName::HomeCameraNearPanel, true, true);
}

void HomeDisplayManager::SetLayer(HomeBuildingType ht, const std::string& layer) {
    auto number = kLayers.find(layer);
    // An unknown layer name is logged and changes nothing; only the names in kLayers are accepted.
    if (number == kLayers.end())
        return MDebug::LogError("layer: " + layer + " is not exist. please check your setting for layer. ");
    int place = PlaceOf(ht);
    if (homeModels.HasIndex(place) && homeModels[place]) SetLayerBelow(*homeModels[place], number->second);
}

void HomeDisplayManager::HideIconsDisplay(bool on) {
    // The flag means hidden, so true switches the buildings off, which also keeps them from being
    // tapped.
    for (auto& building : buildings) building->SetOn(!on);
    MDebug::Log(on ? "关闭建筑触发器" : "打开建筑触发器");
}
