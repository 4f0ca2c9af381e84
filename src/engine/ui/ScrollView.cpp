/*
 * Moves a content object within a window by finger, wheel or call. Shift does the moving, Beyond
 * measures how far the content has left its allowed range, and the callers take that back at once
 * or, when elastic, bit by bit. Drags set speed_, which OnLateFrame plays out after the finger has
 * gone. That is also where a changed place is noticed and onScroll called, so Move and SetPlace
 * don't report by themselves.
 */
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

void ScrollView::OnShown() {
    speed_ = {};
    held_ = false;
}

// Copes with missing content by giving the owner, so callers can ask for the window before they
// check `content`.
Object& ScrollView::Window() const {
    Ref<Object> parent = content ? content->Parent() : nullptr;
    return parent && parent->GetBox() ? *parent : Owner();
}

/// The content's rectangle in the window's space.
static Rect ContentRect(const Object& content) {
    // Position and scale are counted, a rotation isn't.
    Rect r = content.GetBox() ? content.GetBox()->LocalRect() : Rect{};
    Vec3 at = content.LocalPosition(), scale = content.LocalScale();
    return {at.x + r.x * scale.x, at.y + r.y * scale.y, r.w * scale.x, r.h * scale.y};
}

void ScrollView::Shift(Vec2 way) {
    if (way == Vec2{}) return;
    Vec3 at = content->LocalPosition();
    content->SetLocalPosition({at.x + way.x, at.y + way.y, at.z});
}

// How far the content lies outside its range, so that a Shift by the opposite puts it right. With
// a view from 0 to 100 and content from 10 to 210, x is 10; content from -150 to 50 gives -50.
// Axes that don't scroll give 0.
Vec2 ScrollView::Beyond() const {
    ScreenBox* box = Window().GetBox();
    if (!content || !box) return {};
    Rect view = box->LocalRect(), all = ContentRect(*content);
    Vec2 beyond;
    // Content smaller than the view lies at its upper left.
    if (all.w <= view.w)
        beyond.x = all.x - view.x;
    else if (all.x > view.x)
        beyond.x = all.x - view.x;
    else if (all.Right() < view.Right())
        beyond.x = all.Right() - view.Right();
    if (all.h <= view.h)
        beyond.y = all.Top() - view.Top();
    else if (all.Top() < view.Top())
        beyond.y = all.Top() - view.Top();
    else if (all.y > view.y)
        beyond.y = all.y - view.y;
    return {horizontal ? beyond.x : 0, vertical ? beyond.y : 0};
}

// Shares of the way: x is 0 at the left end, y is 1 at the top. With a view 100 wide at 0 and
// content 300 wide at -100, x is 100 / 200 = 0.5. Content that fits has no way to go and counts as
// upper left.
Vec2 ScrollView::Place() const {
    ScreenBox* box = Window().GetBox();
    if (!content || !box) return {0, 1};
    Rect view = box->LocalRect(), all = ContentRect(*content);
    float x = all.w > view.w ? (view.x - all.x) / (all.w - view.w) : 0;
    float y = all.h > view.h ? (view.y - all.y) / (all.h - view.h) : 1;
    return {x, y};
}

void ScrollView::SetPlace(Vec2 place) {
    ScreenBox* box = Window().GetBox();
    if (!content || !box) return;
    speed_ = {};
    Rect view = box->LocalRect(), all = ContentRect(*content);
    Vec2 way{view.x - std::max(0.f, all.w - view.w) * Clamp01(place.x) - all.x,
             all.h > view.h ? view.y - (all.h - view.h) * Clamp01(place.y) - all.y : view.Top() - all.Top()};
    Shift({horizontal ? way.x : 0, vertical ? way.y : 0});
}

void ScrollView::Move(Vec2 way) {
    if (!content) return;
    speed_ = {};
    Shift({horizontal ? way.x : 0, vertical ? way.y : 0});
    Vec2 beyond = Beyond();
    Shift(beyond * -1);
}

void ScrollView::OnDragStart(const Touch& touch) {
    held_ = content != nullptr;
    speed_ = {};
    // Taken from before the touch's latest movement, so that the first OnDrag carries that part
    // too. The point is in the window's space because the content itself moves.
    if (held_) grabbed_ = LocalPointOf(Window(), touch.position - touch.delta);
}

void ScrollView::OnDrag(const Touch& touch) {
    if (!held_ || !content) return;
    Vec2 at = LocalPointOf(Window(), touch.position), way = at - grabbed_;
    grabbed_ = at;
    way = {horizontal ? way.x : 0, vertical ? way.y : 0};
    // Beyond its end the content follows the finger ever more slowly.
    Vec2 beyond = Beyond();
    // Equal signs mean that the finger pulls further out; the way back isn't slowed. At 60 units
    // beyond, the content goes 1 / (1 + 1), half as far as the finger.
    if (beyond.x * way.x > 0) way.x *= elastic ? 1 / (1 + std::abs(beyond.x) / 60) : 0;
    if (beyond.y * way.y > 0) way.y *= elastic ? 1 / (1 + std::abs(beyond.y) / 60) : 0;
    Shift(way);
    if (!elastic) Shift(Beyond() * -1);
    if (Time::RealDelta() > 0) {
        Vec2 now = way / Time::RealDelta();
        // Half old and half new, so that one uneven frame doesn't decide the throw.
        speed_ = speed_ + (now - speed_) * 0.5f;
    }
}

void ScrollView::OnDragEnd(const Touch&) { held_ = false; }

void ScrollView::OnLateFrame() {
    if (!content) return;
    // A long frame counts as 0.1 s at most, so the content doesn't leap after a stall.
    float seconds = std::min(Time::RealDelta(), 0.1f);
    float wheel = Input::Axis("Wheel");
    if (wheel != 0 && !held_)
        if (Object* under = ScreenObjectAt(Input::Pointer()).Get();
            under && under->GetAbove<ScrollView>() == this)
            Move(vertical ? Vec2{0, -wheel * 80} : Vec2{wheel * 80, 0});
    if (held_) {
        // A finger that rests before it lets go throws nothing.
        speed_ = speed_ * std::pow(0.0005f, seconds);
    } else {
        Shift(speed_ * seconds);
        // Powers of the time make the slowing independent of the frame rate: after one second 13.5
        // % is left.
        speed_ = speed_ * std::pow(0.135f, seconds);
        Vec2 beyond = Beyond();
        if (!(beyond == Vec2{})) {
            // The share of the overshoot taken back in this frame, about 16 % at 60 frames a
            // second. The last half unit goes at once, so that the content really arrives.
            float back = elastic ? 1 - std::pow(0.00002f, seconds) : 1;
            Vec2 way{std::abs(beyond.x) < 0.5f ? beyond.x : beyond.x * back,
                     std::abs(beyond.y) < 0.5f ? beyond.y : beyond.y * back};
            Shift(way * -1);
            if (beyond.x != 0) speed_.x = elastic ? speed_.x * 0.7f : 0;
            if (beyond.y != 0) speed_.y = elastic ? speed_.y * 0.7f : 0;
        }
        if (Length(speed_) < 5) speed_ = {};
    }
    Vec2 place = Place();
    if (place == last_) return;
    // While both parts of last_ are -1, the place is stored without a call of onScroll.
    bool first = last_.x == -1 && last_.y == -1;
    last_ = place;
    if (!first) onScroll(place);
}

}  // namespace engine

using namespace engine;
FIELDS(ScrollView, TouchTarget) {
    FIELD(content);
    FIELD(horizontal);
    FIELD(vertical);
    FIELD(elastic);
    FIELD(onScroll);
    OPERATION(ScrollToTop);
}
