// The town behind the main panel: its camera, its buildings, and the hero on the summon stage.
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "recharge/VideoPlayManager.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/AudioManager.h"
#include "shell/NewFunction.h"
#include "shell/Scene3DManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/Picker.h"
#include "shell/ui/TipsWindow.h"

namespace {

// Marks a building without an entry in EffectClick. It must be tested before it is used as an
// index.
constexpr int kNone = -1;

/// A building that opens with the story.
struct Building {
    // Compared letter by letter with the text in the scene, so both have to change together.
    const char* name;  ///< of its NameTip
    NewFunction function;
    PanelName panel;
    int label;      ///< in FunctionName and FunctionEffect
    int highlight;  ///< in EffectClick
    // The three indices are separate because the arrays are ordered differently: the Airport has
    // label 5 but highlight 0 and flight 0.
    int flight;     ///< in FCPos, FCRot and DesPos
};
// Clicks, labels and the flight of a new feature's picture all use this table. Guild has no row,
// so it has no label to switch on and no flight.
constexpr Building kBuildings[] = {
    {"监狱", NewFunction::Prison, PanelName::WPrisonPanel, 0, 2, 2},
    {"排行榜", NewFunction::PVP, PanelName::PvpSelectPanel, 1, 4, 4},
    {"科技局", NewFunction::TechBureau, PanelName::ScienceTechnologyPanel, 2, 3, 3},
    {"火花塔", NewFunction::SparkTower, PanelName::WPlasmaTowerPanel, 3, kNone, 5},
    {"警备队", NewFunction::GuardDuty, PanelName::BossSelectPanel, 4, 1, 1},
    {"航空港", NewFunction::Airport, PanelName::AirportPanel, 5, 0, 0},
};
// The summon stage and the story gate have no row in the table; EnterBuilding() handles them by
// name.
constexpr const char* kSummonStage = "召唤";
constexpr const char* kStoryGate = "剧情";

// Returns null for an unknown name, including the empty one from NameOf().
const Building* BuildingNamed(const std::string& name) {
    auto found = std::ranges::find_if(kBuildings, [&](auto& building) { return name == building.name; });
    return found == std::end(kBuildings) ? nullptr : found;
}

// Gives an empty text both for no object and for one without a NameTip, so callers needn't test
// either.
std::string NameOf(Ref<Object> object) {
    Ref<NameTip> tip = object ? object->Get<NameTip>() : nullptr;
    return tip ? tip->ThisName : "";
}

// The camera turns as it pans, so that it seems to swing round a point behind it.
constexpr float kUnitsPerDegree = 0.625f, kDegreesPerUnit = 1.6f, kDegreesPerPixel = 0.02f;
// A drag may pass the limit by 0.5 units; letting go brings the camera back. The glide after a
// drag turns by 0.3 degrees, which is 0.3 * 0.625 = 0.1875 units.
constexpr float kOvershoot = 0.5f, kGlideDegrees = 0.3f, kGlideSeconds = 0.8f;
constexpr float kWideScreen = 1.5f, kWidePan = 13;
constexpr Vec3 kWideCameraPos{13, 6, 40};

constexpr float kFirstSwap = 0.5f, kSwapEvery = 20;
constexpr float kFirstPulse = 2, kPulseEvery = 5, kPulseSeconds = 0.2f;
constexpr int kLightPillarPercent = 20;
constexpr const char* kModelFolder = "虚拟角色/";

// Never gives 0: zero counts as positive, so the result always serves as a direction.
float Sign(float value) { return value < 0 ? -1.f : 1.f; }

/// Mostly a hero, else one of two groups of skins.
int DrawShownHero() {
    // 24 of the 46 ids stay as drawn, about 52%. The other 22 lead to a second draw from 19 ids,
    // of which the top 4 lead to a third. That leaves about 38% for 5101 to 5115 and 10% for 5120
    // to 5126.
    int id = Random::RangeInclusive(5001, 5046);
    if (id > 5024) id = Random::RangeInclusive(5101, 5119);
    if (id > 5115) id = Random::RangeInclusive(5120, 5126);
    return id;
}

}  // namespace

// ---- Showing and hiding

void MainPanelManager::JudegeCamreaPos() {
    Vec2 screen = Device::ScreenSize();
    // 1920 by 1080 gives 1.78 and gets the wide limit and starting place; 4:3 gives 1.33 and keeps
    // the values already set. Exactly 1.5 also keeps them.
    if (screen.x / screen.y <= kWideScreen) return;
    POS_X = kWidePan;
    CameraPos = kWideCameraPos;
}

