/*
 * Shows damage as numbers that pop up, rise and fade. Equal amounts that arrive close together are
 * added up in one number instead of being stacked. The floating numbers share a list of those on
 * screen, and a newcomer measures itself, picks the place where it will cover the others least and
 * only then joins the list. After that its position, size and opacity follow from its age alone,
 * apart from the movement of its actor.
 */
#include "battle/skills/DamageNum.h"

#include "battle/actors/OverHead.h"
#include "battle/skills/Casters.h"
#include "battle/stage/LevelManger.h"
#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

void DamageNum::Init(Ref<Object> target, int num) {
    if (NumText) NumText->SetText(std::to_string(num));
    headtarget = target;
    since_ = Time::Now();
    each_ = sum_ = num;
}

// Adds an equal amount to this number, or returns false and changes nothing. The comparison is
// with the single amount and not the sum: three times 50 shows 50, 100, 150. The time runs from
// Init and isn't renewed, so a long series goes on in another number.
bool DamageNum::TakesIn(const std::string& of, int num) {
    constexpr float kOneMoment = 0.2f;
    if (of != name || num != each_ || !NumText || Time::Now() - since_ > kOneMoment) return false;
    // Added in 64 bits and capped, as the sum of two ints could overflow.
    sum_ = static_cast<int>(std::min<int64_t>(int64_t{sum_} + num, INT_MAX));
    NumText->SetText(std::to_string(sum_));
    if (Ref<FloatUp> motion = Owner().Get<FloatUp>()) motion->PopAgain();
    return true;
}

void DamageNum::OnFrame() {
    // In the close-up of a boss it would float over nobody.
    if (LevelManger::Instance && LevelManger::Instance->bossCamera &&
        LevelManger::Instance->bossCamera->IsOn())
        return Owner().SetOn(false);
    // In a pause, or once its target is gone or off, the number stays where it was.
    if (!Casters::BattleRuns() || !headtarget || !headtarget->IsOn()) return;
    Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    sceenPoint = camera->WorldToScreen(headtarget->Position());
    UIpoint = OverHead::ScreenPlace(headtarget->Position());
    Owner().SetPosition(UIpoint + Vec3{0, lift, 0});
}

void FloatUp::OnShown() {
    // The drift must be zero again before the first frame, since FreestDrift measures from End,
    // which includes it.
    age_ = popAge_ = 0;
    drift_ = {};
    Place();
}

void FloatUp::OnHidden() {
    // Drops the entries of destroyed numbers along with its own; being off the list also makes it
    // choose a new drift when it is shown again.
    std::erase_if(floating_, [this](auto& other) { return !other || other.Get() == this; });
}

void FloatUp::OnFrame() {
    // Only now does it stand over its actor.
    if (!floating_.Contains(Ref(this))) {
        if (const Ref<Label> text = Owner().GetBelow<Label>())
            size_ = {std::max(kUsualWidth, text->PreferredSize().x + 8), text->size * 1.15f};
        // Chosen before it joins the list, or it would count itself as an obstacle.
        drift_ = FreestDrift();
        floating_.push_back(Ref(this));
    }
    age_ += Time::Delta();
    popAge_ += Time::Delta();
    Place();
}

Vec2 FloatUp::Head() const {
    // Turns pixels into units of which the screen is `kUnitsHigh` high: a point halfway up the
    // screen gives half of that on any device.
    return ScreenPointOf(*Owner().Parent()) * (kUnitsHigh / Device::ScreenSize().y);
}

/// Over the head of a boss it would be behind the health bars.
float FloatUp::Lowered() const {
    constexpr float kHighest = 0.66f * kUnitsHigh, kMostLowered = 110;
    // A head 40 units above the line lowers the number by 40, one 200 above it by 110.
    return Clamp(Head().y - kHighest, 0, kMostLowered);
}

// Where the number comes to rest. Numbers are compared by these places, so two that are at
// different stages of their rise still end up apart.
Vec2 FloatUp::End() const { return Head() + drift_ + Vec2{0, rise - Lowered()}; }

/// Not by the game's chance: what is shown must not change how a battle goes.
Vec2 FloatUp::FreestDrift() const {
    static constexpr Array<Vec2, 20> kDrifts{{{0, 8},    {84, -10},  {-84, -10},  {0, -28},   {84, 26},
                                              {-84, 26}, {0, 44},    {84, -46},   {-84, -46}, {164, 8},
                                              {-164, 8}, {164, -28}, {-164, -28}, {164, 44},  {-164, 44},
                                              {0, 80},   {84, 62},   {-84, 62},   {246, 8},   {-246, 8}}};
    // The places of the others are taken relative to this one's end without drift, so a drift can
    // be compared with them directly.
    const Vec2 own = End();
    const float wider = std::max(1.0f, size_.x / kUsualWidth);
    struct Taken {
        Vec2 place, room;
    };
    List<Taken> taken;
    for (const auto& other : floating_)
        if (other) taken.push_back({other->End() - own, (size_ + other->size_) / 2});
    // A wider number needs larger steps to the side: at 1.5 times the usual width 84 becomes 126.
    const auto aside = [wider](Vec2 drift) { return Vec2{drift.x * wider, drift.y}; };
    const auto isOnSide = [this](Vec2 drift) { return side == 0 || drift.x * static_cast<float>(side) > 0; };
    // The first of equals wins, so the table stands in order of preference. With nothing on screen
    // and `side` 0 it is {0, 8}; with `side` 1 the middle ones drop out and it is {84, -10}.
    return aside(*std::ranges::min_element(kDrifts, {}, [&](Vec2 drift) {
        if (!isOnSide(drift)) return std::numeric_limits<float>::max();
        float covered = 0;
        // Adds up the overlapping areas. Two numbers of 80 by 40 that are 30 apart in x and 10 in
        // y overlap by 50 * 30 = 1500; if either factor is 0, they don't touch.
        for (const Taken& t : taken)
            covered += std::max(0.f, t.room.x - std::abs(t.place.x - aside(drift).x)) *
                       std::max(0.f, t.room.y - std::abs(t.place.y - drift.y));
        return covered;
    }));
}

void FloatUp::Place() {
    constexpr float kPopSeconds = 0.12f, kPopScale = 1.6f, kFadingPart = 0.3f;
    const float part = Clamp01(age_ / seconds), way = Eased(Ease::OutCubic, part);
    // Halfway through the pop, after 0.06 seconds, the scale is 1.3.
    const float scale = Lerp(kPopScale, 1, popAge_ / kPopSeconds);
    // Starts with three quarters of the sideways drift, 63 of 84, and spreads to the whole. At the
    // end of the rise this is the place that End foretells.
    Owner().SetLocalPosition({drift_.x * (3 + way) / 4, drift_.y + rise * way - Lowered(), 0});
    Owner().SetLocalScale({scale, scale, 1});
    // Opaque for the first 70 percent of its life; at 85 percent the alpha is 0.5.
    if (Ref<FadeGroup> group = Owner().Get<FadeGroup>()) group->alpha = Clamp01((1 - part) / kFadingPart);
}

FIELDS(DamageNum) {
    FIELD_OPTIONAL(headtarget);
    FIELD_OPTIONAL(NumText);
}
FIELDS(FloatUp) {
    FIELD(seconds);
    FIELD(rise);
    FIELD(side);
}
