/*
 * Works out a box's rectangle from its parent's and passes changes down the tree. Each box keeps
 * in parent_ the parent's rectangle that its position was worked out for. A change of anchors,
 * pivot or parent reads the anchored position and the size first, then puts that position back and
 * calls Resized, which lets the children's boxes Follow. Follow compares parent_ with the parent's
 * present rectangle and does the same one level further down, so the walk ends where nothing has
 * changed.
 */
#include "engine/ui/ScreenBox.h"

#include "engine/core/Object.h"

namespace engine {

struct ScreenBox::Access {
    static void Fill(FieldList& list) {
        using Self = ScreenBox;
        FIELD_AS("anchorMin", anchorMin_);
        FIELD_AS("anchorMax", anchorMax_);
        FIELD_AS("pivot", pivot_);
        FIELD_AS("size", sizeDelta_);
        FIELD_AS("parent", parent_);
        FIELD(onResize);
    }
};

const std::vector<Object*>& ScreenBox::Children(const Object& object) { return object.children_; }

void ScreenBox::OnAttached() {
    Owner().box_ = this;
    Object* parent = Owner().parent_;
    // Takes over the parent's rectangle without moving the object: the local position that it has
    // already is the valid one.
    parent_ = parent && parent->box_ ? parent->box_->LocalRect() : Rect{};
    for (Object* child : Owner().children_)
        if (child->box_) child->box_->Follow();
}

void ScreenBox::OnDestroyed() {
    // Another box may have taken this place by now, and the object must keep that one.
    if (Owner().box_ == this) Owner().box_ = nullptr;
}

Vec2 ScreenBox::AnchorPoint() const {
    const Rect& r = parent_;
    return {r.x + r.w * (anchorMin_.x + (anchorMax_.x - anchorMin_.x) * pivot_.x),
            r.y + r.h * (anchorMin_.y + (anchorMax_.y - anchorMin_.y) * pivot_.y)};
}

Vec2 ScreenBox::AnchoredPosition() const {
    Vec3 p = Owner().LocalPosition();
    return Vec2{p.x, p.y} - AnchorPoint();
}

void ScreenBox::SetAnchoredPosition(Vec2 p) {
    Vec2 at = AnchorPoint() + p;
    Owner().SetLocalPosition({at.x, at.y, Owner().LocalPosition().z});
}

Vec2 ScreenBox::Size() const {
    return {sizeDelta_.x + parent_.w * (anchorMax_.x - anchorMin_.x),
            sizeDelta_.y + parent_.h * (anchorMax_.y - anchorMin_.y)};
}

Rect ScreenBox::LocalRect() const {
    Vec2 size = Size();
    return {-size.x * pivot_.x, -size.y * pivot_.y, size.x, size.y};
}

void ScreenBox::SetAnchors(Vec2 min, Vec2 max) {
    Vec2 place = AnchoredPosition(), before = Size();
    anchorMin_ = min;
    anchorMax_ = max;
    SetAnchoredPosition(place);
    Resized(before);
}

void ScreenBox::SetPivot(Vec2 pivot) {
    Vec2 place = AnchoredPosition(), before = Size();
    pivot_ = pivot;
    SetAnchoredPosition(place);
    Resized(before);
}

void ScreenBox::Stretch() {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({0, 0});
    SetAnchoredPosition({0, 0});
}

void ScreenBox::SetSizeDelta(Vec2 size) {
    Vec2 before = Size();
    sizeDelta_ = size;
    Resized(before);
}

void ScreenBox::SetSize(Vec2 size) {
    // Size() backwards: in a parent 1280 wide, anchors from 0 to 1 and a wanted width of 1000 give
    // a delta of -280.
    SetSizeDelta({size.x - parent_.w * (anchorMax_.x - anchorMin_.x),
                  size.y - parent_.h * (anchorMax_.y - anchorMin_.y)});
}

void ScreenBox::Follow() {
    Object* parent = Owner().parent_;
    Rect now = parent && parent->box_ ? parent->box_->LocalRect() : Rect{};
    if (now == parent_) return;
    Vec2 place = AnchoredPosition(), before = Size();
    parent_ = now;
    SetAnchoredPosition(place);
    Resized(before);
}

void ScreenBox::Resized(Vec2 before) {
    // A new pivot moves the rectangle in local space even when the size stays.
    for (size_t i = 0; i < Owner().children_.size(); i++)
        if (ScreenBox* child = Owner().children_[i]->box_) child->Follow();
    // Comes after the children have followed, so a listener finds them already fitted to the new
    // size.
    if (!(Size() == before)) onResize();
}

}  // namespace engine

using namespace engine;
FIELDS(ScreenBox) { ScreenBox::Access::Fill(list); }
