// Small components around the battle camera.
#pragma once
#include "battle/skills/records/TimelinePoints.h"

namespace engine {
class Animator;
class Blur;
}  // namespace engine

/// Stands for the real shadows of a battle, and only keeps its values: the sun casts them, on the high
/// quality.
class ShadowProjector : public Component {
public:
    float fieldOfView = 1, nearClipPlane = 40, farClipPlane = 120, orthographicSize = 50;
    int textureSize = 512;
};

/// Brings the black backdrop up when it is shown, and hides itself.
class CameraShark : public Component {
public:
    SharkType sharkType = SharkType::NormalShark;

private:
    void OnShown() override;
};

/// The picture is blurred while this is shown.
class OpenBlur : public Component {
    void OnShown() override;
    void OnHidden() override;
};

/// What the events of a camera's clips can call.
class CameraAnimationCtrl : public Component {
public:
    Ref<Animator> ani;
    List<Ref<Object>> gameObj;

    void PlayAnimation(const std::string& name);
    void ShowObject(const std::string& name) { obj[name]->SetOn(true); }
    void HideObject(const std::string& name) { obj[name]->SetOn(false); }

private:
    void OnCreated() override;
    std::map<std::string, Ref<Object>> obj;
};

class CameraController : public Component {};

/// Softens the picture of the camera that it sits on.
class GaosiCamera : public Component {
public:
    float BlurSize = 0.5f;  ///< 0 leaves the picture as it is
    float rate = 2;         ///< by how much the blurred picture is reduced

    Routine RoutineAnimSetBlurSize(float from, float target, float time);

private:
    void OnShown() override;
    void OnLateFrame() override;
    void OnHidden() override;
    Ref<Blur> blur_;
};
