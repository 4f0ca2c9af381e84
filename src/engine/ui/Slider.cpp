/*
 * Shows a value as a share of a bar, and for Slider lets a touch set it. Touches go through
 * Follow, which turns the point into a value, to SetValue, which limits and stores it, redraws and
 * then reports. ProgressBar shares the drawing through ShowShare, but takes no touches and reports
 * nothing.
 */
#include "engine/core/Object.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

/// Pictures of kind Filled are cut; others end at the share of their parent, so that nine slices keep their
/// corners.
static void ShowShare(const Ref<Image>& fill, float share, bool vertical) {
    if (!fill) return;
    fill->fillAmount = share;
    ScreenBox* box = fill->Owner().GetBox();
    if (fill->kind == ImageKind::Filled || !box) return;
    fill->SetEnabled(share > 0);
    // The picture spans its parent from the lower left corner to the share, 0.25 giving the left
    // quarter. Size and position are zeroed so that the anchors alone decide.
    box->SetAnchors({0, 0}, vertical ? Vec2{1, share} : Vec2{share, 1});
    box->SetSizeDelta({0, 0});
    box->SetAnchoredPosition({0, 0});
}

void Slider::OnShown() { ShowValue(); }

void Slider::ShowValue() {
    // From 10 to 30, a value of 15 gives 0.25. An empty or reversed range gives 0 and avoids the
    // division.
    float share = maximum > minimum ? Clamp01((value - minimum) / (maximum - minimum)) : 0;
    ShowShare(fill, share, vertical);
    if (ScreenBox* box = handle ? handle->GetBox() : nullptr) {
        Vec2 at = vertical ? Vec2{0.5f, share} : Vec2{share, 0.5f};
        box->SetAnchors(at, at);
        box->SetAnchoredPosition({0, 0});
    }
}

void Slider::SetValue(float v) {
    if (std::isnan(v)) return;
    if (whole) v = std::round(v);
    v = Clamp(v, minimum, std::max(minimum, maximum));
    // An unchanged value ends here, so a listener that sets the same value again starts no loop.
    // onChange comes last, when the value and the picture are already new.
    if (v == value) return;
    value = v;
    ShowValue();
    onChange(value);
}

void Slider::SetRange(float low, float high) {
    minimum = low;
    maximum = high;
    // Needed although SetValue may draw too: a value that stays within the new limits makes it
    // return early, yet its share has changed.
    ShowValue();
    SetValue(value);
}

void Slider::Follow(const Touch& touch) {
    // Where a handle hangs on a track of its own, that track is the way it goes.
    Object* track =
        handle && handle->Parent() && handle->Parent()->GetBox() ? handle->Parent().Get() : &Owner();
    if (!CanPress() || !track->GetBox()) return;
    Rect r = track->GetBox()->LocalRect();
    Vec2 at = LocalPointOf(*track, touch.position);
    float share = vertical ? (at.y - r.y) / r.h : (at.x - r.x) / r.w;
    // Points outside the track count as its nearer end.
    SetValue(minimum + (maximum - minimum) * Clamp01(share));
}

void Slider::OnPress(const Touch& touch) {
    Control::OnPress(touch);
    Follow(touch);
}

void Slider::OnDrag(const Touch& touch) { Follow(touch); }

void ProgressBar::OnShown() { ShowShare(fill, Clamp01(value), false); }

void ProgressBar::SetValue(float v) {
    // The value is kept as given; just the picture is limited to 0 to 1.
    value = v;
    ShowShare(fill, Clamp01(v), false);
}

}  // namespace engine

using namespace engine;
FIELDS(Slider, Control) {
    FIELD(value);
    FIELD(minimum);
    FIELD(maximum);
    FIELD(whole);
    FIELD(vertical);
    FIELD(fill);
    FIELD_OPTIONAL(handle);
    FIELD(onChange);
    OPERATION(SetValue);
}
FIELDS(ProgressBar) {
    FIELD(value);
    FIELD(fill);
    OPERATION(SetValue);
}
