/*
 * Switches the 3D backdrops of the hub scene, either to one of three or to none. The scene's
 * objects come in through the fields.
 */
#include "shell/Scene3DManager.h"

#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"

FIELDS(Scene3DManager, Component) {
    FIELD(Main3D);
    FIELD(Toll3D);
    FIELD(Team3D);
    FIELD(Home3D);
    FIELD_OPTIONAL(chooseCamera);
    FIELD(Camera3D);
    FIELD(CameraBig);
    FIELD(CameraSmall);
    FIELD(CircleStage);
    FIELD(ModelParent);
    FIELD(MaskObject);
    FIELD(EffectClick);
    FIELD(FunctionName);
    FIELD(FunctionEffect);
    FIELD(callHeroEffect);
    FIELD(lightVariationEffect);
    FIELD(callHeroNameObj);
    FIELD(freeCallHero);
    FIELD_OPTIONAL(tollCameraAnimator);
    FIELD_OPTIONAL(teamCaream);
    FIELD_OPTIONAL(plus);
    FIELD_OPTIONAL(models);
}

// Each of the three is compared with the wanted one, so switching one on switches the other two
// off. They are used without a null check and have to be set.
void Scene3DManager::Open(const Ref<Object>& wanted) {
    for (Ref<Object>* backdrop : {&Main3D, &Toll3D, &Team3D}) (*backdrop)->SetOn(*backdrop == wanted);
}
void Scene3DManager::CloseAll() {
    // Unlike Open, this includes the hometown's backdrop, and it passes over backdrops that are
    // not set.
    for (Ref<Object>* backdrop : {&Main3D, &Toll3D, &Team3D, &Home3D})
        if (*backdrop) (*backdrop)->SetOn(false);
}
