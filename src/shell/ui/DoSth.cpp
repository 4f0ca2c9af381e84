/*
 * Plays tweens and switches visibility as objects are shown and hidden. Each enabled tween first
 * puts its start value in place, then goes through Play(), which adds what they share: delay,
 * clock, loops and the completion event. Hiding stops the tweens by their targets, and the next
 * showing starts them afresh. The smaller components pass their object's visibility on to others,
 * or hide the object after a time.
 */
#include "shell/ui/DoSth.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

FIELDS(DoSth, Component) {
    FIELD(IgnoreTime);
    FIELD(doScale);
    FIELD(ScaleDelay);
    FIELD(ScaleEaseType);
    FIELD(ScaleLoop);
    FIELD(ScaleType);
    FIELD(ScaleLoopTimes);
    FIELD(startScale);
    FIELD(endScale);
    FIELD(Slife);
    FIELD(ScaleCompleteFuntion);
    FIELD(doMove);
    FIELD(MoveDelay);
    FIELD(MoveEaseType);
    FIELD(MoveLoop);
    FIELD(MoveLoopType);
    FIELD(MoveLoopTimes);
    FIELD(startPos);
    FIELD(endPos);
    FIELD(Mlife);
    FIELD(MoveCompleteFuntion);
    FIELD(doFade);
    FIELD(FadeDelay);
    FIELD(FadeLoop);
    FIELD(FadeLoopType);
    FIELD(FadeLoopTimes);
    FIELD(startFade);
    FIELD(endFade);
    FIELD(Flife);
    FIELD(FadeCompleteFuntion);
    FIELD(doAlpha);
    FIELD(AlphaDelay);
    FIELD(AlphaLoop);
    FIELD(AlphaLoopType);
    FIELD(AlphaLoopTimes);
    FIELD(startAlpha);
    FIELD(endAlpha);
    FIELD(ALife);
    FIELD(AlphaCompleteFuntion);
    FIELD(doRotate);
    FIELD(RotateDelay);
    FIELD(RotateLoop);
    FIELD(RotateMode);
    FIELD(RotateLoopType);
    FIELD(RotateLoopTimes);
    FIELD(StartRotate);
    FIELD(EndRotate);
    FIELD(Rlife);
    FIELD(RotateCompleteFuntion);
    OPERATION(HideOwner);
}
FIELDS(SthToTrueOrNot) {
    FIELD(Sth);
    FIELD(isSynchronous);
}
FIELDS(SetTrueOrNot, Component) { FIELD(sthToTrueOrNot); }
FIELDS(autoDestroy, Component) {
    FIELD(t);
    FIELD(unTimescale);
}
ENUM(RotateMode, Fast, FastBeyond360, WorldAxisAdd, LocalAxisAdd);

void DoSth::Play(Tween tween, float delay, bool loop, int times, LoopKind kind, Event<>& completed) {
    tween.SetDelay(delay).SetReal(IgnoreTime);
    if (loop) tween.SetLoops(times, kind);
    // The component may be gone when the tween ends. The event is a member of it, so the reference
    // must be tested before the pointer is used.
    Ref<DoSth> self = this;
    Event<>* event = &completed;
    tween.OnDone([self, event] {
        if (!self) return;
        event->Raise();
        // Comes after the raise, so code that wants to hear of the next run must add its listener
        // again.
        event->RemoveAll();
    });
}

static Tween Turn(Ref<Object> o, Vec3 angles, float seconds, RotateMode mode) {
    if (mode == RotateMode::Fast || mode == RotateMode::FastBeyond360)
        return Tween::RotateLocal(o, angles, seconds, mode == RotateMode::FastBeyond360);
    // The rotation of everything above the object: world = outer * local, so outer = world *
    // inverse(local). Both values are taken once, when the tween is made, and each step is
    // computed from them, so no error builds up.
    const Quat start = o->LocalRotation(), outer = o->Rotation() * start.Inverse();
    return Tween::Run(o.Get(), seconds, [=](float share) {
        // The angles are scaled before they become a rotation, so more than a full turn is kept:
        // 720 degrees is at 360 halfway, where blending two rotations would see no turn at all.
        const Quat turn = Quat::Euler(angles * share);
        // A turn on the right of `start` goes about the object's own axes. For world axes the new
        // world rotation is turn * outer * start, and the inverse of `outer` brings that back to a
        // local one.
        o->SetLocalRotation(mode == RotateMode::LocalAxisAdd ? start * turn
                                                             : outer.Inverse() * turn * outer * start);
    });
}