// Copies the scene's references into the panel. The scene must exist, so ShowTown() opens it
// first, and they are fetched again at each showing.
void MainPanelManager::GetScene() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    Camera3D = scene->Camera3D;
    CameraBig = scene->CameraBig;
    CameraSmall = scene->CameraSmall;
    CircleStage = scene->CircleStage;
    ModelParent = scene->ModelParent;
    EffectClick = scene->EffectClick;
    FunctionName = scene->FunctionName;
    FunctionEffect = scene->FunctionEffect;
    callHeroEffect = scene->callHeroEffect;
    callHeroNameObj = scene->callHeroNameObj;
    lightVariationEffect = scene->lightVariationEffect;
    freeCalHero = scene->freeCallHero;
    // The mask belongs to the scene, so the first tutorial trigger receives it here at run time.
    TutorialUITrigger[0]->Get<SetTrueOrNot>()->sthToTrueOrNot[0].Sth = scene->MaskObject;
}

// The order counts: the scene has to be open before its references are taken, and the camera and
// labels need those references. Labels are all closed first because OpenFunctionName() only
// switches on.
void MainPanelManager::ShowTown() {
    Scene3DManager::Instance()->OpenMain3D();
    GetScene();
    PlaceCamera(CameraPos, CameraRot);
    CloseFunctionName();
    OpenFunctionName();
    StartSwappingModels();
}

/// The hub scene may be gone already.
void MainPanelManager::HideTown() {
    if (auto scene = Scene3DManager::Instance()) scene->CloseAll();
    // Also stops the repeating pulse and sets ValueChange, so the next showing starts the small
    // camera anew.
    HideSmallCamera();
    CloseEffect();
    // The fading name would otherwise go on, as its loop has no end of its own.
    functionTweener.Kill();
    isClick = dragging = false;
}

void MainPanelManager::CloseFunctionName() {
    // In test mode the labels stay on, whatever the progress.
    if (isTest) return;
    for (auto& label : FunctionName) label->SetOn(false);
    for (auto& effect : FunctionEffect) effect->SetOn(false);
}

void MainPanelManager::OpenFunctionName() {
    for (auto& building : kBuildings) {
        if (!IsOpenAt(building.function, Progress())) continue;
        FunctionName[building.label]->SetOn(true);
        FunctionEffect[building.label]->SetOn(true);
    }
}

// Also called by its name through CallLater() in OpenNewFunction(), so renaming it means changing
// that text too. Empty entries are skipped.
void MainPanelManager::CloseEffect() {
    for (auto& highlight : EffectClick)
        if (highlight) highlight->SetOn(false);
}

// ---- The camera

void MainPanelManager::PlaceCamera(Vec3 position, Vec3 angles) {
    // A glide still running would overwrite the new place on its next step.
    Tween::KillAll(Camera3D.Get());
    Camera3D->SetLocalPosition(position);
    Camera3D->SetLocalAngles(angles);
    CalculCameraSamllVB();
}

// Called with true on press and false on release. A press stops a running glide; a release after a
// drag adds a short one and brings the camera back within its limit.
void MainPanelManager::TouchDown(bool isDown) {
    if (!isDown && !dragging) return;
    // Read from the camera itself, since a press can interrupt a glide before it reaches the
    // stored target.
    CameraPos = Camera3D->LocalPosition();
    CameraRot = Camera3D->LocalAngles();
    if (isDown) {
        Tween::KillAll(Camera3D.Get());
        TouchPositionX = Input::Pointer().x;
        return;
    }
    float way = Sign(Input::Pointer().x - TouchPositionX);
    CameraPos.x += way * kUnitsPerDegree * kGlideDegrees;
    CameraRot.y -= way * kGlideDegrees;
    // Past the limit the angle is worked out from the place, so both keep their ratio. With a
    // limit of 13, an x of 13.3 becomes 13 and the angle 13 * -1.6 + 180 = 159.2.
    if (std::abs(CameraPos.x) > POS_X) {
        CameraPos.x = Sign(CameraPos.x) * POS_X;
        CameraRot.y = CameraPos.x * -kDegreesPerUnit + 180;
    }
    Tween::RotateLocal(Camera3D, CameraRot, kGlideSeconds);
    // The small camera follows at every step, or the hero's picture would drift off the stage
    // during the glide.
    Tween::MoveLocalX(Camera3D, CameraPos.x, kGlideSeconds).OnStep(Weak(this, [this] {
        CalculCameraSamllVB();
    }));
    dragging = false;
}

void MainPanelManager::TouchDrag() {
    // A drag cancels the click that began with the press, so releasing over a building doesn't
    // enter it.
    isClick = false;
    dragging = true;
    float moved = Input::Pointer().x - TouchPositionX;
    // 40 pixels to the right turn the camera by 40 * 0.02 = 0.8 degrees and move it by 0.8 * 0.625
    // = 0.5 units.
    float x = CameraPos.x + moved * kUnitsPerDegree * kDegreesPerPixel;
    // Leaves TouchPositionX alone, so the next distance is still measured from the last step that
    // was accepted.
    if (std::abs(x) > POS_X + kOvershoot) return;
    CameraPos.x = x;
    CameraRot.y -= moved * kDegreesPerPixel;
    PlaceCamera(CameraPos, CameraRot);
    TouchPositionX = Input::Pointer().x;
}

