/*
 * Plays small screen movements whose settings come from the components' fields. Some start a tween
 * or timed calls when shown and stop them when hidden; others advance a rotation on each frame, or
 * answer touches. Tweens are stopped through the target they were started on, so a start and its
 * matching stop must name the same target.
 */
#include "shell/ui/DOAlpha.h"

#include "engine/physics/Collider.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "shell/base/MDebug.h"

FIELDS(DOAlpha, Component) {
    FIELD(IgnoreTime);
    FIELD(AlphaDelay);
    FIELD(AlphaLoop);
    FIELD(AlphaLoopType);
    FIELD(AlphaLoopTimes);
    FIELD(startAlpha);
    FIELD(endAlpha);
    FIELD(ALife);
    FIELD(curve);
}
FIELDS(ButtonEffect, Component) {
    FIELD(DoScale);
    FIELD(StartScale);
    FIELD(EndScale);
}
FIELDS(BreathButton, Component) {
    FIELD(breathSize);
    FIELD(breathRate);
}
FIELDS(DoRotate, Component) { FIELD(speed); }
FIELDS(DoShark, Component) {}
FIELDS(MyRotate, Component) {
    FIELD(RotateV3);
    FIELD(Time);
    FIELD(IsLoop);
    FIELD(yoyoLoop);
}
FIELDS(SpinnerRotate, Component) { FIELD(Segments); }
FIELDS(ImgSwitch, Component) {
    FIELD(Img);
    FIELD(sprite);
    FIELD(time);
    FIELD_OPTIONAL(SetT);
    FIELD_OPTIONAL(SetF);
}
FIELDS(RoateSth, Component) {
    FIELD_OPTIONAL(cam);
    FIELD(speed);
    FIELD(Tag);
}

void DOAlpha::OnShown() {
    Ref<FadeGroup> group = Owner().GetOrAdd<FadeGroup>();
    group->alpha = startAlpha;
    Tween tween =
        Tween::Number(group.Get(), startAlpha, endAlpha, ALife, [group](float a) { group->alpha = a; });
    tween.SetDelay(AlphaDelay).SetReal(IgnoreTime);
    if (!curve.Empty()) tween.SetEase(curve);
    if (AlphaLoop) tween.SetLoops(AlphaLoopTimes, AlphaLoopType);
}
// The fade runs on the group, so the last call is the one that ends it. The others end whatever
// tweens run on the object and its image, including those that other components started there.
void DOAlpha::OnHidden() {
    Tween::KillAll(&Owner());
    if (Ref<Image> image = Owner().Get<Image>()) Tween::KillAll(image.Get());
    Tween::KillAll(Owner().Get<FadeGroup>().Get());
}

void ButtonEffect::Go(Vec3 scale) {
    if (DoScale) Tween::Scale(&Owner(), scale, 0.2f);
}

void BreathButton::OnFirstFrame() {
    // The swelling is added to the scale found on the first frame: 1 with a breathSize of 0.1 goes
    // to 1.1 and back.
    Vec3 rest = Owner().LocalScale();
    Tween::Scale(&Owner(), rest + Vec3{breathSize, breathSize, breathSize}, breathRate)
        .SetLoops(-1, LoopKind::BackAndForth);
}

void DoRotate::OnFrame() {
    Owner().SetLocalRotation(Owner().LocalRotation() * Quat::AxisAngle({0, 1, 0}, speed * Time::Delta()));
}

void MyRotate::OnShown() {
    Ref<Object> o = &Owner();
    Tween turn = Tween::RotateLocal(o, RotateV3, Time, true);
    turn.SetEase(Ease::Linear);
    if (IsLoop) turn.SetLoops(-1);
    if (yoyoLoop) Tween::RotateLocal(o, RotateV3, Time, true).SetLoops(-1, LoopKind::BackAndForth);
}
void MyRotate::OnHidden() {
    Tween::KillAll(&Owner());
    // Back to the angles noted at creation, so each showing starts from the same pose.
    Owner().SetLocalAngles(InitV3_);
}

void SpinnerRotate::OnFrame() {
    if (Time::RealNow() < nextFrame_) return;
    // Counted from now, so a late frame makes one step and doesn't catch up.
    nextFrame_ = Time::RealNow() + 0.1;
    // With 12 segments the steps run 0 to 11, 30 degrees apart, then begin again at 0. The lower
    // bound of 1 prevents a division by zero.
    rotation_ = (rotation_ + 1) % std::max(1, Segments);
    Owner().SetLocalRotation(Quat::AxisAngle({0, 0, -1}, static_cast<float>(interval_ * rotation_)));
}

void ImgSwitch::OnShown() {
    if (SetF) SetF->SetOn(false);
    auto count = static_cast<float>(sprite.size());
    // Each picture has its own repeating call, staggered by `time`: three pictures at 1 second are
    // called at 1, 2 and 3, then at 4, 5 and 6. An empty list schedules nothing, which keeps
    // ChangImg() from dividing by zero.
    for (size_t k = 1; k <= sprite.size(); k++)
        CallLater("ChangImg", static_cast<float>(k) * time, count * time, [this] { ChangImg(); });
}
// CurrNum is kept, so the next showing goes on with the following picture.
void ImgSwitch::OnHidden() {
    CancelAllCalls();
    if (SetT) SetT->SetOn(true);
}
void ImgSwitch::ChangImg() {
    Img->SetSprite(sprite.at(static_cast<size_t>(CurrNum) % sprite.size()));
    CurrNum++;
}

void RoateSth::OnPress(const Touch& touch) {
    Ref<Camera> camera = cam ? cam : Camera::Main();
    // The ray of the press is kept for the whole drag, so the finger may leave the model and still
    // turn it.
    camera->ScreenRay(touch.position, origin_, direction_);
    tags_ = Tag.empty() ? Owner().Tag() : Tag;
}
void RoateSth::OnDrag(const Touch&) {
    RayHit hit;
    if (!CastRay(origin_, direction_, 1e6f, kAllLayers, &hit) || hit.object->Tag() != tags_) return;
    hit.object->RotateAround(hit.object->Position(), {0, 1, 0}, -Input::Axis("Mouse X") * speed);
}