void DoSth::OnShown() {
    Ref<Object> o = &Owner();
    if (doScale) {
        // Set at once and not by the tween, so the object already stands at its start value while
        // the delay runs. The other blocks do the same.
        o->SetLocalScale(startScale);
        Tween tween = Tween::Scale(o, endScale, Slife);
        // The chosen ease counts only for a single run; a looping tween keeps the default one.
        // Moving follows the same rule.
        if (!ScaleLoop) tween.SetEase(ScaleEaseType);
        Play(tween, ScaleDelay, ScaleLoop, ScaleLoopTimes, ScaleType, ScaleCompleteFuntion);
    }
    if (doMove) {
        o->SetLocalPosition(startPos);
        Tween tween = Tween::MoveLocal(o, endPos, Mlife);
        if (!MoveLoop) tween.SetEase(MoveEaseType);
        Play(tween, MoveDelay, MoveLoop, MoveLoopTimes, MoveLoopType, MoveCompleteFuntion);
    }
    if (doFade)
        if (Ref<Image> image = o->Get<Image>()) {
            // Replaces the whole colour, so a tint set on the image turns white.
            image->color = {1, 1, 1, startFade};
            Play(Tween::Number(image.Get(), startFade, endFade, Flife,
                               [image](float a) { image->SetAlpha(a); }),
                 FadeDelay, FadeLoop, FadeLoopTimes, FadeLoopType, FadeCompleteFuntion);
        }
    if (doAlpha) {
        Ref<FadeGroup> group = o->GetOrAdd<FadeGroup>();
        group->alpha = startAlpha;
        Play(Tween::Number(group.Get(), startAlpha, endAlpha, ALife, [group](float a) { group->alpha = a; }),
             AlphaDelay, AlphaLoop, AlphaLoopTimes, AlphaLoopType, AlphaCompleteFuntion);
    }
    if (doRotate) {
        o->SetLocalAngles(StartRotate);
        Tween tween = Turn(o, EndRotate, Rlife, RotateMode);
        // Rotation has no ease field and runs evenly, looped or not.
        tween.SetEase(Ease::Linear);
        Play(tween, RotateDelay, RotateLoop, RotateLoopTimes, RotateLoopType, RotateCompleteFuntion);
    }
}

// Scale, move and rotate run on the object itself, the fade on its image and the alpha on its
// group, so each target is cleared separately.
void DoSth::OnHidden() {
    Tween::KillAll(&Owner());
    if (Ref<Image> image = Owner().Get<Image>()) Tween::KillAll(image.Get());
    if (doAlpha)
        if (Ref<FadeGroup> group = Owner().Get<FadeGroup>()) Tween::KillAll(group.Get());
}

void SetTrueOrNot::Set(bool on) {
    // An entry with isSynchronous false gets the opposite: when the own object hides, false ==
    // false shows it.
    for (auto& entry : sthToTrueOrNot)
        if (entry.Sth) entry.Sth->SetOn(entry.isSynchronous == on);
}

void autoDestroy::OnShown() {
    realBeginTime_ = Time::RealNow();
    // Only one of two clocks does the hiding: this routine by game time, or OnFrame() by real
    // time.
    if (!unTimescale) StartRoutine(HideLater());
}
Routine autoDestroy::HideLater() {
    co_await Seconds(t);
    Owner().SetOn(false);
}
void autoDestroy::OnFrame() {
    if (unTimescale && Time::RealNow() - realBeginTime_ > static_cast<double>(t)) Owner().SetOn(false);
}