/// The small camera lays the picture of the hero over the summon stage, wherever that is on the screen.
void MainPanelManager::CalculCameraSamllVB() {
    float middle = CameraBig->WorldToViewport(CircleStage->Position()).x;
    // Viewport places run from 0 to 1. With a width of 0.4 and the stage at 0.15, the left edge
    // would be at -0.05, so the picture is hidden.
    if (middle - 0.5f * CameraSmall_Width < 0) return HideSmallCamera();
    CameraSmall->viewport.x = middle - 0.5f * CameraSmall->viewport.w;
    // ValueChange is true after a hide. Using it up here starts the pulse once per appearance
    // instead of at every step of a drag.
    if (!std::exchange(ValueChange, false)) return;
    CameraSmall->Owner().SetOn(true);
    CallLater("CameraEffect", kFirstPulse, kPulseEvery);
}

// Can be called repeatedly, and also without a small camera: the pulse is cancelled and
// ValueChange set before the camera is tested.
void MainPanelManager::HideSmallCamera() {
    CancelCall("CameraEffect");
    ValueChange = true;
    if (!CameraSmall) return;
    CameraSmall->Owner().Get<Blur>()->SetEnabled(false);
    CameraSmall->Owner().SetOn(false);
}

void MainPanelManager::CameraEffect() {
    if (TutorialStepAnaly::TutorialPlaying)
        HideSmallCamera();
    else if (!Owner().IsOn())
        CancelCall("CameraEffect");
    StartRoutine(DoubleVision());
}

Routine MainPanelManager::DoubleVision() {
    Ref<Blur> blur = CameraSmall->Owner().Get<Blur>();
    blur->SetEnabled(true);
    // The scene may go during the wait and take the camera with it, so blur is tested again
    // afterwards.
    co_await Seconds(kPulseSeconds);
    if (blur) blur->SetEnabled(false);
}

// ---- Buildings

Ref<Object> MainPanelManager::BuildingUnderPointer() const { return ObjectUnderPointer(*CameraBig); }

// A click takes a press and a release over the same object. The press stores it in hit1 and lights
// its highlight; the release clears the highlights and enters the building.
void MainPanelManager::ClickModel() {
    if (!CameraBig) return;
    if (Input::PointerPressed()) {
        hit1 = BuildingUnderPointer();
        const bool haveHit1 = static_cast<bool>(hit1);
        // Pop-ups and notices block the click. In a tutorial only the object named by the current
        // step counts; otherwise the topmost screen object must be TouchArea, so buttons over the
        // town keep their own clicks.
        isClick = haveHit1 && !HasPopUp() && !TipsWindow::isHaveWindow &&
                  (TutorialStepAnaly::TutorialPlaying
                       ? hit1->Name() == TutorialStepAnaly::Instance()->GetCurrentTutorial().NameIn3D
                       : ScreenObjectAt(Input::Pointer()) == TouchArea);
        const Building* building = isClick ? BuildingNamed(NameOf(hit1)) : nullptr;
        if (building && building->highlight != kNone) EffectClick[building->highlight]->SetOn(true);
    }
    if (Input::PointerReleased()) {
        CloseEffect();
        // The back key may have left for the title while the finger was down.
        const bool leaves = UIGameManager::Instance()->LoadingPanel->IsOn();
        // The exchange comes first so that the click is used up even when the loading panel or
        // another target stops it.
        if (std::exchange(isClick, false) && !leaves && BuildingUnderPointer() == hit1)
            EnterBuilding(NameOf(hit1));
    }
}

void MainPanelManager::EnterBuilding(const std::string& name) {
    // While the light variation is on the stage, its window takes the place of the shop.
    if (name == kSummonStage && apperaLightVariation) {
        MDebug::Log("进入看视频");
        return ShowPanel(PanelName::LightVariation_Window);
    }
    const Building* building = BuildingNamed(name);
    // Unknown names leave before the sound, so a touch on mere scenery stays silent.
    if (!building && name != kSummonStage && name != kStoryGate) return;
    AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    if (name == kSummonStage) return BtnGoShopPanel();
    if (name == kStoryGate) return ShowPanel(PanelName::TollgatePanel);
    // The Airport leads to a scene of its own, so its gate is tested here; the other buildings go
    // through InterfaceJump() with their panel.
    if (building->function != NewFunction::Airport) return InterfaceJump(building->panel);
    if (IsOpenAt(NewFunction::Airport, Progress())) return OpenHomeScene();
    CueNotOFuntionManager::ShowID = CueNotOFuntionManager::Airport;
    ShowPanel(PanelName::CueNotOpen_Window);
}

