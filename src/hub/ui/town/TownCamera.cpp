/*
 * Moves the big camera sideways over the town, and the small one with it. Place sets it at once
 * and GlideTo over some time; both first kill the running tween, then have CalculCameraSamllVB lay
 * the small camera's view over CircleStage or hide it. A drag goes from TouchDown through
 * TouchDrag to TouchDown again, with CameraPos, CameraRot and TouchPositionX holding the last
 * accepted step. POS_X bounds the pan on either side.
 */
#include "hub/ui/town/TownCamera.h"

#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/town/SummonStage.h"
#include "shell/Scene3DManager.h"

FIELDS(TownCamera, Component) {
    FIELD(POS_X);
    FIELD(CameraPos);
    FIELD(CameraRot);
    FIELD(CameraSmall_Width);
    FIELD(More);
    FIELD(Back);
    OPERATION(TouchDown);
    OPERATION(TouchDrag);
    OPERATION(CameraEffect);
    OPERATION(GoOn);
    OPERATION(GoBack);
}

namespace {

// The camera turns as it pans, so that it seems to swing round a point behind it.
constexpr float kUnitsPerDegree = 0.625f, kDegreesPerUnit = 1.6f, kDegreesPerPixel = 0.02f;
constexpr float kStraightOn = 180, kOvershoot = 0.5f, kGlideDegrees = 0.3f, kGlideSeconds = 0.8f;
constexpr float kWideScreen = 1.5f, kWidePan = 13;
constexpr Vec3 kWideCameraPos{13, 6, 40};
constexpr float kFirstPulse = 2, kPulseEvery = 5, kPulseSeconds = 0.2f;

float Sign(float value) { return value < 0 ? -1.f : 1.f; }

Ref<Object> Big() { return Scene3DManager::Instance()->Camera3D; }

}  // namespace

void TownCamera::JudegeCamreaPos() {
    Vec2 screen = Device::ScreenSize();
    // At 2400 by 1080 the ratio is 2.22, so these values replace the layout's. They reach the
    // camera with the next Place, as in OnShown.
    if (screen.x / screen.y <= kWideScreen) return;
    POS_X = kWidePan;
    CameraPos = kWideCameraPos;
}

void TownCamera::OnShown() {
    Scene3DManager::Instance()->OpenMain3D();
    Place(CameraPos, CameraRot);
}

/// The hub scene may be gone already.
void TownCamera::OnHidden() {
    if (auto scene = Scene3DManager::Instance()) {
        Tween::KillAll(scene->Camera3D.Get());
        scene->CloseAll();
    }
    HideSmallCamera();
    dragging = false;
}

void TownCamera::Place(Vec3 position, Vec3 angles) {
    Tween::KillAll(Big().Get());
    Big()->SetLocalPosition(position);
    Big()->SetLocalAngles(angles);
    CalculCameraSamllVB();
}

void TownCamera::GlideTo(float x, Vec3 angles, float seconds) {
    Tween::KillAll(Big().Get());
    Tween::RotateLocal(Big(), angles, seconds);
    Tween::MoveLocalX(Big(), x, seconds).OnStep(Weak(this, [this] { CalculCameraSamllVB(); }));
}

void TownCamera::OnFrame() {
    constexpr float kNearTheEnd = 3;
    const Ref<Scene3DManager> scene = Scene3DManager::Instance();
    const float x = scene ? scene->Camera3D->LocalPosition().x : 0;
    // With POS_X 13, More shows above -10 and Back below 10, so in the middle both do. Without the
    // scene neither does.
    More->SetOn(scene && x > kNearTheEnd - POS_X);
    Back->SetOn(scene && x < POS_X - kNearTheEnd);
}

/// What stands in the middle of the town is seen whole only from there.
void TownCamera::GoTowards(float side) {
    constexpr float kNearTheMiddle = 3;
    Vec3 angles = Big()->LocalAngles();
    // From the far side the way stops in the middle: with side 1 and POS_X 13, -13 leads to 0, and
    // the next call from there to 13, where the angle is 180 - 20.8 = 159.2.
    const float x = Big()->LocalPosition().x * side < -kNearTheMiddle ? 0 : side * POS_X;
    angles.y = x * -kDegreesPerUnit + kStraightOn;
    GlideTo(x, angles, kGlideSeconds);
}

// ---- A finger pans it

void TownCamera::TouchDown(bool isDown) {
    // A release without a drag is a plain tap and mustn't move the camera.
    if (!isDown && !dragging) return;
    CameraPos = Big()->LocalPosition();
    CameraRot = Big()->LocalAngles();
    if (isDown) {
        Tween::KillAll(Big().Get());
        TouchPositionX = Input::Pointer().x;
        return;
    }
    float way = Sign(Input::Pointer().x - TouchPositionX);
    CameraPos.x += way * kUnitsPerDegree * kGlideDegrees;
    CameraRot.y -= way * kGlideDegrees;
    // A drag may go 0.5 past the end; the glide then brings it back to POS_X, with the angle that
    // belongs there.
    if (std::abs(CameraPos.x) > POS_X) {
        CameraPos.x = Sign(CameraPos.x) * POS_X;
        CameraRot.y = CameraPos.x * -kDegreesPerUnit + kStraightOn;
    }
    GlideTo(CameraPos.x, CameraRot, kGlideSeconds);
    dragging = false;
}

void TownCamera::TouchDrag() {
    dragging = true;
    // 100 pixels turn the camera by 2 degrees and move it by 1.25 units.
    float moved = Input::Pointer().x - TouchPositionX;
    float x = CameraPos.x + moved * kUnitsPerDegree * kDegreesPerPixel;
    // A refused step leaves TouchPositionX alone, so the finger has to come back that far before
    // the camera follows.
    if (std::abs(x) > POS_X + kOvershoot) return;
    CameraPos.x = x;
    CameraRot.y -= moved * kDegreesPerPixel;
    Place(CameraPos, CameraRot);
    TouchPositionX = Input::Pointer().x;
}

// ---- The small camera

void TownCamera::CalculCameraSamllVB() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    float middle = scene->CameraBig->WorldToViewport(scene->CircleStage->Position()).x;
    // Hidden as soon as the left edge would leave the screen: width 0.4 and middle 0.15 give
    // -0.05.
    if (middle - 0.5f * CameraSmall_Width < 0) return HideSmallCamera();
    Ref<Camera> small = scene->CameraSmall;
    small->viewport.x = middle - 0.5f * small->viewport.w;
    // HideSmallCamera sets ValueChange. Taking it here starts the pulses once, and not again at
    // every step of a glide.
    if (!std::exchange(ValueChange, false)) return;
    small->Owner().SetOn(true);
    CallLater("CameraEffect", kFirstPulse, kPulseEvery);
}

void TownCamera::HideSmallCamera() {
    CancelCall("CameraEffect");
    ValueChange = true;
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    if (!scene || !scene->CameraSmall) return;
    scene->CameraSmall->Owner().Get<Blur>()->SetEnabled(false);
    scene->CameraSmall->Owner().SetOn(false);
}

void TownCamera::CameraEffect() {
    const bool isShown = TutorialStepAnaly::Instance()->PointsAt(SummonStage::kNameTip);
    if (TutorialState::TutorialPlaying && !isShown) HideSmallCamera();
    StartRoutine(DoubleVision());
}

Routine TownCamera::DoubleVision() {
    Ref<Blur> blur = Scene3DManager::Instance()->CameraSmall->Owner().Get<Blur>();
    blur->SetEnabled(true);
    co_await Seconds(kPulseSeconds);
    // The camera may have been destroyed during the wait.
    if (blur) blur->SetEnabled(false);
}
