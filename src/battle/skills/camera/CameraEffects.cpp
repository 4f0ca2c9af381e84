/*
 * These components switch picture effects while their objects are shown. CameraShark and OpenBlur
 * pass the work to the scene's CameraManager and do nothing without one, while GaosiCamera drives
 * a Blur on its own object. It copies BlurSize into that blur each late frame, so a routine has
 * only to change the number.
 */
#include "battle/skills/camera/CameraEffects.h"

#include "battle/skills/camera/CameraManager.h"
#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

void CameraShark::OnShown() {
    Ref<CameraManager> camera = CameraManager::getInstance();
    if (camera && sharkType == SharkType::BlackSceen) camera->Blankscreen();
    Owner().SetOn(false);
}

void OpenBlur::OnShown() {
    if (Ref<CameraManager> camera = CameraManager::getInstance()) camera->MotionBlurOpen();
}

void OpenBlur::OnHidden() {
    if (Ref<CameraManager> camera = CameraManager::getInstance()) camera->MotionBlurClose();
}

void CameraAnimationCtrl::OnCreated() {
    // Names in gameObj must differ, as a later object replaces an earlier one of the same name.
    for (const Ref<Object>& object : gameObj) obj[object->Name()] = object;
}

void CameraAnimationCtrl::PlayAnimation(const std::string& name) { ani->Play(name); }

void GaosiCamera::OnShown() {
    constexpr float kBlurredHeight = 512;
    rate = static_cast<float>(Graphics::Height()) / kBlurredHeight;
    blur_ = Owner().GetOrAdd<Blur>();
    OnLateFrame();
}

void GaosiCamera::OnLateFrame() {
    blur_->strength = Clamp01(BlurSize);
    blur_->SetEnabled(BlurSize != 0);
}

void GaosiCamera::OnHidden() {
    if (blur_) blur_->SetEnabled(false);
}

Routine GaosiCamera::RoutineAnimSetBlurSize(float from, float target, float time) {
    for (float elapsed = 0; elapsed < time; elapsed += Time::Delta()) {
        BlurSize = Lerp(from, target, elapsed / time);
        co_await NextFrame();
    }
    // The loop stops before the whole way is gone, so the target is set here. A time of 0 skips
    // the loop and lands at once.
    BlurSize = target;
}

FIELDS(ShadowProjector) {}
FIELDS(CameraShark) { FIELD(sharkType); }
FIELDS(OpenBlur) {}
FIELDS(CameraAnimationCtrl) {
    FIELD(ani);
    FIELD(gameObj);
    OPERATION(PlayAnimation);
    OPERATION(ShowObject);
    OPERATION(HideObject);
}
FIELDS(CameraController) {}
FIELDS(GaosiCamera) { FIELD(BlurSize); }