// The id is a NewFunction as a number, and t holds the picture that flies to the building. The
// camera pans for 0.5 s, then the picture flies for 1 s.
void MainPanelManager::OpenNewFunction(int id, Ref<Object> t) {
    constexpr float kPanSeconds = 0.5f, kFlightSeconds = 1, kHighlightEnds = 2, kIconScale = 0.6f;
    if (TutorialStepAnaly::TutorialPlaying) return;
    // The highlight lights up at 0.5 + 1 = 1.5 s and is cleared at 2 s, so it shows for about half
    // a second.
    CallLater("CloseEffect", kHighlightEnds);
    auto building = std::ranges::find(kBuildings, static_cast<NewFunction>(id), &Building::function);
    if (building == std::end(kBuildings)) return;

    // A copy on this panel flies, because the notice that owns the original is closing at this
    // moment.
    Ref<Object> icon = t->Copy(&Owner());
    icon->SetLocalPosition({});
    icon->SetLocalScale({kIconScale, kIconScale, kIconScale});
    Tween::KillAll(Camera3D.Get());
    Tween::RotateLocal(Camera3D, FCRot[building->flight], kPanSeconds);
    Tween::MoveLocalX(Camera3D, FCPos[building->flight].x, kPanSeconds).OnStep(Weak(this, [this] {
        CalculCameraSamllVB();
    }));
    // SparkTower has no highlight, so null is passed on and tested on arrival.
    Ref<Object> highlight = building->highlight == kNone ? nullptr : EffectClick[building->highlight];
    Tween::MoveLocal(icon, DesPos[building->flight], kFlightSeconds)
        .SetDelay(kPanSeconds)
        .OnDone([icon, highlight] {
            if (highlight && highlight->Parent()->IsOn()) highlight->SetOn(true);
            icon->SetOn(false);
            icon->Destroy();
        });
}

// ---- The summon stage

void MainPanelManager::StartSwappingModels() {
    // Cancelled first, so repeated calls don't leave two series of swaps running.
    CancelCall("SwapModel");
    CallLater("SwapModel", kFirstSwap, kSwapEvery);
}

void MainPanelManager::SwapModel() {
    int id = DrawShownHero();
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRole(id);
    // An id without a hero, or a stage that is gone, skips this swap; the model stays until the
    // next one.
    if (!hero || !ModelParent) return;
    MDebug::Log(id, hero->RoleModel);
    SetModel(ModelParent, Assets::Template(kModelFolder + ("Mk" + hero->RoleModel)));
}

bool MainPanelManager::canShowLightVariation() {
    // The values 0 to 19 of 100 pass, and even then a video must be left for this place.
    return Random::Range(0, 100) < kLightPillarPercent &&
           VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::LightBeam,
                                                      VideoPosEnumAndroid::LightBeam) > 0;
}

void MainPanelManager::LightVariation() {
    callHeroNameObj->Get<Image>()->color = Color::White;
    if (canShowLightVariation())
        OnLightVariationAppear();
    else
        OnLightVariationDisappera();
}

void MainPanelManager::OnLightVariationAppear() {
    MDebug::Log("出现光柱变异事件");
    // Must stop before the model is set, or the next swap would put a hero in its place.
    CancelCall("SwapModel");
    SetModel(ModelParent, Assets::Template(kModelFolder + std::string("Mbaoxiang_UI")));
    callHeroEffect->SetOn(false);
    lightVariationEffect->SetOn(true);
    callHeroNameObj->SetOn(true);
    Ref<Image> name = callHeroNameObj->Get<Image>();
    name->sprite = lightVariationName;
    functionTweener.Kill();
    // Fades from 1 to 0.5 in half a second and back, without end, until functionTweener is killed.
    functionTweener = Tween::Number(name.Get(), 1, 0.5f, 0.5f, [name](float alpha) {
                          name->SetAlpha(alpha);
                      }).SetLoops(-1, LoopKind::BackAndForth);
    // From now on a click on the stage opens the light variation's window.
    apperaLightVariation = true;
}

void MainPanelManager::OnLightVariationDisappera() {
    MDebug::Log("没有出现光柱变异事件或消失");
    callHeroEffect->SetOn(true);
    lightVariationEffect->SetOn(false);
    callHeroNameObj->SetOn(true);
    // Killed before the colour is set, since another step of the fade would make the name
    // transparent again.
    functionTweener.Kill();
    Ref<Image> name = callHeroNameObj->Get<Image>();
    name->sprite = callHeroName;
    name->color = Color::White;
    StartSwappingModels();
    apperaLightVariation = false;
}
