#include "shell/Scene3DManager.h"

#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"

FIELDS(Scene3DManager, Component) {
    FIELD(Main3D);
    FIELD(Toll3D);
    FIELD(Team3D);
    FIELD(Home3D);
    FIELD_OPTIONAL(chooseCamera);
    FIELD_OPTIONAL(Camera3D);
    FIELD_OPTIONAL(CameraBig);
    FIELD_OPTIONAL(CameraSmall);
    FIELD_OPTIONAL(CircleStage);
    FIELD_OPTIONAL(ModelParent);
    FIELD_OPTIONAL(MaskObject);
    FIELD_OPTIONAL(EffectClick);
    FIELD_OPTIONAL(FunctionName);
    FIELD_OPTIONAL(FunctionEffect);
    FIELD_OPTIONAL(callHeroEffect);
    FIELD_OPTIONAL(lightVariationEffect);
    FIELD_OPTIONAL(callHeroNameObj);
    FIELD_OPTIONAL(freeCallHero);
    FIELD_OPTIONAL(tollCameraAnimator);
    FIELD_OPTIONAL(teamCaream);
    FIELD_OPTIONAL(plus);
    FIELD_OPTIONAL(models);
}

void Scene3DManager::Open(const Ref<Object>& wanted) {
    for (Ref<Object>* backdrop : {&Main3D, &Toll3D, &Team3D}) (*backdrop)->SetOn(*backdrop == wanted);
}
void Scene3DManager::CloseAll() {
    for (Ref<Object>* backdrop : {&Main3D, &Toll3D, &Team3D, &Home3D})
        if (*backdrop) (*backdrop)->SetOn(false);
}
