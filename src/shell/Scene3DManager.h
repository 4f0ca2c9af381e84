// The 3D backdrops behind the panels of the hub scene, and what panels use of them.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
class Camera;
}  // namespace engine

class Scene3DManager : public Component {
public:
    inline static Ref<Scene3DManager> _instance;
    /// The hub scene's own; none in other scenes.
    static Ref<Scene3DManager> Instance() { return _instance; }

    Ref<Object> Main3D, Toll3D, Team3D, Home3D;
    Ref<Camera> chooseCamera, CameraBig, CameraSmall;
    Ref<Object> Camera3D, CircleStage, ModelParent, MaskObject;
    List<Ref<Object>> EffectClick, FunctionName, FunctionEffect;
    Ref<Object> callHeroEffect, lightVariationEffect, callHeroNameObj, freeCallHero;
    Ref<Animator> tollCameraAnimator;
    Ref<Object> teamCaream;
    List<Ref<Object>> plus, models;

    void OpenMain3D() { Open(Main3D); }
    void OpenToll3D() { Open(Toll3D); }
    void OpenTeam3D() { Open(Team3D); }
    void CloseAll();

private:
    void OnCreated() override { _instance = this; }
    /// The hometown's backdrop stays as it is.
    void Open(const Ref<Object>& wanted);
};
