/*
 * Puts still copies of the visible shapes below an object into the scene, one set every `Frame`
 * frames, and removes each after 0.2 seconds. The shapes are gathered once, on the first frame, so
 * those added later leave no image. `meshRenderer` links the two halves: LeaveImageOf points it at
 * the newest copy, and show works on that one.
 */
#include "battle/skills/effects/BladeEffect.h"

#include "battle/skills/Casters.h"
#include "engine/anim/Animator.h"

void BladeEffect::OnFirstFrame() {
    for (const Ref<MeshRenderer>& shape : Owner().GetAllBelow<MeshRenderer>(true)) shapes_.push_back(shape);
}

void BladeEffect::OnFrame() {
    if (!Casters::RunsOrLeaves(*this) || Remainder(Time::Frame(), Frame) != 0) return;
    for (const Ref<MeshRenderer>& shape : shapes_)
        if (shape && shape->IsOn()) LeaveImageOf(*shape);
}

void BladeEffect::LeaveImageOf(const MeshRenderer& source) {
    constexpr float kSeconds = 0.2f;
    const Object& original = source.Owner();
    Ref<Object> image = Object::Make(original.Name());
    image->SetPosition(original.Position());
    image->SetRotation(original.Rotation());
    image->SetLocalScale(original.Scale());
    if (original.GetAbove<Animator>()) image->SetLayer(original.Layer());
    meshRenderer = image->Add<MeshRenderer>();
    meshRenderer->shape = source.shape;
    meshRenderer->mesh = source.mesh;
    meshRenderer->castsShadow = false;
    meshRenderer->sharedMaterial = source.ShownMaterial();
    meshRenderer->OwnMaterial()->shader = "ghost";
    image->DestroyAfter(kSeconds);
}

Routine BladeEffect::show() {
    // An image lives for about five materials of 0.04 seconds; the loop ends with it unless a
    // newer one has taken its place.
    for (int i = 0; i < textures.Count() && meshRenderer; i++) {
        meshRenderer->SetMaterial(textures[i]);
        co_await Seconds(0.04f);
    }
}

void BladeControll::OnHidden() {
    if (blade) blade->SetEnabled(false);
}

FIELDS(BladeEffect) {
    FIELD(textures);
    FIELD(Frame);
}
FIELDS(BladeControll) { FIELD(blade); }
