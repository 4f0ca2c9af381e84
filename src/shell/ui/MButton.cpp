/*
 * Handles what happens when buttons and other targets are touched. An MButton scales and sounds on
 * a press, scales back on a release, and lets a click through to its objects and listeners only
 * past a time gate that all MButtons share. ButtonCandy, ButtonLongClikc and EventTrgListen stand
 * beside it for looks, repeated firing and plain callbacks.
 */
#include "shell/ui/MButton.h"

#include "engine/ui/Image.h"
#include "engine/ui/Presses.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(MButton, Button) {
    FIELD(needSound);
    FIELD(AudioClip);
    FIELD(AudioClipName);
    FIELD(audioName);
    FIELD(needChangeScale);
    FIELD(StartVec);
    FIELD(EndVec);
    FIELD(needOpenObject);
    FIELD(OpenOfSomeObject);
    FIELD_OPTIONAL(SomeObject);
}
FIELDS(ButtonCandy, Component) {
    FIELD(disable);
    FIELD(abled);
    FIELD_OPTIONAL(targetButton);
    FIELD_OPTIONAL(target);
}
FIELDS(ButtonLongClikc, Component) {
    FIELD(DelayTime);
    FIELD(LongClickEvent);
}
FIELDS(EventTrgListen, Component) {}

void MButton::OnPress(const Touch& touch) {
    if (needChangeScale) Tween::Scale(&Owner(), {EndVec.x, EndVec.y, 0}, 0.05f).SetReal();
    if (needSound) {
        Ref<AudioManager> audio = AudioManager::Instance();
        // Only the common press sound gives way to the sound of going back; a button with another
        // sound keeps it.
        if (audioName == AudioName::ButtonPress && Owner().Get<CancelAction>())
            audio->PlayButton(AudioName::Back);
        else if (audioName != AudioName::None)
            audio->PlayButton(audioName);
        else
            audio->PlayButton(AudioClip ? AudioClip->name : AudioClipName);
    }
    Button::OnPress(touch);
}
void MButton::OnRelease(const Touch& touch) {
    if (needChangeScale) Tween::Scale(&Owner(), {StartVec.x, StartVec.y, 0}, 0.05f).SetReal();
    Button::OnRelease(touch);
}
void MButton::OnClick(const Touch& touch) {
    // After a click taken at 10.0 s, one at 10.15 s is dropped and one at 10.25 s passes. A
    // dropped click leaves lastTime alone, so hurried clicking does not prolong the wait.
    if (lastTime >= 0 && Time::RealNow() - lastTime < static_cast<double>(MIN_TIME)) return;
    lastTime = Time::RealNow();
    self = this;
    if (needOpenObject)
        for (size_t i = 0; i < std::min(SomeObject.size(), OpenOfSomeObject.size()); i++)
            SomeObject[i]->SetOn(OpenOfSomeObject[i] != 0);
    Button::OnClick(touch);
}

bool ButtonCandy::PreCheck() {
    if (!target) target = Owner().Get<Image>();
    if (!targetButton) targetButton = Owner().Get<MButton>();
    if (!target || !targetButton) return false;
    normal_ = target->sprite;
    return true;
}
void ButtonCandy::OnCreated() {
    if (PreCheck() && !abled) abled = normal_;
}
void ButtonCandy::OnShown() {
    if (!target || !targetButton) return;
    target->overrideSprite = abled;
    targetButton->SetEnabled(true);
}
void ButtonCandy::SetEnable(bool state) {
    if (!PreCheck()) return;
    SetEnabled(state);
    // The picture and the button are turned on in OnShown(), not here.
    if (state) return;
    if (disable) target->overrideSprite = disable;
    targetButton->SetEnabled(false);
}

void ButtonLongClikc::Fire() {
    LongClickEvent();
    LastClickTime_ = Time::Now();
}
void ButtonLongClikc::OnPress(const Touch&) {
    IsDown = true;
    Fire();
}
void ButtonLongClikc::OnFrame() {
    // Counted from the last firing: with a delay of 0.3 s, a slow frame shifts all later firings
    // and none are made up for.
    if (IsDown && Time::Now() - LastClickTime_ > DelayTime) Fire();
}

Ref<EventTrgListen> EventTrgListen::Get(Ref<Object> go) {
    if (go) return go->GetOrAdd<EventTrgListen>();
    MDebug::LogError("EventTriggerListener_go_is_NULL");
    return {};
}

SpritePtr ResoucesLoadSprite::operator[](const std::string& key) const {
    auto [entry, fresh] = UIGameManager::spriteDic.try_emplace(key);
    // An entry that is still null is looked up again at the next call; a fallback picture, once
    // found, stays under this key.
    if (!entry->second) entry->second = Assets::GetSprite(key);
    if (!entry->second) entry->second = Assets::GetSprite("name_xinjuese");
    return entry->second;
}
