#include "battle/skills/ui/DamageNum.h"

#include "battle/actors/OverHead.h"
#include "battle/skills/Casters.h"
#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

void DamageNum::Init(Ref<Object> target, int num) {
    if (NumText) NumText->SetText(std::to_string(num));
    headtarget = target;
}

void DamageNum::OnFrame() {
    if (!Casters::BattleRuns() || !headtarget || !headtarget->IsOn()) return;
    Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    sceenPoint = camera->WorldToScreen(headtarget->Position());
    UIpoint = OverHead::ScreenPlace(headtarget->Position());
    Owner().SetPosition(UIpoint);
}

void FloatUp::OnShown() {
    // Not by the game's chance: what is shown must not change how a battle goes.
    static constexpr Array<Vec2, 7> kDrifts{
        {{0, 8}, {92, -12}, {-92, -16}, {52, 40}, {-56, 36}, {16, -26}, {-8, 66}}};
    static int shown = 0;
    drift_ = kDrifts[shown];
    shown = (shown + 1) % kDrifts.Count();
    age_ = 0;
    Place();
}

void FloatUp::OnFrame() {
    age_ += Time::Delta();
    Place();
}

void FloatUp::Place() {
    constexpr float kPopSeconds = 0.12f, kPopScale = 1.6f, kFadingPart = 0.3f;
    const float part = Clamp01(age_ / seconds), way = Eased(Ease::OutCubic, part);
    const float scale = Lerp(kPopScale, 1, age_ / kPopSeconds);
    // Over the head of a boss it would be behind the health bars.
    constexpr float kHighest = 0.66f;                     // of the screen's height
    constexpr float kUnitsHigh = 720, kMostLowered = 66;  // units
    const float above = ScreenPointOf(*Owner().Parent()).y / Device::ScreenSize().y - kHighest;
    const float lowered = Clamp(above * kUnitsHigh, 0, kMostLowered);
    Owner().SetLocalPosition({drift_.x * (1 + way) / 2, drift_.y + rise * way - lowered, 0});
    Owner().SetLocalScale({scale, scale, 1});
    if (Ref<FadeGroup> group = Owner().Get<FadeGroup>()) group->alpha = Clamp01((1 - part) / kFadingPart);
}

FIELDS(DamageNum) {
    FIELD_OPTIONAL(headtarget);
    FIELD_OPTIONAL(NumText);
}
FIELDS(FloatUp) {
    FIELD(seconds);
    FIELD(rise);
}
