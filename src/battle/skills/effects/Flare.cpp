/*
 * Drives an effect from one age in seconds: a showing sets it to minus the delay, frames move it
 * on, and Show works out scale, turn and alpha afresh from the values noted at creation, so no
 * error adds up. Sounds go out through the shared effect player, once a frame for each clip.
 */
#include "battle/skills/effects/Flare.h"

#include "engine/render/Renderers.h"
#include "shell/AudioManager.h"

void Flare::OnCreated() {
    scale_ = Owner().LocalScale();
    rotation_ = Owner().LocalRotation();
    if (fade) shape_ = Owner().Get<Renderer>();
    if (shape_) alpha_ = shape_->OwnMaterial()->color.a;
}

void Flare::OnShown() {
    age_ = -delay;
    Show();
}

void Flare::OnFrame() {
    age_ += Time::Delta();
    if (loop && age_ > seconds) age_ -= seconds;
    Show();
}

void Flare::Show() {
    const float part = Clamp01(age_ / seconds);
    if (from != to) Owner().SetLocalScale(Scaled(scale_, Lerp(from, to, Eased(Ease::OutCubic, part))));
    if (spin != 0) Owner().SetLocalRotation(Quat::AxisAngle({0, 1, 0}, spin * age_) * rotation_);
    if (!shape_) return;
    shape_->SetEnabled(age_ >= 0 && part < 1);
    // Slow at first: half way through, 1 - 0.25 leaves three quarters of the noted alpha.
    shape_->OwnMaterial()->color.a = alpha_ * (1 - part * part);
}

void EffectSound::OnShown() {
    if (!EffectAudioManager::Instance || !AudioManager::SoundControl || !clip) return;
    // A fan of shots sounds once: copies that begin together would only add up to a bang.
    static std::map<const AudioClip*, int> begunInFrame;
    if (std::exchange(begunInFrame[clip.get()], Time::Frame()) != Time::Frame())
        EffectAudioManager::Instance->PlaySound(clip, volume);
}

FIELDS(Flare) {
    FIELD(from);
    FIELD(to);
    FIELD(seconds);
    FIELD(delay);
    FIELD(spin);
    FIELD(fade);
    FIELD(loop);
}
FIELDS(EffectSound) {
    FIELD(clip);
    FIELD(volume);
}
