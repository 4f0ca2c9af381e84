#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
class Blur;
class Camera;
}  // namespace engine
class ShadowProjector;

/// Sits on the camera rig of a battle scene: follows the controlled hero and carries the screen effects of
/// skills. Time scale, backdrop, blur and field of view stay as they were set until their reset is called.
class CameraManager : public Component {
public:
    float dump = 0.1f;  ///< part of the way to the hero that the rig goes each frame
    Ref<Camera> MainCamera;
    Vec3 velocity;  ///< of the main camera's glide between the anchors
    Ref<Object> CenterPoint, LeftPoint, RightPoint, BackPoint, FrontPoint;
    Ref<ShadowProjector> pj;
    Ref<Blur> blur;
    float restView = 50;        ///< degrees
    bool Lookat = false;        ///< the rig follows the hero
    bool useLookat = true;      ///< a shake pauses the follow; cleared by skills that drive the camera
    Ref<Animator> CameraAnima;  ///< the entrance; none in a test level

    /// The one of the current scene; none outside of battles.
    static Ref<CameraManager> getInstance();

    /// Shakes the picture. With `iscomplete` it does so only while the rig follows.
    void Shark(float duration, Vec3 strength, int count, bool iscomplete);
    void Blankscreen();  ///< hides ground and scenery
    void CloseBlacksceen();
    void TimeScaleSlow(float t);  ///< only while the battle runs
    void TimeRest();
    void ViewChange(float view, float duration);
    void ViewRest();
    void MotionBlurOpen();
    void MotionBlurClose();
    void OpenUIEffect1();
    void OpenUIEffect2();
    /// TimeRest, CloseBlacksceen, MotionBlurClose and ViewRest: what an interrupted skill must not leave.
    void RestEffects();

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void SetUpQuality();
    void PlayEntrance();
    void Follow();
    void ShowBossesHeads();
    void ShowHero();
    Tween zoom_;
    Time::Hold slowed_;
    float restPitch_ = 0;            ///< degrees down, while no boss stands far up the arena
    float pitch_ = 0, turning_ = 0;  ///< degrees down now, and degrees a second
};
